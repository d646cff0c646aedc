// What buffs do: one record for each level of a buff, of one of four kinds.
#pragma once

#include "combat/BuffTable.h"

namespace Vantorel {

/// Adds modifiers to the run while it is held.
struct GloabalBuffInst : BuffTemplateInst {
    GlobalGroup group;
    FIELDS_AND(BuffTemplateInst, group)
};

}  // namespace Vantorel

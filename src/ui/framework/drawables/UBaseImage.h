// What all pictures have in common.
#pragma once

#include "ui/framework/drawables/UMaskableGraphic.h"

namespace Lumora {

class UBaseImage : public UMaskableGraphic {
public:
    FIELDS_AND(UMaskableGraphic)
};

}  // namespace Lumora

// A rectangle of one colour.
#pragma once

#include "ui/framework/drawables/UMaskableGraphic.h"

namespace Lumora {

class USimpleRect final : public UMaskableGraphic {
public:
    FIELDS_AND(UMaskableGraphic)
};

}  // namespace Lumora

// The effects beside a widget, by page.
#include "ui/framework/drawables/UGradient.h"
#include "ui/framework/drawables/UMatOutline.h"
#include "ui/framework/drawables/UShadow.h"
#include "ui/framework/widgets/AttrKinds.h"

namespace Lumora {

namespace {

using engine::Color;

using CT_Gradient = SettingKind<UGradient, Color, Color, Color, Color>;
REGISTER_ATTR_KIND(CT_Gradient, PropertyOf(&UGradient::Color1, &UGradient::SetColor1), PropertyOf(&UGradient::Color2, &UGradient::SetColor2),
                   PropertyOf(&UGradient::Color3, &UGradient::SetColor3), PropertyOf(&UGradient::Color4, &UGradient::SetColor4))

using CT_Shadow = SettingKind<UShadow, Color, Vector2>;
REGISTER_ATTR_KIND(CT_Shadow, PropertyOf(&UShadow::EffectColor, &UShadow::SetEffectColor), PropertyOf(&UShadow::EffectDistance, &UShadow::SetEffectDistance))

using CT_MatOutline = SettingKind<UMatOutline, Color, float, float>;
REGISTER_ATTR_KIND(CT_MatOutline, PropertyOf(&UMatOutline::EffectColor, &UMatOutline::SetEffectColor),
                   PropertyOf(&UMatOutline::EffectWidth, &UMatOutline::SetEffectWidth), PropertyOf(&UMatOutline::EffectExpand, &UMatOutline::SetEffectExpand))

}  // namespace

}  // namespace Lumora

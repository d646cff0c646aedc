// The properties of effects and particle systems, on the same object as a widget, that can have another value on each page (state) of an
// `FController`; see AttrCtrl.h.
#include "ui/drawables/UGradient.h"
#include "ui/drawables/UMatOutline.h"
#include "ui/drawables/UParticle.h"
#include "ui/drawables/UShadow.h"
#include "ui/widgets/AttrKinds.h"

namespace Lumora {

namespace {

using engine::Color;

using CT_Gradient = SettingKind<UGradient, Color, Color, Color, Color>;
REGISTER_ATTR_KIND(CT_Gradient, PropertyOf(&UGradient::Color1, &UGradient::SetColor1), PropertyOf(&UGradient::Color2, &UGradient::SetColor2),
                   PropertyOf(&UGradient::Color3, &UGradient::SetColor3), PropertyOf(&UGradient::Color4, &UGradient::SetColor4))

using CT_Shadow = SettingKind<UShadow, Color, Vector2>;
REGISTER_ATTR_KIND(CT_Shadow, PropertyOf(&UShadow::EffectColor, &UShadow::SetEffectColor),
                   PropertyOf(&UShadow::EffectDistance, &UShadow::SetEffectDistance))

using CT_MatOutline = SettingKind<UMatOutline, Color, float, float>;
REGISTER_ATTR_KIND(CT_MatOutline, PropertyOf(&UMatOutline::EffectColor, &UMatOutline::SetEffectColor),
                   PropertyOf(&UMatOutline::EffectWidth, &UMatOutline::SetEffectWidth),
                   PropertyOf(&UMatOutline::EffectExpand, &UMatOutline::SetEffectExpand))

/// Returns one of the two start colours of a particle system as a property. Each particle gets a colour between the two.
Property<UParticle, Color> StartColor(Color engine::ParticleSystem::* field) {
    return {[field](UParticle& widget) { return widget.CachedParticleSystem() ? widget.CachedParticleSystem()->*field : Color(); },
            [field](UParticle& widget, const Color& color) {
                if (widget.CachedParticleSystem()) widget.CachedParticleSystem()->*field = color;
            }};
}
using CT_Particle_StartColor = SettingKind<UParticle, Color, Color>;
REGISTER_ATTR_KIND(CT_Particle_StartColor, StartColor(&engine::ParticleSystem::color), StartColor(&engine::ParticleSystem::otherColor))

}  // namespace

}  // namespace Lumora

#include "core/data/BrickConfig.h"

#include "core/Language.h"

namespace Vantorel {

std::string BrickConfig::TextOf(int key) { return Language::GetTextByKey(std::to_string(key)); }

void HitFlashConfig::InitMaterial(engine::Material& material) const {
    static const int COLOR = engine::PropertyId("_FlashColor");
    for (BrickHitEffect look :
         {BrickHitEffect::_BRICKFLASH_ON, BrickHitEffect::_SLIMEFLASH_ON, BrickHitEffect::_ENABLEDIRFLASH_ON, BrickHitEffect::_SCALEFLASH_ON})
        material.SetKeyword(engine::NameOf(look), look == effectType.Value());
    material.Set(COLOR, flashColor);
}

void HitFlashConfig::FlashUpdate(engine::Material& material, float seconds, float& amount) const {
    static const int FLASH = engine::PropertyId("_Flash");
    amount = engine::Clamp01(amount - flashSpeed * seconds);
    material.Set(FLASH, flashCurve.Evaluate(1 - amount));
}

}  // namespace Vantorel

// The designers' settings for the four elements: damage, effects and sounds.
#pragma once

#include "core/data/EffectPair.h"
#include "core/data/TriggerRule.h"
#include "core/data/ValueMaker.h"
#include "engine/scene/Assets.h"

namespace Vantorel {

struct BaseElementConfig {
    ValueMaker elementDamage;
    EffectPair elementEffectPair;  ///< visual effect and sound of the element: on a burning or frozen brick, of the airflow, or of lightning
    EffectPair weatherPreEffect, weatherEffect, weatherLoop, weatherEnd;
    RandomRule weatherRule;  ///< decides for each brick on the field whether a weather of this element, such as a thunderstorm, strikes it
    FIELDS(elementDamage, elementEffectPair, weatherPreEffect, weatherEffect, weatherLoop, weatherEnd, weatherRule)
};

struct FireConfig : BaseElementConfig {
    EffectPair fireBurnEffect;  ///< effect on a burning brick each time the fire damages it
    int maxLayer = 0;
    FIELDS_AND(BaseElementConfig, fireBurnEffect, maxLayer)
};

struct IceConfig : BaseElementConfig {
    EffectPair extremelyColdEffectPair;
    engine::SoundPath frozenSound, thawSound;
    FIELDS_AND(BaseElementConfig, extremelyColdEffectPair, frozenSound, thawSound)
};

struct WindConfig : BaseElementConfig {
    float windSpeed = 2;
    EffectPair airflowHit, bigAirflowHit;
    engine::SoundPath bigWindSound;
    FIELDS_AND(BaseElementConfig, windSpeed, airflowHit, bigAirflowHit, bigWindSound)
};

struct ThunderConfig : BaseElementConfig {
    EffectPair thunderFire, thunderIce, bigThunder, bigThunderFire, bigThunderIce;
    float reflectMul = 1.1f;  ///< factor for the damage of thunder to burning or frozen bricks, if a buff has enabled that reaction

    const EffectPair& Get(ElementType brickElement, int level) const {
        bool isBig = level >= 2;
        if (brickElement == ElementType::Fire) return isBig ? bigThunderFire : thunderFire;
        if (brickElement == ElementType::Ice) return isBig ? bigThunderIce : thunderIce;
        return isBig ? bigThunder : elementEffectPair;
    }
    FIELDS_AND(BaseElementConfig, thunderFire, thunderIce, bigThunder, bigThunderFire, bigThunderIce, reflectMul)
};

struct ElementTable : engine::DataAsset {
    FireConfig fire;
    IceConfig ice;
    WindConfig wind;
    ThunderConfig thunder;
    ValueMaker meltDamage;
    EffectPair meltEffect;

    /// Returns the settings of an element; null for `None` and `End`.
    const BaseElementConfig* GetConfig(ElementType element) const {
        switch (element) {
            case ElementType::Fire: return &fire;
            case ElementType::Ice: return &ice;
            case ElementType::Wind: return &wind;
            case ElementType::Thunder: return &thunder;
            default: return nullptr;
        }
    }
    FIELDS(fire, ice, wind, thunder, meltDamage, meltEffect)
};

}  // namespace Vantorel

#include "core/data/BrickConfig.h"

#include <gtest/gtest.h>

#include "engine/base/Json.h"

using namespace Vantorel;

TEST(BrickConfigs, AKindKeepsWhatItSharesWithAllOthers) {
    BrickConfig slime;
    engine::ReadJsonText(R"({ "hitFlash": { "effectType": "_SLIMEFLASH_ON" } })", slime, engine::ReadRules::STRICT, "slime");
    EXPECT_EQ(slime.hitFlash.GetValue(0).effectType.GetValue(0), BrickHitEffect::_SLIMEFLASH_ON);
    EXPECT_FLOAT_EQ(slime.hitFlash.GetValue(0).FlashTime(), 0.2f);
    EXPECT_EQ(slime.hitEffect.GetValue(0).Audio.path, "brick/hit");
}

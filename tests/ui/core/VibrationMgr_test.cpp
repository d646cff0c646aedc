#include "ui/core/VibrationMgr.h"

#include <gmock/gmock.h>

#include "engine/system/Haptics.h"
#include "support/ui/UiTest.h"

namespace Lumora {
namespace {

class VibrationMgrTest : public test::UiTest {
protected:
    /// Plays a vibration and returns its pulses: strength from 0 to 255, and milliseconds.
    static std::vector<std::pair<int, int>> Played(const char* id) {
        engine::Haptics::TakePlayed();
        VibrationMgr::Instance().Haptic(id);
        std::vector<std::pair<int, int>> pulses;
        for (const engine::HapticPulse& pulse : engine::Haptics::TakePlayed())
            pulses.emplace_back(engine::RoundToInt(pulse.amplitude * 255), engine::RoundToInt(pulse.seconds * 1000));
        return pulses;
    }
};

TEST_F(VibrationMgrTest, KindsGoByNameOrNumber) {
    using ::testing::ElementsAre, ::testing::IsEmpty, ::testing::Pair;
    EXPECT_THAT(Played("MediumImpact"), ElementsAre(Pair(120, 40)));
    EXPECT_THAT(Played("5"), ElementsAre(Pair(120, 40)));
    EXPECT_THAT(Played("mediumImpact"), IsEmpty());
    EXPECT_THAT(VibrationMgr::Instance().GetHapticIDs(),
                ElementsAre("Selection", "Success", "Warning", "Failure", "LightImpact", "MediumImpact", "HeavyImpact"));
}

TEST_F(VibrationMgrTest, AGameMayBringItsOwnService) {
    struct Own : VibrationMgr {
        void Haptic(std::string_view id) override { last = id; }
        std::string last;
    };
    auto own = std::make_shared<Own>();
    VibrationMgr::SetVibrationMgr(own);
    EXPECT_TRUE(Played("Success").empty());
    EXPECT_EQ(own->last, "Success");
}

}  // namespace
}  // namespace Lumora

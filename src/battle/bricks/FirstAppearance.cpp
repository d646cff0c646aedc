#include "battle/bricks/FirstAppearance.h"

#include <utility>

#include "battle/MessageControl.h"
#include "core/Language.h"
#include "core/ProjectSetting.h"

namespace Vantorel {

namespace {

struct Appearance {
    BrickType kind;
    const char* textKey;
    bool ProjectSetting::* isFirst;
};

constexpr Appearance APPEARANCES[] = {
    {BrickType::AddBallBrick, "ADD_BALL_FIRST_APPEAR", &ProjectSetting::isFirstShowAddBallBrick},
    {BrickType::AroundBreakBrick, "AROUND_BREAK_FIRST_APPEAR", &ProjectSetting::isFirstShowAroundBreakBrick},
    {BrickType::ClockBrick, "CLOCK_FIRST_APPEAR", &ProjectSetting::isFirstShowClockBrick},
    {BrickType::DialBrick, "DIAL_FIRST_APPEAR", &ProjectSetting::isFirstShowDialBrick},
    {BrickType::DialDoubleBrick, "DIAL_FIRST_APPEAR", &ProjectSetting::isFirstShowDialBrick},
    {BrickType::PowerBrick, "POWER_FIRST_APPEAR", &ProjectSetting::isFirstPowerBrick},
    {BrickType::SlimeBrick, "SLIME_FIRST_APPEAR", &ProjectSetting::isFirstShowSlimeBrick},
    {BrickType::StarBrick, "STAR_FIRST_APPEAR", &ProjectSetting::isFirstShowStarBrick},
    {BrickType::SurpriseBrick, "SURPRISE_FIRST_APPEAR", &ProjectSetting::isFirstShowSurpriseBrick},
    {BrickType::VirusBrick, "VIRUS_FIRST_APPEAR", &ProjectSetting::isFirstVirusBrick},
};

}  // namespace

void TellOfFirstAppearance(BrickType kind) {
    auto* messages = MessageControl::Instance();
    for (const Appearance& appearance : APPEARANCES)
        if (messages && appearance.kind == kind && std::exchange(ProjectSetting::Get().*appearance.isFirst, false))
            messages->ShowCharacterImageLable(Language::GetTextByKey(appearance.textKey), kind);
}

}  // namespace Vantorel

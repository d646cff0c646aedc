#include "panels/meta/ModeEntrance.h"

#include <fmt/core.h>

#include <algorithm>
#include <functional>
#include <initializer_list>
#include <memory>

#include "archive/GameUtil.h"
#include "archive/UnlockArchive.h"
#include "archive/tables/SystemUnlock.h"
#include "archive/tables/Tables.h"
#include "core/Durations.h"
#include "core/Language.h"
#include "panels/ColorPrice.h"
#include "panels/GUIConst.h"
#include "panels/TimeText.h"
#include "panels/UIManager.h"
#include "panels/Words.h"
#include "panels/meta/LevelStart.h"
#include "panels/meta/RankPanel.h"

namespace Vantorel {

REGISTER_COMPONENT(ModeEntrance)

namespace {

/// Returns the kinds of rewards that a mode can pay, without their amounts: those of the mode's first level in all of `stages`, each once.
ItemBuffGroup KindsOf(LevelType mode, std::initializer_list<ItemBuffGroup cfg::Level::MainLine::*> stages) {
    ItemBuffGroup kinds;
    const cfg::Level::MainLine* level = Tb::Inst().MainLineTb.GetOrDefault(1, 1, mode);
    if (!level) return kinds;
    for (auto stage : stages) kinds.Merge(level->*stage);
    for (auto& [type, count] : kinds.Items) count = std::min(count, 1);
    return kinds;
}

ItemBuffGroup BonusCoins() {
    ItemBuffGroup coins;
    coins.Add(ItemType::Coin, Tb::Inst().AfkGainTb.CurrentAfkGain().CoinModeTotal);
    return coins;
}
ItemBuffGroup ChallengeKinds() {
    using Row = cfg::Level::MainLine;
    return KindsOf(LevelType::Challenge, {&Row::FirstVictory, &Row::FirstVictoryTwo, &Row::FirstVictoryThree});
}
ItemBuffGroup EndlessKinds() {
    using Row = cfg::Level::MainLine;
    return KindsOf(LevelType::Endless, {&Row::FirstVictory, &Row::FirstVictoryTwo, &Row::FirstVictoryThree, &Row::Victory});
}

void StartBonus() { static_cast<void>(LevelStart::Enter(LevelType::Bonus, 0)); }
void OpenChallenges() { UIManager::Instance()->OpenUI(GUIConst::MAP_SELECT_PANEL); }
void OpenEndless() { static_cast<void>(PanelPort::Get().OpenUI(GUIConst::RANK_PANEL, std::make_shared<RankPanelInfo>(LevelType::Endless))); }

}  // namespace

/// A game mode. `MODES` has the order of the pages of the button's controller "mode".
struct ModeEntrance::Mode {
    LevelType type;
    const char* title;
    ItemBuffGroup (*preview)();
    void (*enter)();
};
const ModeEntrance::Mode ModeEntrance::MODES[] = {
    {LevelType::Bonus, "120020", BonusCoins, StartBonus},
    {LevelType::Challenge, "120021", ChallengeKinds, OpenChallenges},
    {LevelType::Endless, "100004", EndlessKinds, OpenEndless},
};

const ModeEntrance::Mode& ModeEntrance::Find(LevelType mode) { return *std::ranges::find(MODES, mode, &Mode::type); }

void ModeEntrance::Init(LevelType mode) {
    type = mode;
    if (const auto* entry = UnlockUtil::GetEntry(UnlockUtil::ToSystem(type)); entry && entry->NeedUnlock()) {
        entry->CheckAndUnlock();
        entry->StartGuide();  // needed here, because after a battle this may run before `TabPanel` looks for new features
    }
    rootButton->onClick.AddListener(this, &ModeEntrance::OnButtonClick);
    const Mode& shown = Find(type);
    rootButton->TryChangePage("mode", static_cast<int>(&shown - MODES), true);
    titieTxt->SetTextId(shown.title);
    vitalityNum->SetText("x" + std::to_string(LevelStart::Price(type)));
    rewards->SetItems(shown.preview());
    CheckLock();
    RefreshForSecond();
    if (!isLock) RankUtils::QueryRankData(type, nullptr);  // so that the mode's ranking has its rows from its first frame on
}

void ModeEntrance::CheckLock() {
    ExternalSystem system = UnlockUtil::ToSystem(type);
    isLock = !UnlockUtil::IsUnlock(system);
    lockText->SetTextIdWithParams(Language::UnLockAfterHint, std::function([system] { return UnlockUtil::UnlockHint(system); }));
    rootButton->TryChangePage("lock", isLock ? 1 : 0, true);
}

void ModeEntrance::RefreshForSecond() {
    int left = static_cast<int>(GameUtil::UtcNextDay()) - GameUtil::GetUtcSecondTimestamp();
    SetWords(*openTimeTxt, [left] { return Language::Texts().Format("time_left_today", {left / HOUR % 24, left % HOUR / MINUTE}); });
}

/// Updates the colour of the price in each frame: stamina regenerates with time, and can be bought in a panel above the modes.
void ModeEntrance::OnFrame() { ColorPrice(*vitalityNum, LevelStart::CanPay(type)); }

void ModeEntrance::OnButtonClick(Lumora::UContent*, Lumora::FPointerEventData&) {
    if (isLock) UIManager::Instance()->OpenFlyHint([system = UnlockUtil::ToSystem(type)] { return UnlockUtil::UnlockHint(system); }, 2);
    else Find(type).enter();
}

std::string ModeEntrance::DeltaTimeDHMS(int target) {
    using enum TimeUnit;
    int left = target - GameUtil::GetUtcSecondTimestamp();
    if (left < HOUR) return TimeText(left, {Minutes, Seconds});
    if (left < DAY) return TimeText(left, {Hours, Minutes});
    return TimeText(left, {Days, Hours, Minutes});
}

std::string ModeEntrance::DeltaTimeColonHMS(int target) {
    int left = std::clamp(target - GameUtil::GetUtcSecondTimestamp(), 0, 100 * HOUR - 1);
    return fmt::format("{:02}:{:02}:{:02}", left / HOUR, left % HOUR / MINUTE, left % MINUTE);
}

}  // namespace Vantorel

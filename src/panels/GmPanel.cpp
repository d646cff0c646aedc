#include "panels/GmPanel.h"

#include <algorithm>
#include <limits>
#include <optional>
#include <string>

#include "archive/ArchiveUtil.h"
#include "archive/ItemGroup.h"
#include "archive/SoundManager.h"
#include "battle/combat/BuffManager.h"
#include "core/Durations.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalConfig.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Time.h"
#include "panels/Clicks.h"
#include "panels/GUIConst.h"
#include "panels/UIManager.h"
#include "panels/battle/GamePanel.h"
#include "panels/meta/MainPanel.h"

namespace Vantorel {

REGISTER_COMPONENT(GmPanel)

using Lumora::EVisibility;

namespace {

constexpr const char* ROOKIE_TASKS = "RookieTask";
constexpr const char* ACTIVITIES[] = {ROOKIE_TASKS, "ActivitySignin"};

std::optional<int> ReadNumber(std::string_view text) {
    auto number = engine::ParseInteger(text);
    bool fits = number && *number >= std::numeric_limits<int>::min() && *number <= std::numeric_limits<int>::max();
    return fits ? std::optional(static_cast<int>(*number)) : std::nullopt;
}

void RefreshHome() {
    if (auto* home = UIManager::Instance()->Get<MainPanel>(GUIConst::MAIN_PANEL)) home->RefreshBtnActive();
}

}  // namespace

void GmPanel::OnCreated() {
    BasePanel::OnCreated();
    Bind(addItemInputField_, "AddItemLayout/addItemInputField");
    Bind(itemLeftSelector_, "AddItemLayout/itemSelector/leftButton");
    Bind(itemRightSelector_, "AddItemLayout/itemSelector/rightButton");
    Bind(itemText_, "AddItemLayout/itemSelector/itemText");
    Bind(addBuffInputField_, "addBuffInputField");
}

void GmPanel::OnFirstFrame() {
    for (const engine::EnumEntry& item : engine::EnumOf<ItemType>().Entries()) items_.push_back(static_cast<ItemType>(item.value));
    std::ranges::sort(items_);
    ShowItem();

    struct Command {
        const char* button;
        void (GmPanel::*run)();
    };
    constexpr Command COMMANDS[] = {
        {"AddItemLayout/ItemPurchaseBtn", &GmPanel::OnAddItemClick},
        {"AddItemLayout/itemSelector/leftButton", &GmPanel::OnSelectLeftItemClick},
        {"AddItemLayout/itemSelector/rightButton", &GmPanel::OnSelectRightItemClick},
        {"UnlockAllLevelBtn", &GmPanel::OnUnlockLevelClick},
        {"SigninAddDayBtn", &GmPanel::OnSigninAddDayClick},
        {"RookieTaskAddDayBtn", &GmPanel::OnRookieTaskAddDayClick},
        {"UnlockAllActivityBtn", &GmPanel::OnUnlockAllActivityClick},
        {"lockAllActivityBtn", &GmPanel::OnlockAllActivityClick},
        {"AddBuffBtn", &GmPanel::OnAddBuffClick},
        {"AccBallBtn", &GmPanel::OnAccBall},
        {"EvalExpression", &GmPanel::OnEval},
        {"CommonCloseBtn", &GmPanel::Close},
    };
    for (const Command& command : COMMANDS) {
        engine::Ref<Lumora::UButton> button;
        Bind(button, command.button);
        if (button) OnClick(*button, this, command.run);
    }
}

// --- Items ---

void GmPanel::OnSelectLeftItemClick() {
    --itemIndex_;
    ShowItem();
}
void GmPanel::OnSelectRightItemClick() {
    ++itemIndex_;
    ShowItem();
}

/// Shows the selected item. At the ends of the list, the arrow that leads on is hidden.
void GmPanel::ShowItem() {
    itemLeftSelector_->SetVisibility(itemIndex_ > 0 ? EVisibility::Visible : EVisibility::Collapsed);
    itemRightSelector_->SetVisibility(itemIndex_ + 1 < items_.size() ? EVisibility::Visible : EVisibility::Collapsed);
    itemText_->SetText(engine::NameOf(items_[itemIndex_]));
}

void GmPanel::OnAddItemClick() {
    if (auto count = ReadNumber(addItemInputField_->Text())) ItemUtil::Get(items_[itemIndex_], *count);
}

// --- Progress ---

void GmPanel::OnUnlockLevelClick() { ArchiveUtil::Unlock(); }

void GmPanel::OnSigninAddDayClick() {
    ArchiveUtil::ActivitySignin();
    engine::LogWarning("days signed in: {}", ArchiveUtil::PlayerData().signin.activitySigninDays);
}

void GmPanel::OnRookieTaskAddDayClick() {
    if (!ArchiveUtil::CheckActivityUnlock(ROOKIE_TASKS)) return;
    ArchiveUtil::UpdateActivityUnlock(ROOKIE_TASKS, ArchiveUtil::GetActivityUnlockTime(ROOKIE_TASKS) - DAY);
    ArchiveUtil::TaskChanged();
}

void GmPanel::OnUnlockAllActivityClick() {
    for (const char* activity : ACTIVITIES) ArchiveUtil::UpdateActivityUnlock(activity, ArchiveUtil::NOW);
    RefreshHome();
}

void GmPanel::OnlockAllActivityClick() {
    for (const char* activity : ACTIVITIES) {
        ArchiveUtil::PlayerData().metaData.ActivityUnlockTime.Remove(activity);
        ArchiveUtil::CheckFirstUnlockActivity(activity);  // clears the mark by which the home would open it
    }
    ArchiveUtil::TaskChanged();
    RefreshHome();
}

// --- The running battle, and expressions ---

void GmPanel::OnAddBuffClick() {
    std::vector<std::string> parts = engine::Split(addBuffInputField_->Text(), ';');
    if (parts.size() < 3) return addBuffInputField_->SetText("id;level;count, as in 15001;1;1");
    auto id = ReadNumber(parts[0]), level = ReadNumber(parts[1]), count = ReadNumber(parts[2]);
    auto* battle = UIManager::Instance()->Get<GamePanel>(GUIConst::GAME_PANEL);
    if (!id || !level || !count || !battle || !BuffManager::Instance()) return;
    BuffData buff{*id, *level, *count};
    if (!buff.inst()) return;
    SoundManager::Play(DataManager::global().comfirmSkill);
    BuffManager::Instance()->AddBuff(buff);
    battle->AddBuff(buff);
}

void GmPanel::OnAccBall() {
    constexpr float FASTEST = 10;
    if (engine::Time::Scale() < FASTEST) engine::Time::SetScale(engine::Time::Scale() + 1);
}

void GmPanel::OnEval() { engine::LogInfo("{}", ArchiveUtil::Eval(addBuffInputField_->Text())); }

}  // namespace Vantorel

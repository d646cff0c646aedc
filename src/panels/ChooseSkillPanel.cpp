#include "panels/ChooseSkillPanel.h"

#include <algorithm>

#include "archive/ArchiveUtil.h"
#include "archive/SoundManager.h"
#include "battle/GameManager.h"
#include "battle/MessageControl.h"
#include "battle/combat/BuffManager.h"
#include "battle/combat/RogueConfig.h"
#include "battle/levels/AutoPlay.h"
#include "battle/levels/LevelManager.h"
#include "core/Language.h"
#include "core/data/BuffTable.h"
#include "core/data/DataManager.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Time.h"
#include "panels/Clicks.h"
#include "panels/GUIConst.h"
#include "panels/SkillOption.h"
#include "panels/UIManager.h"
#include "panels/Words.h"
#include "panels/battle/GamePanel.h"

namespace Vantorel {

REGISTER_COMPONENT(ChooseSkillPanel)

using Lumora::EVisibility;

void ChooseSkillPanel::OnCreated() {
    BasePanel::OnCreated();
    constexpr const char* PATHS[] = {"OptionsLayout/SkillsOption", "OptionsLayout/SkillsOption1", "OptionsLayout/SkillsOption2"};
    for (size_t i = 0; i < options_.size(); ++i) {
        std::string path = PATHS[i];
        Bind(options_[i].button, path);
        Bind(options_[i].name, path + "/__SkillName");
        Bind(options_[i].icon, path + "/__Icon");
    }
    Bind(title_, "Ribbon/Title");
    Bind(confirmButton, "BtnOK");
    Bind(tooltip, "__DesTxt");
}

void ChooseSkillPanel::OnFirstFrame() {
    for (const Option& option : options_) option.button->onClick.AddListener(this, &ChooseSkillPanel::ChooseSkill);
    OnClick(*confirmButton, this, &ChooseSkillPanel::ConfirmChoose);
}

void ChooseSkillPanel::Init(std::shared_ptr<BaseInfo> baseInfo) {
    BasePanel::Init(std::move(baseInfo));
    if (!SetSkills()) return Hide();
    title_->SetTextId("pick_title");
    root->SetVisibility(EVisibility::SelfHitTestInvisible);
    GetObject().Get<engine::ClipPlayer>()->Play("deal");  // else new cards right after a pick could look like the old ones
    if (AutoTestGame::isAuto && AutoTestGame::testChooseMode != AutoTestGame::Choice::ByHand) Start(AutoTestLog());
}

// --- The offer ---

static std::vector<BuffData> DrawOffers() {
    LevelManager& levels = *LevelManager::Instance();
    if (levels.IsInSubLevel()) return levels.SubLevelConfig().SelectRogueBuff();
    BuffManager::Instance()->InitRandomRule(*engine::Load<Buff::RogueRandomConfig>("Data/Random/RogueRandom2"));
    return BuffManager::Instance()->SelectBuff();
}

bool ChooseSkillPanel::SetSkills() {
    openedFrame_ = engine::Time::Frame();
    chooseSkills_ = DrawOffers();
    chooseSkills_.resize(std::min(chooseSkills_.size(), options_.size()));
    SetChooseIndex(-1);
    if (chooseSkills_.empty()) return false;
    ArchiveUtil::SaveTogether([this] {
        for (const BuffData& offer : chooseSkills_) ArchiveUtil::UnlockBuff(offer.id);  // the collection shows each buff that was ever offered
    });
    for (size_t i = 0; i < options_.size(); ++i) {
        Lumora::UButton& button = *options_[i].button;
        button.SetVisibility(i < chooseSkills_.size() ? EVisibility::SelfHitTestInvisible : EVisibility::Collapsed);
        button.SetInteractable(true);
        button.TryChangePage("selected", 1, true);
        if (i < chooseSkills_.size()) ShowOffer(options_[i], chooseSkills_[i]);
    }
    if (chooseSkills_.size() > 1) return true;

    // A single card is selected from the start.
    const Option& only = options_.front();
    SetChooseIndex(0);
    only.button->SetInteractable(false);
    only.button->TryChangePage("selected", 0, true);
    only.button->TryChangePage("color", 0, true);
    if (const engine::Color* color = RogueConfig::Inst().buffColors.Find(static_cast<Rarity>(chooseSkills_.front().RarityInRogue())))
        only.name->SetColor(*color);
    return true;
}

void ChooseSkillPanel::ShowOffer(const Option& option, const BuffData& offer) {
    IconText looks = offer.description();
    option.name->SetTextId(looks.key.NameKey);
    option.name->SetColor({1, 1, 1, 1});
    if (auto icon = looks.Icon()) option.icon->SetSprite(icon.Get());
    int rarity = offer.RarityInRogue();
    option.button->TryChangePage("color", rarity, true);
    if (auto* word = option.button->GetChildWithPath<Lumora::UText>("Rarity"))
        word->SetTextId("rarity_" + std::string(engine::NameOf(static_cast<Rarity>(rarity))));

    int line = BuffManager::Instance()->TagLevel(offer.mainTag()), next = line + offer.level + 1;
    if (const Lumora::FController* pages = option.button->GetController("level"))
        option.button->TryChangePage("level", std::min(next, pages->PageCount() - 1), true);
    // The mark "new" depends on the line's present level, not on `next`: a rare buff starts a new line at level 2.
    option.button->TryChangePage("line", line > 0 ? 0 : 1, true);
    if (auto* pips = option.button->GetObject().Get<SkillOption>())
        pips->SetLevel(line, rarity == static_cast<int>(Rarity::Legend) ? next + SkillOption::EPIC : next);
}

// --- Selecting and confirming ---

void ChooseSkillPanel::SetChooseIndex(int index) {
    chooseIndex_ = index;
    const BuffData* chosen = CurrentChooseSkill();
    confirmButton->SetInteractable(chosen != nullptr);  // the text above the button asks the player to select a card
    if (!chosen) return tooltip->SetTextIdWithParams(Language::ChooseBuff, {});
    SetWords(*tooltip, [words = chosen->description()] { return words.GetRichDetail("##E8590C"); });
}

void ChooseSkillPanel::ChooseSkill(Lumora::UContent* content, Lumora::FPointerEventData&) {
    auto chosen = std::ranges::find_if(options_, [content](const Option& option) { return option.button.Get() == content; });
    if (chosen != options_.end()) Select(static_cast<int>(chosen - options_.begin()));
}

void ChooseSkillPanel::Select(int index) {
    SoundManager::Play(DataManager::global().chooseSkill);
    for (size_t i = 0; i < chooseSkills_.size(); ++i) options_[i].button->TryChangePage("selected", static_cast<int>(i) == index ? 0 : 1);
    SetChooseIndex(index);
}

void ChooseSkillPanel::ConfirmChoose() {
    // In the frame in which the cards appear, nothing is confirmed: a second finger may press before the player has seen them.
    if (!CurrentChooseSkill() || openedFrame_ == engine::Time::Frame()) return;
    SoundManager::Play(DataManager::global().comfirmSkill);
    BuffManager::Instance()->Pick(*CurrentChooseSkill());
    if (auto* display = UIManager::Instance()->Get<GamePanel>(GUIConst::GAME_PANEL)) display->AddBuff(*CurrentChooseSkill());
    End();
}

/// Picks in place of the player, slowly enough to be watched.
engine::Routine ChooseSkillPanel::AutoTestLog() {
    constexpr float LOOKS = 0.7f, CONFIRMS = 0.4f;
    int64_t opened = openedFrame_;
    co_await engine::Seconds(LOOKS);
    if (opened != openedFrame_ || chooseSkills_.empty()) co_return;
    const BuffData* chosen = AutoTestGame::Choose(chooseSkills_);
    if (!chosen) {
        Hide();
        co_return;
    }
    Select(static_cast<int>(chosen - chooseSkills_.data()));
    co_await engine::Seconds(CONFIRMS);
    if (opened == openedFrame_) ConfirmChoose();
}

// --- End of a pick ---

void ChooseSkillPanel::Hide() {
    GameManager::Instance()->SetChooseSkillCount(GameManager::Instance()->ChooseSkillCount() - 1);
    End();
}

void ChooseSkillPanel::OnRequest(PanelRequest request) {
    if (request == PanelRequest::Hide) Hide();
}

/// Hides the panel and releases the turn. If the player has more picks left, opens the panel again.
void ChooseSkillPanel::End() {
    chooseIndex_ = -1;
    for (const Option& option : options_) option.button->TryChangePage("color", 0, true);
    root->SetVisibility(EVisibility::Hidden);
    MessageControl::Instance()->OnSkillChosen();
    if (GameManager::Instance()->ChooseSkillCount() == 0) return;
    MessageControl::Instance()->ShowChooseSkillMenu();
    title_->SetTextId("pick_again");  // with the same title as before, the last pick would seem to have failed
}

}  // namespace Vantorel

#include "app/PickPanel.h"

#include "archive/ArchiveUtil.h"
#include "archive/SoundManager.h"
#include "battle/GameManager.h"
#include "battle/MessageControl.h"
#include "combat/BuffManager.h"
#include "combat/RogueConfig.h"
#include "core/data/DataManager.h"
#include "engine/scene/Tween.h"
#include "levels/LevelManager.h"

namespace Vantorel {

REGISTER_COMPONENT(PickPanel)

using engine::CanvasImage, engine::CanvasText, engine::Color;

namespace {

constexpr size_t LEVELS = 3;

void SetText(engine::Object& card, const char* path, const std::string& text) {
    card.FindChild(path)->Get<CanvasText>()->SetText(text);
}

}  // namespace

void PickPanel::OnCreated() {
    for (size_t i = 0; i < cards.size(); ++i) cards[i]->Get<engine::Button>()->onClick.Add(engine::Callback<>(this, [this, i] { Take(i); }));
}

bool PickPanel::Open() {
    if (!ShowOffer()) return false;
    GetObject().SetActive(true);
    return true;
}

void PickPanel::Close() { GetObject().SetActive(false); }

bool PickPanel::ShowOffer() {
    offer_ = LevelManager::Instance()->SubLevelConfig().SelectRogueBuff();
    for (size_t i = 0; i < cards.size(); ++i) {
        cards[i]->SetActive(i < offer_.size());
        if (i >= offer_.size()) continue;
        ArchiveUtil::UnlockBuff(offer_[i].id);  // whoever has seen it has it in the collection
        ShowCard(*cards[i], offer_[i]);
    }
    return !offer_.empty();
}

void PickPanel::ShowCard(engine::Object& card, const BuffData& buff) {
    const BuffEntity& entity = *buff.entity();
    IconText looks = buff.description();
    if (const Color* color = RogueConfig::Inst().buffColors.Find(entity.rarity)) card.Get<CanvasImage>()->SetColor(*color);
    SetText(card, "Rarity", std::string(engine::NameOf(entity.rarity)));
    SetText(card, "Name", looks.Name());
    SetText(card, "Text", looks.GetRichDetail("#E8590C"));
    auto icon = looks.Icon();
    card.FindChild("Icon")->Get<CanvasImage>()->SetSprite(icon.Get());
    for (size_t level = 0; level < LEVELS; ++level) {
        engine::Object& pip = *card.FindChild("Pips")->Children()[level];
        pip.SetActive(static_cast<int>(level) < entity.maxLevel);
        pip.Get<CanvasImage>()->SetColor(static_cast<int>(level) <= buff.level ? Color{1, 0.77f, 0.19f} : Color{0.81f, 0.77f, 0.71f});
    }
    card.GetTransform().SetLocalScale({0.8f, 0.8f, 1});
    engine::ScaleTo(card.GetTransform(), {1, 1, 1}, 0.28f).SetEase(engine::Ease::OutBack).SetClock(engine::TweenClock::Interface);
}

void PickPanel::Take(size_t index) {
    if (index >= offer_.size()) return;
    SoundManager::Play(DataManager::global().comfirmSkill);
    BuffManager::Instance()->Pick(offer_[index]);
    if (GameManager::Instance()->ChooseSkillCount() > 0 && ShowOffer()) return;
    Close();
    MessageControl::Instance()->OnSkillChosen();
}

}  // namespace Vantorel

#include "panels/battle/GameTishiPanel.h"

#include "archive/PanelInfos.h"
#include "archive/SoundManager.h"
#include "battle/combat/EffectManager.h"
#include "core/Language.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalConfig.h"
#include "engine/animation/ClipPlayer.h"
#include "ui/drawables/UBaseText.h"
#include "ui/drawables/UImage.h"

namespace Vantorel {

REGISTER_COMPONENT(GameTishiPanel)

void GameTishiPanel::OnCreated() {
    BasePanel::OnCreated();
    Bind(boss, "boss");
    Bind(bonus, "BonusLevel");
    Bind(challenge, "ChallengeLevel");
    Bind(nice, "qingping");
    Bind(line, "Line");
}

Lumora::UComponent& GameTishiPanel::BannerOf(TishiType type) const {
    switch (type) {
        case TishiType::Boss: return *boss;
        case TishiType::Bonus: return *bonus;
        case TishiType::Challenge: return *challenge;
        case TishiType::Nice: return *nice;
        default: return *line;
    }
}

void GameTishiPanel::Init(std::shared_ptr<BaseInfo> baseInfo) {
    BasePanel::Init(std::move(baseInfo));
    const auto* shown = Info<GameTishiInfo>();
    if (!shown) return HideSelf();
    for (const auto& banner : {boss, bonus, challenge, nice, line}) banner->SetActive(false);
    root->SetVisibility(Lumora::EVisibility::HitTestInvisible);
    SoundManager::Play(shown->isStrong ? DataManager::global().strongHint : DataManager::global().weakHint);

    if (shown->type != TishiType::None) {
        Lumora::UComponent& banner = BannerOf(shown->type);
        banner.SetActive(true);
        banner.TryChangePage("language", Language::IsEnglish(), true);
        banner.TryChangePage("Bg", !shown->isStrong, true);
        if (shown->boss) dynamic_cast<Lumora::UImage&>(*banner.Icon()).SetSprite(shown->boss);
        if (&banner == line.Get()) banner.Title()->SetTextId("banner_" + engine::NameOf(shown->type));
    }
    if (auto* clips = GetObject().Get<engine::ClipPlayer>()) {
        clips->Stop();
        clips->Play();
    }
    hiding_.Stop();  // only the latest banner's time counts
    hiding_ = Start(HideAfter(shown->seconds));
}

void GameTishiPanel::OnRequest(PanelRequest request) {
    if (request != PanelRequest::Hide || !line->GetObject().IsActiveSelf()) return;
    hiding_.Stop();
    root->SetVisibility(Lumora::EVisibility::Hidden);
}

engine::Routine GameTishiPanel::HideAfter(float seconds) {
    auto hold = EffectManager::Instance() ? EffectManager::Instance()->remainEvent.Take() : nullptr;
    co_await engine::Seconds(seconds);
    root->SetVisibility(Lumora::EVisibility::Hidden);
}

}  // namespace Vantorel

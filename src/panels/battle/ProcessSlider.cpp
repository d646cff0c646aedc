#include "panels/battle/ProcessSlider.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "battle/GameManager.h"
#include "battle/bricks/BrickManager.h"
#include "battle/levels/BaseLevel.h"
#include "battle/levels/LevelManager.h"
#include "core/data/DataManager.h"
#include "panels/GUIConst.h"
#include "ui/core/Utils.h"

namespace Vantorel {

REGISTER_COMPONENT(ProcessSlider)

namespace {

constexpr float BOSS_BEGINS = 0.75f;

SubLevel::SubLevelLayoutConfig& Layout() { return LevelManager::Instance()->SubLevelConfig(); }

/// The level's own round. The rounds of the teaching before it are no progress.
int WithoutTeaching(int round) { return round - Layout().run.roundOffsetRT; }

/// Makes the first rounds move the bar further than the last ones, because they feel longer.
float Bent(float share) { return std::pow(share, 0.75f); }

/// What the level ends with: the boss of the chapter, or boss bricks that come with one of the level's rounds.
struct Boss {
    int round = 0;  ///< in which the boss comes; 0: the level has no boss
    engine::Sprite* face = nullptr;
    bool hasCome = false;
    float total = 0, health = 0;  ///< hit points
};

Boss BossOfToys() {
    Boss boss;
    const auto& events = Layout().allEventsRT;
    for (size_t round = 1; round < events.size() && boss.round == 0; ++round)
        for (const BrickInfo& toy : events[round]) {
            if (!toy.isFinalBoss) continue;
            const BrickConfig* config = DataManager::brickTable().GetConfig(toy.brickType);
            if (boss.round == 0 && config) boss.face = config->picture.Value().Value().Get();
            boss.round = static_cast<int>(round);
            boss.total += toy.finalHp;
        }
    for (const BaseBrick* brick : BrickManager::Instance()->Bricks())
        if (brick->Info().isFinalBoss && !brick->isDestroyed) boss.health += brick->Hp();
    boss.hasCome = boss.health > 0;
    return boss;
}

Boss TheBoss() {
    const BaseLevel* chapter = BaseLevel::Instance();
    if (LevelManager::Instance()->IsInSubLevel() && !Layout().hasBoss) return BossOfToys();
    return {chapter->stageSwitchRound, chapter->bossFace.Get(), chapter->HasStageSwitched(), chapter->bossFullHealth, chapter->GetBossHealth()};
}

/// The round in which the boss comes or, without a boss, the last round of the level.
int LastRound() {
    int bossRound = TheBoss().round;
    return bossRound > 0 ? bossRound : Layout().levelLength;
}

float ShareOf(int round) {
    float share = engine::Clamp01(static_cast<float>(round - 1) / static_cast<float>(std::max(LastRound() - 1, 1)));
    return TheBoss().round > 0 ? share * BOSS_BEGINS : share;
}

}  // namespace

void ProcessSlider::OnRequest(PanelRequest request) {
    if (request == PanelRequest::Refresh) UpdateSlider();
}

bool ProcessSlider::CheckMode() {
    const LevelManager& levels = *LevelManager::Instance();
    bool hasBar = !levels.IsInSubLevel() || (Layout().levelState != LevelState::bonus && Layout().GetVictoryBrickCondition().empty());
    GetObject().SetActive(hasBar);
    const Boss boss = TheBoss();
    bool hasBoss = boss.round > 0;
    fillOne->SetActive(!hasBoss);
    fillTwo->SetActive(hasBoss);
    goalIcon->SetActive(!hasBoss);
    bossIcon->SetActive(hasBoss);
    bossIcon->SetSprite(boss.face);
    return hasBar;
}

void ProcessSlider::Init() {
    if (!CheckMode()) return;
    bossTotal_ = 0;
    move_.Kill();
    Show(0);
    AddMarks();
    UpdateSlider();
}

void ProcessSlider::UpdateSlider() {
    if (!CheckMode()) return;
    float progress = TheBoss().round > 0 ? GetProcessWithBoss() : ShareOf(WithoutTeaching(LevelManager::Instance()->curLayerCount));
    move_.Kill();
    move_ = engine::TweenValue(shown_, Bent(progress), 1, [this](float now) { Show(now); }).SetOwner(this).SetEase(engine::Ease::OutQuad);
    RefreshMarks();
}

void ProcessSlider::Show(float share) {
    shown_ = share;
    for (const auto& fill : {fillOne, fillTwo}) fill->SetSizeX(share * GUIConst::PROCESS_SLIDER_WIDTH);
    placeIcon->SetAnchoredPosition({share * GUIConst::PROCESS_SLIDER_WIDTH + GUIConst::PROCESS_SLIDER_POSX, placeIcon->AnchoredPosition().y});
}

float ProcessSlider::GetProcessWithBoss() {
    const Boss boss = TheBoss();
    if (!boss.hasCome) return ShareOf(WithoutTeaching(GameManager::Instance()->CurrentRounds()));
    bossTotal_ = std::max({bossTotal_, boss.total, boss.health});
    float lost = bossTotal_ > 0 ? 1 - boss.health / bossTotal_ : 0;
    return BOSS_BEGINS + (1 - BOSS_BEGINS) * lost;
}

// --- Marks ---

/// Places each mark where `placeIcon` will stand in its round.
void ProcessSlider::AddMarks() {
    for (const auto& [round, mark] : std::exchange(lotIcons_, {}))
        if (mark) mark->DestroySafely();
    int now = WithoutTeaching(GameManager::Instance()->CurrentRounds());  // not the first round in a battle that was resumed
    for (int round : Layout().LotsOfBrickRounds()) {
        if (round <= now || round >= LastRound()) continue;
        auto* mark = Lumora::Utils::InstantiateWidget<Lumora::UWidget>(lotTemplate, lotParent.Get());
        mark->SetAnchoredPosition({Bent(ShareOf(round)) * GUIConst::PROCESS_SLIDER_WIDTH, 0});
        lotIcons_[round] = mark;
    }
}

void ProcessSlider::RefreshMarks() {
    int round = WithoutTeaching(GameManager::Instance()->CurrentRounds());
    if (auto now = lotIcons_.find(round); now != lotIcons_.end()) {
        engine::Ref<Lumora::UWidget> mark = now->second;
        lotIcons_.erase(now);
        engine::TweenTo([mark] { return mark->RenderOpacity(); }, [mark](float opacity) { mark->SetRenderOpacity(opacity); }, 0.0f, 0.6f)
            .SetOwner(mark.Get())
            .OnComplete([mark] { mark->DestroySafely(); });
    }
    auto next = lotIcons_.find(round + 1);
    if (next == lotIcons_.end()) return;
    // The next round brings many bricks: its mark shakes and grows.
    engine::Transform& place = next->second->GetTransform();
    engine::ShakePosition(place, {.duration = 2, .strength = {8, 8, 0}, .vibrato = 15, .fadeOut = false});
    engine::ShakeRotation(place, {.duration = 2, .strength = {0, 0, 30}, .vibrato = 10, .fadeOut = false});
    engine::ScaleTo(place, place.LocalScale() * 1.4f, 1);
}

}  // namespace Vantorel

#include "app/ProgressBar.h"

#include <algorithm>
#include <cmath>

#include "battle/GameManager.h"
#include "levels/BaseLevel.h"
#include "levels/LevelManager.h"

namespace Vantorel {

REGISTER_COMPONENT(ProgressBar)

namespace {

constexpr float BOSS_BEGINS = 0.75f;

void Place(engine::Object& thing, float x) {
    auto& place = static_cast<engine::RectTransform&>(thing.GetTransform());
    place.SetAnchoredPosition({x, place.AnchoredPosition().y});
}

bool HasBoss() { return !LevelManager::Instance()->IsInSubLevel() || LevelManager::Instance()->SubLevelConfig().hasBoss; }

/// Neither counts the rounds of the teaching.
int Round() { return GameManager::Instance()->CurrentRounds() - LevelManager::Instance()->SubLevelConfig().run.roundOffsetRT; }
int LastRound() { return HasBoss() ? BaseLevel::Instance()->stageSwitchRound : LevelManager::Instance()->SubLevelConfig().levelLength; }

/// The first rounds move more: they feel longer.
float Bent(float share) { return std::pow(share, 0.75f); }

float ShareOf(int round) {
    float share = engine::Clamp01(static_cast<float>(round - 1) / static_cast<float>(std::max(LastRound() - 1, 1)));
    return HasBoss() ? share * BOSS_BEGINS : share;
}

}  // namespace

void ProgressBar::Refresh() {
    if (GameManager::Instance()->CurrentRounds() == 1) bossHealth_ = 0;
    goal->SetActive(!HasBoss());
    boss->SetActive(HasBoss());
    PlaceMarks();
    move_.Kill();
    move_ = engine::TweenValue(shown_, Bent(Progress()), 1, [this](float now) { Show(now); }).SetOwner(this).SetEase(engine::Ease::OutQuad);
}

void ProgressBar::Show(float share) {
    shown_ = share;
    fill->SetFilled(share);
    Place(*walker, share * fill->GetRectTransform().GetRect().width);
}

float ProgressBar::Progress() {
    const BaseLevel& level = *BaseLevel::Instance();
    if (!HasBoss() || !level.HasStageSwitched()) return ShareOf(Round());
    bossHealth_ = std::max(bossHealth_, level.GetBossHealth());
    float lost = bossHealth_ > 0 ? 1 - level.GetBossHealth() / bossHealth_ : 0;
    return BOSS_BEGINS + (1 - BOSS_BEGINS) * lost;
}

void ProgressBar::PlaceMarks() {
    std::vector<int> rounds = LevelManager::Instance()->SubLevelConfig().LotsOfBrickRounds();
    std::erase_if(rounds, [](int lots) { return lots <= Round() || lots >= LastRound(); });
    for (size_t i = 0; i < marks.size(); ++i) {
        marks[i]->SetActive(i < rounds.size());
        if (i >= rounds.size()) continue;
        Place(*marks[i], fill->GetRectTransform().GetRect().width * Bent(ShareOf(rounds[i])));
        float size = rounds[i] == Round() + 1 ? 1.6f : 1;  // here they come
        engine::ScaleTo(marks[i]->GetTransform(), {size, size, 1}, 0.4f).SetEase(engine::Ease::OutBack);
    }
}

}  // namespace Vantorel

#include "panels/battle/RemainGrid.h"

#include <fmt/core.h>

#include <algorithm>
#include <utility>

#include "battle/GameManager.h"
#include "battle/StatisticsManager.h"
#include "battle/levels/LevelManager.h"
#include "core/Language.h"
#include "core/data/BrickConfig.h"
#include "core/data/DataManager.h"
#include "engine/scene/Tween.h"
#include "panels/Words.h"
#include "ui/core/Utils.h"
#include "ui/drawables/UBaseText.h"
#include "ui/drawables/UImage.h"

namespace Vantorel {

REGISTER_COMPONENT(RemainGrid)

using Lumora::UComponent, Lumora::UImage;

namespace {

SubLevel::SubLevelLayoutConfig& BattleLayout() { return LevelManager::Instance()->SubLevelConfig(); }

int MissingOf(BrickType kind, int wanted) {
    StatisticableEvent happening{.type = StatisticsType::Destroy, .brick = kind};
    for (const StatisticQuery& query : BattleLayout().victoryQueryListRT)
        if (query.quest.brick == kind) happening = query.quest;
    return std::max(wanted - StatisticsManager::Instance()->CountOfBattle(happening), 0);
}

}  // namespace

void RemainGrid::OnFirstFrame() {
    if (auto* statistics = StatisticsManager::Instance()) {
        statistics->OnBrickDestroy.Add(this, &RemainGrid::RefreshContent);
        statistics->OnRoundEnd.Add(this, &RemainGrid::RefreshRound);
    }
    Init();
}

void RemainGrid::OnRequest(PanelRequest request) {
    if (request == PanelRequest::Refresh) Init();
}

void RemainGrid::Init() {
    for (const auto& [kind, cell] : std::exchange(remainBricks_, {}))
        if (cell.widget) cell.widget->DestroySafely();
    if (remainRound_) remainRound_->DestroySafely();
    bool isInSubLevel = LevelManager::Instance()->IsInSubLevel() && StatisticsManager::Instance();
    auto wanted = isInSubLevel ? BattleLayout().GetVictoryBrickCondition() : engine::OrderedMap<BrickType, int>();
    bool countsRounds = isInSubLevel && BattleLayout().levelState == LevelState::bonus;
    GetObject().SetActive(!wanted.empty() || countsRounds);

    for (const auto& [kind, count] : wanted) {
        Cell& cell = remainBricks_[kind];
        cell.widget = AddCell();
        cell.count = MissingOf(kind, count);
        const BrickConfig* config = DataManager::brickTable().GetConfig(kind);
        if (auto* icon = dynamic_cast<UImage*>(cell.widget->Icon()); icon && config) icon->SetSprite(config->picture.Value().Value().Get());
        cell.widget->Title()->SetText(fmt::format("x{}", cell.count));
    }
    if (countsRounds) {
        constexpr float WIDER = 3;  // words need more room than a number
        remainRound_ = AddCell();
        remainRound_->Icon()->SetActive(false);
        remainRound_->Title()->SetAnchoredPosition({0, 0});
        remainRound_->Title()->SetSizeX(remainRound_->Title()->RectSize().x * WIDER);
        RefreshRound();
    }
    SetAlpha(1);
}

UComponent* RemainGrid::AddCell() { return Lumora::Utils::InstantiateWidget<UComponent>(remainTemplate, &bg->GetObject()); }

void RemainGrid::RefreshRound() {
    if (!remainRound_) return;
    int left = std::max(BattleLayout().levelLength - GameManager::Instance()->CurrentRounds() + 1, 0);
    SetWords(*remainRound_->Title(), [left] { return fmt::format("{} x{}", Language::GetTextByKey(Language::RemainingRounds), left); });
}

void RemainGrid::RefreshContent(BrickType kind) {
    auto found = remainBricks_.find(kind);
    if (found == remainBricks_.end() || found->second.count == 0) return;
    found->second.count = MissingOf(kind, BattleLayout().GetVictoryBrickCondition().Get(kind));
    found->second.widget->Title()->SetText(fmt::format("x{}", found->second.count));
    Celebrate(kind);
}

/// Marks the destruction of a brick: a copy of the icon grows and fades, and the cell shakes.
void RemainGrid::Celebrate(BrickType kind) {
    Cell& cell = remainBricks_[kind];
    Lumora::UWidget& icon = *cell.widget->Icon();
    engine::Ref<Lumora::UWidget> ghost = Lumora::Utils::InstantiateWidget(&icon, icon.GetObject().Parent());
    engine::ScaleTo(ghost->GetTransform(), {2, 2, 1}, 1).SetEase(engine::Ease::OutExpo);
    engine::TweenTo([ghost] { return ghost->RenderOpacity(); }, [ghost](float opacity) { ghost->SetRenderOpacity(opacity); }, 0.0f, 1)
        .SetEase(engine::Ease::OutExpo)
        .SetOwner(ghost.Get())
        .OnComplete([ghost] { ghost->DestroySafely(); });

    if (std::exchange(cell.isShaking, true)) return;
    engine::ShakePosition(icon.GetTransform(), {.duration = 0.08f, .strength = {10, 10, 0}, .vibrato = 100, .fadeOut = false});
    engine::ShakeScale(cell.widget->Title()->GetTransform(),
                       {.duration = 0.08f, .strength = {0.5f, 0.5f, 0}, .vibrato = 100, .randomness = 0, .fadeOut = false})
        .OnComplete([this, kind] {
            if (auto shaken = remainBricks_.find(kind); shaken != remainBricks_.end()) shaken->second.isShaking = false;
        });
}

}  // namespace Vantorel

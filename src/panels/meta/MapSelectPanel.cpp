#include "panels/meta/MapSelectPanel.h"

#include "archive/SceneController.h"
#include "panels/Copies.h"
#include "panels/GUIConst.h"
#include "panels/meta/MapEntrance.h"
#include "panels/meta/RankPanel.h"

namespace Vantorel {

REGISTER_COMPONENT(MapSelectPanel)

void MapSelectPanel::OnCreated() {
    BasePanel::OnCreated();
    Bind(rankButton, "BtnRank");
    Bind(backButton, "CommonBackBtn");
    Bind(entrancePrefab, "ScrollRect/View/Content/MapEntrance");
}

void MapSelectPanel::OnFirstFrame() {
    rankButton->onClick.AddListener(this, &MapSelectPanel::OnRankClick);
    backButton->onClick.AddListener(this, &BasePanel::OnCloseClick);
    InitLevels();
}

void MapSelectPanel::InitLevels() {
    DestroyAll(entrances);
    int index = 0;
    for (const LevelNumber& level : SceneController::GetLevels(LevelType::Challenge)) {
        Lumora::UComponent& card = CopyOf(*entrancePrefab);
        card.GetObject().Get<MapEntrance>()->Init(index++, level);
        entrances.emplace_back(&card);
    }
}

void MapSelectPanel::OnRankClick(Lumora::UContent*, Lumora::FPointerEventData&) {
    static_cast<void>(PanelPort::Get().OpenUI(GUIConst::RANK_PANEL, std::make_shared<RankPanelInfo>(LevelType::Challenge)));
}

}  // namespace Vantorel

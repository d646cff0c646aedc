#include "panels/meta/CircuitPopoutPanel.h"

#include <string>

#include "archive/ArchiveUtil.h"
#include "archive/ShopManager.h"
#include "archive/tables/Tables.h"
#include "core/Language.h"
#include "core/LogAf.h"
#include "core/data/DataManager.h"
#include "core/data/ResourceConfig.h"
#include "engine/scene/ClassRegistry.h"
#include "panels/Advert.h"
#include "panels/Clicks.h"
#include "panels/GUIConst.h"
#include "panels/GuideConst.h"
#include "panels/GuideManager.h"
#include "panels/RedDotManager.h"
#include "panels/Words.h"

namespace Vantorel {

REGISTER_COMPONENT(CircuitPopoutPanel)

namespace {

/// Returns the sprite of the reaction of two elements that the node brings. Null if it brings none.
const engine::AssetRef<engine::Sprite>* ReactionOf(const CircuitNodeData& node) {
    if (!node.node() || node.node()->Ability.BuffAbility.Data.empty()) return nullptr;
    return DataManager::resource().elementReactionInfo.Find(node.node()->Ability.BuffAbility.Data.begin()->first);
}

}  // namespace

void CircuitPopoutPanel::OnCreated() {
    BasePanel::OnCreated();
    Bind(title, "CommonTanKuangBg/Ribbon/Title");
    Bind(closeButton, "CommonTanKuangBg/CommonCloseBtn");
    Bind(detail, "Detail");
    Bind(icon, "Image");
    Bind(reaction, "Reaction");
    Bind(upgrade, "ButtonLayout/UpgradeButton");
    Bind(upgradeAd, "ButtonLayout/BtnAD");
    iconNum = upgrade->GetObject().FindChild("CommonIconNum")->Get<SmallItem>();
    closeButton->onClick.SetListener(this, &BasePanel::OnCloseClick);
    OnClick(*upgrade, this, &CircuitPopoutPanel::OnUpgradeClick);
    OnClick(*upgradeAd, this, &CircuitPopoutPanel::OnUpgradeAdClick);
}

void CircuitPopoutPanel::Init(std::shared_ptr<BaseInfo> baseInfo) {
    BasePanel::Init(std::move(baseInfo));
    const auto* opened = Info<CircuitPopoutInfo>();
    if (!opened) return;
    ShowNode(opened->node);
    cost = ItemGroup(opened->node.Cost());
    ShowPrice();
    const auto* advert = Tb::Inst().ShopItemTb.SelectFinalItem(DisplayAreaType::CircuitUpgradeAd);
    // The player can watch only a limited number of these adverts in all, not per day.
    SetUsable(*upgradeAd, advert && ShopManager::CheckLimit(*advert, false), "board_no_adverts");
    CheckGuide();
}

void CircuitPopoutPanel::ShowNode(const CircuitNodeData& node) {
    root->TryChangePage("isBig", node.isBigNode() ? 1 : 0, true);
    const auto* picture = ReactionOf(node);
    root->TryChangePage("reaction", picture ? 1 : 0, true);
    if (picture) reaction->SetSprite(picture->Get());
    std::vector<FinalDesc> does = node.description();
    if (does.empty()) return;
    icon->SetSprite(does.front().Icon.Get());
    SetWords(*title, [node] { return node.description().front().Name; });
    SetWords(*detail, [node] { return node.description().front().Description; });
}

void CircuitPopoutPanel::ShowPrice() {
    if (cost.Dict.empty()) iconNum->InitPrice(ItemType::Coin, 0);
    else iconNum->InitPrice(cost.Dict.begin()->first, cost.Dict.begin()->second);
    SetUsable(*upgrade, cost.IsEnough(), [this] { cost.ItemNotEnoughHint(); });
}

/// During the tutorial of the circuit board, makes the node free and highlights the button that unlocks it.
void CircuitPopoutPanel::CheckGuide() {
    if (!GuideManager::GuideKeyRunning(GuideConst::CIRCUIT)) return;
    cost = {};
    ShowPrice();
    GuideManager::Instance()->DoGuide(GuideConst::CIRCUIT, 2, upgrade.Get(), 0.4f);
}

void CircuitPopoutPanel::OnUpgradeClick() {
    const int node = Info<CircuitPopoutInfo>()->node.id;
    cost.Use("Use");
    Close();
    ArchiveUtil::CircuitBoard().UnlockNode(node);
    PanelPort::Get().Tell(GUIConst::CIRCUIT_PANEL, PanelRequest::Refresh);
    RedDotManager::CheckCircuit();
}

void CircuitPopoutPanel::OnUpgradeAdClick() {
    LogAfClickAd("circuit");
    LoadRewardedAd(RewardType::UpgradeCircuit, std::to_string(Info<CircuitPopoutInfo>()->node.id));
}

}  // namespace Vantorel

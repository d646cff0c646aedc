#include "panels/meta/ShopPanel.h"

#include <algorithm>
#include <cmath>

#include "archive/ArchiveUtil.h"
#include "archive/GameUtil.h"
#include "core/Language.h"
#include "core/PlatformPort.h"
#include "engine/scene/ClassRegistry.h"
#include "panels/GUIConst.h"
#include "panels/GuideConst.h"
#include "panels/GuideManager.h"
#include "panels/UIManager.h"
#include "panels/meta/EggItemCell.h"
#include "panels/meta/PrivacyShopPanel.h"

namespace Vantorel {

REGISTER_COMPONENT(ShopPanel)

void ShopPanel::OnCreated() {
    BasePanel::OnCreated();
    Bind(scrollRect, "Mall/ScrollRect");
    Bind(content, "Mall/ScrollRect/View/Content");
}

void ShopPanel::OnFirstFrame() {
    root->TryChangePage("language", Language::Texts().Selected() == "en" ? 0 : 1, true);
    InitItems();
    ShowNotices();
    CheckChestGuide();
    ArchiveUtil::onItemsChanged.Add(this, &ShopPanel::RefreshPrices);
    ArchiveUtil::onCoinChanged.Add(this, &ShopPanel::RefreshPrices);
    Start(FollowMidnight());
}

/// Shows the buttons of the two legal notices, on payment and on trade, if the player's country requires them. The country is known only after the
/// login, so this runs again at each refresh.
void ShopPanel::ShowNotices() {
    engine::Object* notices = content->GetObject().FindChild("protocol");
    if (notices->IsActiveSelf() || PlatformPort::Get().Country() != "JP") return;
    notices->SetActive(true);
    constexpr float BEHIND_TAB = 64;  // canvas units; the button of the open tab covers the end of the list
    content->SetSizeY(content->RectSize().y + BEHIND_TAB);
    for (bool isLaw : {false, true}) {
        engine::Ref<Lumora::UButton> button;
        Bind(button, "Mall/ScrollRect/View/Content/protocol/itemlayout/" + std::string(isLaw ? "Cell2" : "Cell1") + "/SettingButton");
        button->onClick.AddListener([isLaw](Lumora::UContent*, Lumora::FPointerEventData&) {
            static_cast<void>(PanelPort::Get().OpenUI(GUIConst::PRIVACY_SHOP_PANEL, std::make_shared<PrivacyShopPanel::CheckInfo>(isLaw)));
        });
    }
}

void ShopPanel::InitItems() {
    constexpr int ROW = 630, HEADINGS = 570;
    for (NormalItemCell* cell : content->GetObject().GetAllInChildren<NormalItemCell>(engine::Inactive::Included)) items.emplace_back(cell);
    content->SetSizeY(static_cast<float>((static_cast<int>(items.size()) + 1) / 2 * ROW + HEADINGS));
    scrollRect->SetLayoutDirty();
    scrollRect->GoToPos({}, true);
    for (const auto& cell : items) cell->Init();
}

void ShopPanel::RefreshButtons() {
    for (const auto& cell : items) cell->UpdateItems();
}

/// Updates the prices: after a purchase, those that the player can't pay any more turn red.
void ShopPanel::RefreshPrices() {
    for (const auto& cell : items) cell->InitPriceCell();
}

void ShopPanel::OnRequest(PanelRequest request) {
    if (request != PanelRequest::Refresh) return;
    RefreshButtons();
    ShowNotices();
}

engine::Routine ShopPanel::FollowMidnight() {
    while (true) {
        ArchiveUtil::SaveLocally(false);  // so that today's offers stay the same when the game is closed
        int shown = GameUtil::GetUtcSecondTimestamp();
        while (!GameUtil::CheckNewDay(shown)) co_await engine::Seconds(1);
        RefreshButtons();
    }
}

void ShopPanel::CheckChestGuide() {
    if (!GuideManager::GuideKeyRunning(GuideConst::CHEST)) return;
    GotoChest();
    UIManager::Instance()->OpenFlyHint("OPEN_CHEST_TO_GET_CHIP", true, 5);
    for (EggItemCell* chest : content->GetObject().GetAllInChildren<EggItemCell>()) {
        if (chest->type != DisplayAreaType::RareEgg) continue;
        chest->nextFree = true;
        chest->UpdateItems();
        return GuideManager::Instance()->DoGuide(GuideConst::CHEST, 1, chest->buyButton.Get(), 0.4f);
    }
}

// --- Scrolling ---

// These routines may start when the shop has just opened. They first wait for three frames, until the layout has placed all slots.

engine::Routine ShopPanel::ScrollToArea(DisplayAreaType type) {
    for (int i = 0; i < 3; ++i) co_await engine::NextFrame();
    auto cell = std::ranges::find_if(items, [type](const auto& each) { return each->type == type; });
    if (cell == items.end()) co_return;
    float y = content->GetTransform().ToLocal((*cell)->GetTransform().Position()).y;
    scrollRect->GoToPos({0, -scrollRect->RectSize().y / 2 - y}, false);
}

engine::Routine ShopPanel::ScrollToNode(std::string name) {
    for (int i = 0; i < 3; ++i) co_await engine::NextFrame();
    if (const auto* node = content->GetChildWithPath<Lumora::UWidget>(name)) scrollRect->GoToPos({0, std::abs(node->LocalPosition().y)}, false);
}

}  // namespace Vantorel

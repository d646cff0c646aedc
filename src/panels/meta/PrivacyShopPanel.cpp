#include "panels/meta/PrivacyShopPanel.h"

#include <utility>

#include "engine/scene/ClassRegistry.h"
#include "ui/controls/UButton.h"

namespace Vantorel {

REGISTER_COMPONENT(PrivacyShopPanel)

void PrivacyShopPanel::OnCreated() {
    BasePanel::OnCreated();
    Bind(titleLabel, "TitleBg/Title");
    engine::Ref<Lumora::UButton> close;
    Bind(close, "Button");
    close->onClick.AddListener(this, &BasePanel::OnCloseClick);
}

void PrivacyShopPanel::Init(std::shared_ptr<BaseInfo> baseInfo) {
    BasePanel::Init(std::move(baseInfo));
    const auto* shown = Info<CheckInfo>();
    m_isLaw = shown && shown->isLaw;
}

void PrivacyShopPanel::OnFirstFrame() {
    Bind(contentLabel, "greyBg/ScrollRect/View/Content");
    titleLabel->SetTextId(m_isLaw ? "shop_trade" : "shop_payment");
    contentLabel->SetTextId(m_isLaw ? "shop_trade_text" : "shop_payment_text");
}

}  // namespace Vantorel

#include "ui/game/meta/PrivacyShopPanel.h"

#include <algorithm>
#include <utility>

#include "engine/base/Log.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/system/Files.h"
#include "ui/framework/controls/UButton.h"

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
    const char* file = m_isLaw ? "ConfigDatas/jp_shop_law.txt" : "ConfigDatas/jp_shop_fund.txt";
    auto text = engine::ReadFile(engine::FileRoot::Content, file);
    if (!text) {
        engine::LogError("{} cannot be read", file);
        return Close();
    }
    size_t title = std::min(text->find('\n'), text->size());
    titleLabel->SetText(text->substr(0, title));
    contentLabel->SetText(text->substr(title));
}

}  // namespace Vantorel

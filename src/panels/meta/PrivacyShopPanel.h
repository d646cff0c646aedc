// Shows one of the two legal notices that the shop must have in some countries.
#pragma once

#include <memory>

#include "panels/BasePanel.h"
#include "ui/drawables/UText.h"

namespace Vantorel {

class PrivacyShopPanel final : public BasePanel {
public:
    struct CheckInfo : BaseInfo {
        explicit CheckInfo(bool showsLaw) : isLaw(showsLaw) {}
        bool isLaw;  ///< true: shows the legal notice on trade; false: the legal notice on payment
    };

    engine::Ref<Lumora::UText> titleLabel, contentLabel;

    void OnCreated() override;
    void Init(std::shared_ptr<BaseInfo> baseInfo) override;
    void OnFirstFrame() override;

private:
    bool m_isLaw = false;
};

}  // namespace Vantorel

// Asks which of two records goes on: that of this device, or that of the server. There is no third way out.
#pragma once

#include "archive/PanelInfos.h"
#include "ui/game/BasePanel.h"

namespace Vantorel {

class ChooseRecordPanel final : public BasePanel {
public:
    /// A `ChooseRecordInfo`. Once for each opening.
    void Init(std::shared_ptr<BaseInfo> baseInfo) override;

private:
    void Show(const char* part, const ChooseRecordInfo::Side& side);
};

}  // namespace Vantorel

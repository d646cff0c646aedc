// Asks the player which saved progress (player record) to keep: that of this device, or that of the server. The panel only closes with an answer.
#pragma once

#include "archive/PanelInfos.h"
#include "ui/game/BasePanel.h"

namespace Vantorel {

class ChooseRecordPanel final : public BasePanel {
public:
    /// Expects a `ChooseRecordInfo`: the two player records. Call `Init` only once after opening the panel.
    void Init(std::shared_ptr<BaseInfo> baseInfo) override;

private:
    void Show(const char* part, const ChooseRecordInfo::Side& side);
};

}  // namespace Vantorel

// Asks the player which player record (saved progress) to keep: the one on this device, or the one on the server. The panel closes only when he has
// chosen.
#pragma once

#include "archive/PanelInfos.h"
#include "panels/BasePanel.h"

namespace Vantorel {

class ChooseRecordPanel final : public BasePanel {
public:
    /// Expects a `ChooseRecordInfo`, which describes the two player records. Call `Init` only once after opening the panel.
    void Init(std::shared_ptr<BaseInfo> baseInfo) override;

private:
    void Show(const char* part, const ChooseRecordInfo::Side& side);
};

}  // namespace Vantorel

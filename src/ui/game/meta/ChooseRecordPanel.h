// Asks which of two player records to keep: that of this device, or that of the server. The panel only closes with an answer.
#pragma once

#include "archive/PanelInfos.h"
#include "ui/game/BasePanel.h"

namespace Vantorel {

class ChooseRecordPanel final : public BasePanel {
public:
    /// Expects a `ChooseRecordInfo`. Call it only once for each opening.
    void Init(std::shared_ptr<BaseInfo> baseInfo) override;

private:
    void Show(const char* part, const ChooseRecordInfo::Side& side);
};

}  // namespace Vantorel

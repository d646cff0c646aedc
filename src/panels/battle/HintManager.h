// The hints that levels place on the field. A hint stays until its rounds are over, its condition is fulfilled (`BaseHint`), or a battle starts.
#pragma once

#include <string_view>
#include <vector>

#include "core/Singleton.h"
#include "panels/battle/BaseHint.h"

namespace Vantorel {

class HintManager final : public Singleton<HintManager> {
public:
    engine::Ref<engine::Object> hintCanvas;

    /// Removes all hints. Called when a battle starts.
    void Init();
    /// Shows the hint that `GuideConfig::bgHintSettings` has under this key. Does nothing if there is no such key.
    void TryAddBackgroundHint(std::string_view key);
    void AddBackgroundHint(const HintSetting& setting);
    void RemoveBackgroundHint(BaseHint& hint);
    const std::vector<engine::Ref<BaseHint>>& Hints() const { return bgHints_; }

    void OnCreated() override;
    FIELDS(hintCanvas)

private:
    std::vector<engine::Ref<BaseHint>> bgHints_;
};

}  // namespace Vantorel

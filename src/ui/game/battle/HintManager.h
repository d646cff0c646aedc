// The hints that levels place on the field. They live until their rounds are over, or until a new battle begins.
#pragma once

#include <string_view>
#include <vector>

#include "core/Singleton.h"
#include "ui/game/battle/BaseHint.h"

namespace Vantorel {

class HintManager final : public Singleton<HintManager> {
public:
    engine::Ref<engine::Object> hintCanvas;

    /// A new battle.
    void Init();
    /// Nothing for a key that the designers' list lacks.
    void TryAddBackgroundHint(std::string_view key);
    void AddBackgroundHint(const HintSetting& setting);
    void RemoveBackgroundHint(BaseHint& hint);
    const std::vector<engine::Ref<BaseHint>>& Hints() const { return bgHints_; }

    void OnCreated() override;
    void OnDestroyed() override;
    FIELDS(hintCanvas)

private:
    std::vector<engine::Ref<BaseHint>> bgHints_;
};

}  // namespace Vantorel

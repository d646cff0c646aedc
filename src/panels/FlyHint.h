// A toast: a short text that rises, stays for a while and fades. See `UIManager::OpenFlyHint`.
#pragma once

#include <functional>
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "ui/controls/UComponent.h"
#include "ui/drawables/UImage.h"
#include "ui/drawables/UText.h"

namespace Vantorel {

class FlyHint final : public engine::Component {
public:
    /// Shows the toast for `time` seconds, longer if it takes longer to read, or until a popup shows a reward or a new feature. `words` returns the
    /// toast's text.
    void Init(std::function<std::string()> words, float time);

    void OnCreated() override;

private:
    engine::Routine Live(float time);

    engine::Ref<Lumora::UComponent> root_;
    engine::Ref<Lumora::UWidget> hint_;
    engine::Ref<Lumora::UText> title_;
    engine::Ref<Lumora::UImage> bg_;
};

}  // namespace Vantorel

// Makes the text component on the same object show the text `key` in the selected language. For the engine's text components (`TextRenderer` and
// `CanvasText`); widgets of the UI framework find their translations themselves.
#pragma once

#include <string>

#include "engine/scene/Component.h"

namespace Vantorel {

class TextByKey final : public engine::Component {
public:
    std::string key;

    void OnEnabled() override;
    void OnDisabled() override;
    FIELDS(key)

private:
    void Show();
};

}  // namespace Vantorel

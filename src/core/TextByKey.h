// Shows the text with this key, in the selected language, in the text component on the same object. For the engine's own texts, which don't
// belong to the UI framework.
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

// Gives the engine's text on its object the words of a key, in the player's language.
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

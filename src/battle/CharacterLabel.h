// The speech bubble beside the character. It is never shown: the two functions that should open it are empty.
#pragma once

#include <string>

#include "engine/render/SpriteRenderer.h"
#include "engine/text/TextRenderer.h"

namespace Vantorel {

class CharacterLabel final : public engine::Component {
public:
    engine::Ref<engine::Object> character;
    engine::Ref<engine::Object> flipRoot,
        flipInfo;  ///< `flipRoot`: the bubble, mirrored so that it points at the character; `flipInfo`: its content, mirrored back
    engine::Ref<engine::TextRenderer> content, imageContent;
    engine::Ref<engine::SpriteRenderer> image;

    void ActiveCharacterLabel(const std::string& /*text*/) {}
    void ActiveCharacterImageLabel(const std::string& /*text*/, const engine::Sprite* /*picture*/) {}
    /// Hides the speech bubble if its display time is over.
    void HideCharacterLabel();
    void UpdateFlip();

    void OnCreated() override;
    void OnDestroyed() override;
    void OnEnabled() override { UpdateFlip(); }
    void OnFrame() override;
    FIELDS(character, flipRoot, flipInfo, content, imageContent, image)

private:
    float timer_ = 0;  ///< real seconds until the speech bubble hides
};

}  // namespace Vantorel

// The speech bubble beside the character. It is never shown: the two functions that should open it are empty.
#pragma once

#include <string>

#include "engine/render/SpriteRenderer.h"
#include "engine/text/TextRenderer.h"

namespace Vantorel {

class CharacterLabel final : public engine::Component {
public:
    engine::Ref<engine::Object> character;
    /// `flipRoot`: the speech bubble, mirrored so that it points at the character; `flipInfo`: its content, mirrored back so that it can be read.
    engine::Ref<engine::Object> flipRoot, flipInfo;
    engine::Ref<engine::TextRenderer> content, imageContent;
    engine::Ref<engine::SpriteRenderer> image;

    void ActiveCharacterLabel(const std::string& /*text*/) {}
    void ActiveCharacterImageLabel(const std::string& /*text*/, const engine::Sprite* /*picture*/) {}
    /// Called when a battle or a shot starts, to hide the speech bubble. Has no effect at present, as the bubble is never shown.
    void HideCharacterLabel();
    void UpdateFlip();

    void OnCreated() override;
    void OnEnabled() override { UpdateFlip(); }
    void OnFrame() override;
    FIELDS(character, flipRoot, flipInfo, content, imageContent, image)

private:
    float timer_ = 0;  ///< remaining display time of the speech bubble, in real seconds; has no effect, as the bubble is never shown
};

}  // namespace Vantorel

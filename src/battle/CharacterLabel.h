// What the character says, beside it. Nothing opens it: its words are told, and not shown.
#pragma once

#include <string>

#include "engine/render/SpriteRenderer.h"
#include "engine/text/TextRenderer.h"

namespace Vantorel {

class CharacterLabel final : public engine::Component {
public:
    engine::Ref<engine::Object> character;
    engine::Ref<engine::Object> flipRoot, flipInfo;  ///< the bubble points at the character, what stands in it does not turn
    engine::Ref<engine::TextRenderer> content, imageContent;
    engine::Ref<engine::SpriteRenderer> image;

    void ActiveCharacterLabel(const std::string& /*text*/) {}
    void ActiveCharacterImageLabel(const std::string& /*text*/, const engine::Sprite* /*picture*/) {}
    /// Once its time is over.
    void HideCharacterLabel();
    void UpdateFlip();

    void OnCreated() override;
    void OnDestroyed() override;
    void OnEnabled() override { UpdateFlip(); }
    void OnFrame() override;
    FIELDS(character, flipRoot, flipInfo, content, imageContent, image)

private:
    float timer_ = 0;  ///< real seconds
};

}  // namespace Vantorel

// The battle's words to the player: the guiding finger, what the character says, and the choice of a buff.
#pragma once

#include <string>
#include <vector>

#include "battle/CharacterLabel.h"
#include "battle/GuideFinger.h"
#include "core/GameTypes.h"
#include "core/RemainEvent.h"
#include "core/Singleton.h"

namespace Vantorel {

/// The picture that goes with a word about a kind of toy.
struct BrickRender {
    BrickType brickType = BrickType::None;
    engine::AssetRef<engine::Sprite> brickSprite;
    FIELDS(brickType, brickSprite)
};

class MessageControl : public Singleton<MessageControl> {
public:
    engine::Ref<GuideFinger> guideFinger;
    engine::Ref<CharacterLabel> characterLabel;
    std::vector<BrickRender> brickRenders;

    void Init();
    void ShowGuideFinger();
    void HideGuideFinger();

    void ShowCharacterLable(const std::string& content);
    /// Nothing for a kind without a picture.
    void ShowCharacterImageLable(const std::string& content, BrickType type);
    void HideCharacterLabel();

    /// The turn waits until the player has picked. False when nobody can be asked.
    bool ShowChooseSkillMenu();
    /// Drops the picks that are left.
    void CloseChooseSkillMenu();
    /// From the menu: the pick is made.
    void OnSkillChosen() { pick_ = nullptr; }

    FIELDS(guideFinger, characterLabel, brickRenders)

private:
    RemainEvent::Hold pick_;
};

}  // namespace Vantorel

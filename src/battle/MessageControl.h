// What the battle tells and asks the player: the guiding finger, the character's speech bubble, and the choice of a buff.
#pragma once

#include <string>
#include <vector>

#include "battle/CharacterLabel.h"
#include "battle/GuideFinger.h"
#include "core/GameTypes.h"
#include "core/RemainEvent.h"
#include "core/Singleton.h"

namespace Vantorel {

/// The picture that the character's speech bubble shows for one kind of brick.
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
    /// No-op for a kind of brick without a picture in `brickRenders`.
    void ShowCharacterImageLable(const std::string& content, BrickType type);
    void HideCharacterLabel();

    /// Opens the menu in which the player picks a buff; the turn waits for the pick. Returns false if the menu can't be opened.
    bool ShowChooseSkillMenu();
    /// Closes the menu in which the player picks a buff. Picks that he has left are lost.
    void CloseChooseSkillMenu();
    /// Called by the menu when the player has picked a buff: the turn goes on.
    void OnSkillChosen() { pick_ = nullptr; }

    FIELDS(guideFinger, characterLabel, brickRenders)

private:
    RemainEvent::Hold pick_;
};

}  // namespace Vantorel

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

/// The picture for the speech bubble about a kind of brick.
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
    /// No-op for a kind without a picture in `brickRenders`.
    void ShowCharacterImageLable(const std::string& content, BrickType type);
    void HideCharacterLabel();

    /// Opens the choice of a buff; the turn waits until the player has picked. Returns false if the menu can't be opened.
    bool ShowChooseSkillMenu();
    /// Closes the choice, and drops all picks that are left.
    void CloseChooseSkillMenu();
    /// Called by the menu when the player has picked.
    void OnSkillChosen() { pick_ = nullptr; }

    FIELDS(guideFinger, characterLabel, brickRenders)

private:
    RemainEvent::Hold pick_;
};

}  // namespace Vantorel

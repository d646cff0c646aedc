// What the battle tells and asks the player: the finger that teaches him to aim, and the menu in which he picks a buff. The speech bubble of the
// character is never shown at present.
#pragma once

#include <string>
#include <vector>

#include "battle/CharacterLabel.h"
#include "battle/GuideFinger.h"
#include "core/GameTypes.h"
#include "core/RemainEvent.h"
#include "core/Singleton.h"

namespace Vantorel {

/// A kind of brick, and its picture for the character's speech bubble. At present nothing shows the bubble.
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
    /// Has no visible effect, as `CharacterLabel` never shows the speech bubble.
    void ShowCharacterImageLable(const std::string& content, BrickType type);
    void HideCharacterLabel();

    /// Opens the menu in which the player picks a buff. The turn waits until he has picked or declined. Returns false if the menu can't be opened.
    bool ShowChooseSkillMenu();
    /// Closes the menu in which the player picks a buff. He loses all picks that he has not made yet.
    void CloseChooseSkillMenu();
    /// Called by the menu when the player has picked a buff or declined: the turn goes on.
    void OnSkillChosen() { pick_ = nullptr; }

    FIELDS(guideFinger, characterLabel, brickRenders)

private:
    RemainEvent::Hold pick_;
};

}  // namespace Vantorel

// The popup in which the player selects the character's skill for battles, from the skills that he has unlocked.
#pragma once

#include <vector>

#include "core/GameTypes.h"
#include "panels/BasePanel.h"
#include "ui/controls/UButton.h"
#include "ui/drawables/UImage.h"
#include "ui/drawables/UText.h"

namespace Vantorel {

class CharacterSkillCell final : public engine::Component {
public:
    engine::Ref<Lumora::UWidget> self;
    engine::Ref<Lumora::UButton> equiptButton, skillButton;
    engine::Ref<Lumora::UImage> skillIcon;
    engine::Ref<Lumora::UText> nameText, detailText;
    CharacterSkill skill = CharacterSkill::None;

    void Init(CharacterSkill skillType, ItemType itemType);

    FIELDS(self, equiptButton, skillButton, skillIcon, nameText, detailText)

private:
    void OnEquipt();
};

class SelectSkillPanel final : public BasePanel {
public:
    engine::Ref<Lumora::UButton> closeButton;
    std::vector<engine::Ref<CharacterSkillCell>> skills;  ///< a cell for each unlocked skill, in the order of `CharacterSkill`

    void OnCreated() override;
    void OnFirstFrame() override;

private:
    engine::Ref<Lumora::UWidget> prefab_;
};

}  // namespace Vantorel

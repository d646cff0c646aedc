// Shows the animated character in a panel, in one of its skins. To place the character, move or scale this object.
//
// The character is drawn above the panel's own widgets and below popups. It doesn't disappear with the panel's widgets: a panel that hides itself has
// to call `Clear`.
#pragma once

#include "battle/CharacterSkins.h"
#include "engine/scene/Routine.h"
#include "panels/meta/ElementRing.h"

namespace Vantorel {

class SkinView final : public engine::Component {
public:
    engine::Ref<ElementRing> ring;  ///< signs of an element that circle around the character during `ShowSkill`

    /// Shows the character in this skin, and stops the animation of `ShowSkill`. Shows nothing if the skin is unknown.
    void Show(CharacterSkin skin);
    void Clear();
    /// Plays an animation once, in which the character uses this skill and then has the skill's element for a few seconds.
    void ShowSkill(CharacterSkill skill);

    /// Returns the shown character. Null while none is shown.
    CharacterBaseSkin* Figure() const { return figure_.Get(); }

    FIELDS(ring)

private:
    engine::Routine CharacterAction(ElementType element);
    void SetElement(ElementType element);

    engine::Ref<CharacterBaseSkin> figure_;
    engine::RoutineHandle show_;
};

}  // namespace Vantorel

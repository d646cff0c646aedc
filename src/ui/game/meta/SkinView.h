// The character itself within a screen, in one of its looks: it stands where this object does, as large as this object's scale makes it.
//
// It is drawn above the screen's own pictures, so a screen that hides clears the view; popups lie above it.
#pragma once

#include "battle/CharacterSkins.h"
#include "engine/scene/Routine.h"
#include "ui/game/meta/ElementRing.h"

namespace Vantorel {

class SkinView final : public engine::Component {
public:
    engine::Ref<ElementRing> ring;  ///< shown with the element

    /// In place of the one before, whose show ends. Nobody when the look is unknown.
    void Show(CharacterSkin skin);
    void Clear();
    /// Shows once how it takes on the element of its skill.
    void ShowSkill(CharacterSkill skill);

    /// Null while nobody is there.
    CharacterBaseSkin* Figure() const { return figure_.Get(); }

    FIELDS(ring)

private:
    engine::Routine CharacterAction(ElementType element);
    void SetElement(ElementType element);

    engine::Ref<CharacterBaseSkin> figure_;
    engine::RoutineHandle show_;
};

}  // namespace Vantorel

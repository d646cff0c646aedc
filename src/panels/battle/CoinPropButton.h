// The button of a power-up that costs coins. There are two: one moves the portals of the first chapter, the other places a star brick. The button is
// hidden until the player has unlocked the power-up, and in chapters that don't have it. Once he knows the power-up in `givesWayTo`, the button of
// that power-up is shown instead.
//
// In the round that introduces the power-up, the button opens its tooltip by itself: players who meet it for the first time would otherwise have to
// pay to find out what it does.
#pragma once

#include "core/GameTypes.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "ui/controls/UButton.h"
#include "ui/drawables/UText.h"

namespace Vantorel {

class CoinPropButton final : public engine::Component {
public:
    engine::Ref<Lumora::UButton> self;
    engine::Ref<Lumora::UText> cost;
    PropsType prop = PropsType::None;
    /// The button of another power-up that stands at the same position. It is hidden while this button is visible. May be null.
    engine::Ref<Lumora::UButton> standsFor;
    /// Another power-up, whose button replaces this one from that power-up's tutorial on, or from when the player owns one.
    PropTypeNew givesWayTo = PropTypeNew::None;

    void Refresh();

    void OnCreated() override;
    FIELDS(cost, prop, standsFor, givesWayTo)

private:
    bool IsReplaced() const;
    void OnIntroduced(PropsType type);
    engine::Routine Explain();
    void Use(Lumora::UContent* content, Lumora::FPointerEventData& data);

    bool isIntroduced_ = false;  ///< this round introduces the power-up, and the button hasn't explained it yet
};

}  // namespace Vantorel

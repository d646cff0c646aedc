// A button of the battle that fires an aid: one of the slots, or one that costs coins. It shows how many are left, or the price.
#pragma once

#include "battle/PropsManager.h"
#include "engine/canvas/Widgets.h"

namespace Vantorel {

class PropButton final : public engine::Component {
public:
    PropTypeNew slot = PropTypeNew::None;
    PropsType prop = PropsType::None;  ///< without a slot
    PropTypeNew givesWayTo = PropTypeNew::None;  ///< once the player knows that slot, which does the same
    engine::Ref<engine::CanvasText> badge;
    engine::Ref<engine::Object> picture;  ///< hidden with the badge while the player does not know the aid, or balls fly

    void OnCreated() override;
    void OnFrame() override;
    FIELDS(slot, prop, givesWayTo, badge, picture)

private:
    void Use();
    void ShowSlot();
    void ShowProp();
    void Show(bool isThere, bool isReady, const std::string& text);
};

}  // namespace Vantorel

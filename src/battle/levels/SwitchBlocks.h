// Objects on a chapter's field that react to switches: terrain that hides or turns; and the switch itself.
#pragma once

#include "engine/physics/PhysicsWorld.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Object.h"

namespace Vantorel {

/// The base of all objects that react to switches: `OnButtonDown` is called for every switch that a ball presses.
class BaseButtonBlock : public engine::Component {
public:
    int ButtonType = 0;  ///< number of the switch that belongs to this object

    virtual void OnButtonDown(int /*type*/) {}
    void OnCreated() override;
    FIELDS(ButtonType)
};

/// Terrain that disappears when its own switch is pressed, and appears again when any other switch is pressed.
class ButtonTerrian final : public BaseButtonBlock {
public:
    void OnButtonDown(int type) override { GetObject().SetActive(type != ButtonType); }
};

/// Terrain that turns to the angle `rotate0` when its own switch is pressed, and to `rotate` when any other switch is pressed.
class ButtonRotateTerrian final : public BaseButtonBlock {
public:
    float rotate0 = 0, rotate = -90;
    void OnButtonDown(int type) override;
    FIELDS_AND(BaseButtonBlock, rotate0, rotate)
};

/// A switch that looks like a lamp. A ball presses it by touching it. Then all objects that react to switches (`BaseButtonBlock`) are told: for
/// example, a black hole opens. The switch can't be pressed again for `restRounds` rounds. No brick enters its cell.
class FieldSwitch final : public engine::Component {
public:
    int ButtonType = 0;
    int restRounds = 5;
    engine::Ref<engine::SpriteRenderer> lamp;
    engine::Ref<engine::Object> glow;  ///< shown while the switch can be pressed
    int pressedIn = -1000;             ///< number of the last round in which the switch was pressed

    void OnTriggerContact(const engine::Contact& contact) override;
    void OnCreated() override;
    void OnFrame() override;
    FIELDS(ButtonType, restRounds, lamp, glow)

private:
    bool IsResting() const;
};

}  // namespace Vantorel

// What stands on a chapter's field and answers to switches: terrain that hides or turns; and the switch itself.
#pragma once

#include "engine/physics/PhysicsWorld.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Object.h"

namespace Vantorel {

/// Hears every switch of the field.
class BaseButtonBlock : public engine::Component {
public:
    int ButtonType = 0;  ///< the switch that it answers to

    virtual void OnButtonDown(int /*type*/) {}
    void OnCreated() override;
    void OnDestroyed() override;
    FIELDS(ButtonType)

private:
    void Hear(int type) { OnButtonDown(type); }
};

/// Hidden by its own switch, shown by any other.
class ButtonTerrian final : public BaseButtonBlock {
public:
    void OnButtonDown(int type) override { GetObject().SetActive(type != ButtonType); }
};

/// Two places: one for its own switch, one for any other.
class ButtonRotateTerrian final : public BaseButtonBlock {
public:
    float rotate0 = 0, rotate = -90;
    void OnButtonDown(int type) override;
    FIELDS_AND(BaseButtonBlock, rotate0, rotate)
};

/// A lamp that real balls press; then it rests for some rounds. No brick enters its cell.
class FieldSwitch final : public engine::Component {
public:
    int ButtonType = 0;
    int restRounds = 5;
    engine::Ref<engine::SpriteRenderer> lamp;
    engine::Ref<engine::Object> glow;  ///< while it can be pressed
    int pressedIn = -1000;             ///< the last round in which it was

    void OnTriggerContact(const engine::Contact& contact) override;
    void OnCreated() override;
    void OnFrame() override;
    FIELDS(ButtonType, restRounds, lamp, glow)

private:
    bool IsResting() const;
};

}  // namespace Vantorel

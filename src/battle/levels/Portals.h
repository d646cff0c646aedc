// The portals in the walls of the first chapter: balls that fly into one portal come out of another one, as fast and in the same direction. Some
// portals are only exits.
#pragma once

#include "core/RemainEvent.h"
#include "core/data/SpecialEvent.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Tween.h"

namespace Vantorel {

/// The opening of a portal: balls that enter it come out of another opening. The simulation of the aiming line has a copy of it, so that the line
/// also goes through portals.
class PortalMouth final : public engine::Component {
public:
    engine::Ref<PortalMouth> exit;  ///< the opening where balls that enter this one come out; null: balls can't enter this one
    engine::Vector2 spawn;          ///< point where balls leave this opening, in its local space

    void OnTriggerContact(const engine::Contact& contact) override;
    FIELDS(exit, spawn)
};

/// The suction of a portal: draws in balls that fly past in front of it. Its x axis points into the field.
class Inhale final : public engine::Component {
public:
    void OnTriggerContact(const engine::Contact& contact) override;
};

/// Destroys the bricks that a portal or the pipe touches, except for the kinds in `spared` and for big bricks, which move aside.
class Breaker final : public engine::Component {
public:
    std::vector<BrickType> spared{BrickType::ClockBossBrick, BrickType::CircuitBoardBossBrick, BrickType::AddAbilityBrick};

    void OnTriggerContact(const engine::Contact& contact) override;
    FIELDS(spared)
};

/// Animates the suction of a portal by showing two sprites in turn.
class PortalPair final : public engine::Component {
public:
    std::vector<engine::Ref<engine::Object>> portals;
    void OnEnabled() override;
    void OnDisabled() override;
    FIELDS(portals)

private:
    engine::Routine Flicker();
    engine::RoutineHandle flicker_;
};

/// A state that a portal can take: its look and position, whether balls can enter it, and where they come out.
struct PortalLook {
    SubLevel::PortalType type = SubLevel::PortalType::Off;
    float offset = 0;  ///< how far the portal has come out of the wall, as a change of x: below 0 for portals on the right
    PortalMouth* exit = nullptr;
    engine::Color color{0.5f, 0.5f, 0.5f};
    bool inhales = false;
};

class Portal final : public engine::Component {
public:
    bool onRight = false;
    engine::Ref<PortalMouth> mouth;
    engine::Ref<engine::Object> inhale, breaker;
    engine::Ref<engine::Object> steam;  ///< shown while the portal comes out of the wall
    engine::Ref<engine::SpriteRenderer> ring, arrow;
    std::vector<engine::AssetRef<engine::Sprite>> arrows;  ///< sprites for `arrow`, by `PortalType`

    /// Opens, closes or changes the portal as `look` says. The portal slides to its new position, and its `Breaker` destroys bricks in the way. The
    /// turn waits until it has arrived. `isAnimated`: also shows steam and shakes the background.
    void Init(const PortalLook& look, bool isAnimated);
    /// Sets how the portal normally looks and works. `ShrinkPortal` brings this back after a skill.
    void SetDefault(const PortalLook& look) { normal_ = look; }
    void ShrinkPortal();
    /// True: draws the portal above all else, so that it stands out while a skill darkens the field.
    void SetRaised(bool isRaised);
    /// Returns the world position of the portal's opening for this value of `PortalLook::offset`.
    engine::Vector2 GetHolePosition(float offset) const { return Place(offset + (onRight ? -0.4f : 0.4f)).XY(); }
    bool isShrinking() const { return shrink_.IsAlive(); }

    void OnCreated() override;

    FIELDS(onRight, mouth, inhale, breaker, steam, ring, arrow, arrows)

private:
    /// Ends a running move immediately, as if the portal had arrived.
    void EndMove();
    void Show(const PortalLook& look);
    void RefreshLayer();
    void RefreshObstacle(float offset) const;
    engine::Vector3 Place(float offset) const { return rest_ + engine::Vector3(offset, 0); }
    engine::Routine Play(PortalLook look);

    engine::Vector3 rest_;
    PortalLook normal_;
    bool isRaised_ = false;
    engine::RoutineHandle play_;
    engine::Tween move_, shrink_;
};

}  // namespace Vantorel

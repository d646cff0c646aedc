// The visible body of the character. The battle calls hooks such as `StartMove` and `OnHurt`, which animate the body. The body also remembers where
// the first ball of a shot landed: the character walks there, or stays if no ball has landed.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/GameTypes.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Puppet.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

namespace Vantorel {

class CharacterBaseSkin : public engine::Component {
public:
    /// One effect for each `ElementType`, shown while the character has that element. Entries may be null.
    std::vector<engine::Ref<engine::Object>> elementEffects;

    static constexpr float FARTHEST = 3;  ///< the character's maximum distance from the middle of the field, in world units

    engine::Vector2 Center() const;
    float MemoPos() const { return memoPos_; }

    virtual void Init();
    virtual void SetElement(ElementType element);
    virtual void PrepareReleaseSkill() {}
    virtual void ReleaseSkillStart() {}
    virtual void ReleaseSkillEnd() {}
    virtual void OnStateChange(StateName /*from*/, StateName /*to*/) {}
    virtual void StartMove() {}
    virtual void EndMove() {}
    virtual void OnShootEnd() {}
    virtual void OnShot() {}  ///< called for each ball that is fired
    virtual void SetCollecting(bool /*flag*/) {}
    void OnHurt();  ///< called when bricks in the last row have hurt the character: shows its hurt face for a moment

    // --- For panels that show the character ---
    void ChangeLayerRecursively(engine::Layer layer);
    /// Moves all renderers of the body to the sorting layer `layer`, and adds `order` to the sorting order of each.
    void ChangeSoringLayer(engine::SortingLayer layer, int order);

    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS(elementEffects)

protected:
    virtual void ShowHurt(bool /*isHurt*/) {}

private:
    void OnStartShoot();
    void OnBallFall(float x);

    float memoPos_ = 0;
    bool canMove_ = false;  ///< true from the start of a shot until its first ball lands; the character will walk to that place (`memoPos_`)
    engine::RoutineHandle pain_;  ///< runs while the hurt face is shown
};

/// A skin whose figure has limbs, which an `Animator` moves. While the player aims, the figure looks in the direction of the shot. The skin has
/// nothing to do with dying: "Death" is only a name.
class DeathSkin final : public CharacterBaseSkin {
public:
    engine::Ref<engine::Animator> body;
    engine::Ref<engine::Puppet> figure;
    std::string aimPoint;  ///< name of the bone that marks where the figure looks: while the player aims, it lies in the direction of the shot
    engine::Ref<engine::Object> hurtFace;  ///< covers the face for a moment after the character was hurt

    bool FaceRight() const { return faceRight_; }
    void SetFaceRight(bool right);

    void Init() override;
    void SetElement(ElementType element) override;
    void PrepareReleaseSkill() override;
    void ReleaseSkillStart() override;
    void ReleaseSkillEnd() override;
    void OnStateChange(StateName from, StateName to) override;
    void StartMove() override;
    void EndMove() override { Trigger("MoveEnd"); }
    void OnShootEnd() override { Trigger("ShootEnd"); }
    void SetCollecting(bool flag) override;
    void OnFrame() override;

    FIELDS_AND(CharacterBaseSkin, body, figure, aimPoint, hurtFace)

protected:
    void ShowHurt(bool isHurt) override { hurtFace->SetActive(isHurt); }

private:
    /// Sets the animator's trigger `name`, and resets the others, so that no older trigger starts its movement later.
    void Trigger(std::string_view name);
    void RefreshAimState();

    bool faceRight_ = true;
};

/// A skin made of sprites that are moved by code: the cap leans with the aim and kicks back with every ball, and the body hops while the character
/// walks.
class TovikSkin final : public CharacterBaseSkin {
public:
    engine::Ref<engine::Object> body, cap;
    engine::Ref<engine::SpriteRenderer> lamp, glow;  ///< both show the colour of the character's element
    engine::Ref<engine::SpriteRenderer> figure;
    /// Sprites that `figure` shows: `calm` at rest, `effort` while the character prepares its skill, `joy` while it uses the skill, and `hurt` for a
    /// moment after it was hurt.
    engine::AssetRef<engine::Sprite> calm, effort, joy, hurt;

    void Init() override;
    void SetElement(ElementType element) override;
    void PrepareReleaseSkill() override { Act(Acting::Gathers); }
    void ReleaseSkillStart() override { Act(Acting::Cheers); }
    void ReleaseSkillEnd() override { Act(Acting::No); }
    void StartMove() override { isWalking_ = true; }
    void EndMove() override { isWalking_ = false; }
    void OnShot() override { kick_ = 1; }
    void SetCollecting(bool flag) override { isCollecting_ = flag; }
    void OnFrame() override;

    FIELDS_AND(CharacterBaseSkin, body, cap, lamp, glow, figure, calm, effort, joy, hurt)

protected:
    void ShowHurt(bool isHurt) override;

private:
    enum class Acting { No, Gathers, Cheers };
    void Act(Acting acting);
    void ShowMood();

    Acting acting_ = Acting::No;
    bool isWalking_ = false, isCollecting_ = false, isHurt_ = false;
    float kick_ = 0, lean_ = 0, crouch_ = 0;
};

}  // namespace Vantorel

// The visible body of the character. The turn, the balls and the evolution tell it what happens; it remembers where the first ball fell.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/GameTypes.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Puppet.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Component.h"

namespace Vantorel {

class CharacterBaseSkin : public engine::Component {
public:
    std::vector<engine::Ref<engine::Object>> elementEffects;  ///< one for each element, by its number; may be empty

    static constexpr float FARTHEST = 3;  ///< it walks no farther from the middle

    engine::Vector2 Center() const;
    float MemoPos() const { return memoPos_; }

    virtual void Init() { canMove_ = false; }
    virtual void SetElement(ElementType element);
    virtual void PrepareReleaseSkill() {}
    virtual void ReleaseSkillStart() {}
    virtual void ReleaseSkillEnd() {}
    virtual void OnStateChange(StateName /*from*/, StateName /*to*/) {}
    virtual void StartMove() {}
    virtual void EndMove() {}
    virtual void OnShootEnd() {}
    virtual void OnShot() {}  ///< one ball has left
    virtual void SetCollecting(bool /*flag*/) {}

    // --- On a screen ---
    void ChangeLayerRecursively(engine::Layer layer);
    /// All its pictures and effects, in their own order from this one on.
    void ChangeSoringLayer(engine::SortingLayer layer, int order);

    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS(elementEffects)

private:
    void OnStartShoot() { canMove_ = true; }
    void OnBallFall(float x);

    float memoPos_ = 0;
    bool canMove_ = false;  ///< from the first shot until the first ball is down
};

/// A figure on bones. Its animator hears what happens, and while the player aims it looks where the balls will go.
class DeathSkin final : public CharacterBaseSkin {
public:
    engine::Ref<engine::Animator> body;
    engine::Ref<engine::Puppet> figure;
    std::string aimPoint;  ///< the bone that stands where it looks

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

    FIELDS_AND(CharacterBaseSkin, body, figure, aimPoint)

private:
    /// Only the last word counts: one that no movement has answered yet is taken back.
    void Trigger(std::string_view name);
    void RefreshAimState();

    bool faceRight_ = true;
};

/// A body of sprites that moves by itself: the cap leans with the aim and kicks back with every ball, the feet patter on the way.
class TovikSkin final : public CharacterBaseSkin {
public:
    engine::Ref<engine::Object> body, cap;
    engine::Ref<engine::SpriteRenderer> lamp, glow;  ///< in the colour of the character's element
    engine::Ref<engine::SpriteRenderer> figure;
    engine::AssetRef<engine::Sprite> calm, effort, joy;  ///< how the figure looks: by itself, before it uses its skill, and then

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

    FIELDS_AND(CharacterBaseSkin, body, cap, lamp, glow, figure, calm, effort, joy)

private:
    enum class Acting { No, Gathers, Cheers };
    void Act(Acting acting);

    Acting acting_ = Acting::No;
    bool isWalking_ = false, isCollecting_ = false;
    float kick_ = 0, lean_ = 0, crouch_ = 0;
};

}  // namespace Vantorel

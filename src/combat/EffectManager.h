// All effects of a battle: pooled ones, which show for a while or stay on an object; animated copies of sprites; shakes of the view.
#pragma once

#include <functional>
#include <map>
#include <vector>

#include "core/HitContext.h"
#include "core/RemainEvent.h"
#include "core/Singleton.h"
#include "core/data/EffectPair.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Tween.h"

namespace engine {
class CanvasImage;
}

namespace Vantorel {

/// Keeps one pooled effect as a child of an object, until `UnBind`. Empty again when the start of a battle has taken the effect back.
class EffectBinder {
public:
    void Bind(const engine::Template* source, engine::Object& parent, float scale = 1);
    void Bind(const EffectPair& pair, engine::Object& parent, float scale = 1);
    void SetScale(float scale);
    void UnBind();
    engine::Object* Effect() const;
    const engine::Template* Source() const { return Effect() ? source_.Get() : nullptr; }

private:
    engine::AssetRef<const engine::Template> source_;
    engine::Ref<engine::Object> effect_;
    int life_ = 0;
};

struct SpriteAniEffectData {
    engine::Vector3 move;
    engine::Vector3 zoom{1, 1, 1};
    float rotate = 0;
    engine::Color finalColor;
    float time = 0.5f;
    bool realTime = false;
    engine::Ease ease = engine::Ease::Unset;
    int orderOffset = 1;  ///< of an image's copy, above the image's canvas
    engine::SortingLayer layer = engine::SortingLayer::TextEffect;  ///< of a sprite's copy
};

class EffectManager : public Singleton<EffectManager> {
public:
    engine::Ref<engine::SpriteRenderer> screenMask;

    /// Called when a battle starts: removes all effects.
    void Init();
    void OnFrame() override;

    /// Shows an effect until `DestroyEffect`. Returns null without a template, and outside of battles. Zero direction: upright; zero scale: as
    /// large as the template.
    engine::Object* GenerateEffect(const engine::Template* source, engine::Vector2 position, engine::Vector2 direction = {},
                                   engine::Vector2 scale = {});
    void DestroyEffect(engine::Object* instance);
    /// Returns a number that changes whenever the instance leaves or enters its pool; 0 while it is in the pool. Compare it after a wait, to
    /// learn whether the instance is still the same effect.
    int LifeOf(const engine::Object* instance) const;
    /// Shows an effect for so many seconds. `owner`: the hit to which a damage area on the effect belongs. `remain`: the counter that keeps the
    /// turn waiting meanwhile. Both may be null.
    void Show(const engine::Template* source, engine::Vector2 position, engine::Vector2 direction, engine::Vector2 scale, float seconds,
              const HitContext* owner, RemainEvent* remain);

    /// Shows an animated copy of the sprite, which then vanishes.
    void GenerateSpriteEffect(const engine::SpriteRenderer& sprite, const SpriteAniEffectData& animation);
    /// The same for an image of a canvas in front of the camera.
    void GenerateImageEffect(const engine::CanvasImage& image, const SpriteAniEffectData& animation);
    /// Shows a copy of the brick that falls asleep: it swells a little, shrinks and vanishes. `asleep`: its sprite with closed eyes.
    void PutToSleep(const engine::SpriteRenderer& toy, engine::Sprite& asleep);
    /// Covers the screen with a colour that goes from `start` to the animation's final one. Ends a mask that is still changing.
    void ScreenMaskEffect(const SpriteAniEffectData& animation, engine::Color start, int order, engine::SortingLayer layer,
                          std::function<void()> onComplete = {});
    /// Pushes the sprite away and back.
    void SpriteSpring(engine::SpriteRenderer* sprite, engine::Vector2 push, float seconds);
    /// Pushes the pictures of all bricks away from this place, and back.
    void SpringAllBricks(engine::Vector2 position);
    /// Shows an explosion, and removes all bricks half a second later.
    void BombBreakAllBricks(engine::Vector2 position);

    /// Drops a question mark, which lies on the field until the shot has settled. `CollectAllQuestions` then grants a pick for each.
    void SpawnQuestion(const engine::Template* source, engine::Vector2 position);
    void CollectAllQuestions();

    /// `ShakeCamera` moves the view, `ShakeCameraSize` pulses its size. No-op while the last one runs, unless `kill` ends it.
    void ShakeCamera(float seconds, float strength, int vibrato, bool fadeOut, bool kill);
    void ShakeCameraSize(float seconds, float strength, bool kill);
    /// Sends a wave over the picture. No-op while one runs.
    void WaveCamera(engine::Vector2 position, float strength);
    void TVBrokenForBoss();
    static void Haptic(float seconds, float strength);

    RemainEvent remainEvent;

    FIELDS(screenMask)

private:
    engine::SpriteRenderer* MakeCopy(const engine::Transform& model, engine::Vector3 scale);
    void Animate(engine::SpriteRenderer& copy, const SpriteAniEffectData& animation);
    static void PutInPool(engine::Object& instance, const engine::Template& source);
    void PutCopyAway(engine::Ref<engine::Object> effect, int life);
    engine::Routine ShowWave();
    engine::Routine ClearField(engine::Vector2 position);
    struct Live {
        engine::Ref<engine::Object> effect;  ///< null if it was destroyed together with its parent
        engine::AssetRef<const engine::Template> source;
        RemainEvent::Hold hold;
        int life;
    };
    engine::Routine PlayEffect(engine::Ref<engine::Object> effect, int life, float seconds, RemainEvent::Hold hold);

    std::map<int32_t, Live> effects_;  ///< by the instance's id
    std::vector<engine::Ref<engine::Object>> questions_;
    engine::Tween cameraShake_, cameraPulse_;
    int lives_ = 0;
};

}  // namespace Vantorel

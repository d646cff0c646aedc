// All effects of a battle: pooled ones, which are shown for a while or stay on an object; animated copies of sprites; and shakes of the view.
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

/// Shows one pooled effect as a child of an object, until `UnBind`. Call `UnBind` before the next `Bind`. When a new battle starts, all effects go
/// back to their pools, and the binder is empty.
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

/// How `EffectManager` animates the copy of a sprite or of a canvas image, or the colour that covers the screen.
struct SpriteAniEffectData {
    engine::Vector3 move;
    engine::Vector3 zoom{1, 1, 1};
    float rotate = 0;
    engine::Color finalColor;
    float time = 0.5f;
    bool realTime = false;
    engine::Ease ease = engine::Ease::Unset;
    int orderOffset = 1;  ///< only for `GenerateImageEffect`: sorting order of the animated image, relative to the canvas
    engine::SortingLayer layer = engine::SortingLayer::TextEffect;  ///< only for `GenerateSpriteEffect`: sorting layer of the animated sprite
};

class EffectManager : public Singleton<EffectManager> {
public:
    engine::Ref<engine::SpriteRenderer> screenMask;

    /// Called when a battle starts: removes all effects.
    void Init();
    void OnFrame() override;

    /// Shows an effect until `DestroyEffect`. Returns null if `source` is null, or outside of battles. `direction` zero: upright. `scale` zero:
    /// normal size.
    engine::Object* GenerateEffect(const engine::Template* source, engine::Vector2 position, engine::Vector2 direction = {},
                                   engine::Vector2 scale = {});
    void DestroyEffect(engine::Object* instance);
    /// Returns a number that is different each time the instance is taken out of its pool; 0 while it is in the pool. Compare it after a wait, to
    /// learn whether the instance is still the same effect.
    int LifeOf(const engine::Object* instance) const;
    /// Shows an effect for `seconds`. `owner`: the hit that has caused the effect; its ball gets the effect's combo points and kills. Null: no hit.
    /// `remain`: the counter that keeps the turn waiting until the effect ends. Null: the turn doesn't wait.
    void Show(const engine::Template* source, engine::Vector2 position, engine::Vector2 direction, engine::Vector2 scale, float seconds,
              const HitContext* owner, RemainEvent* remain);

    /// Shows an animated copy of the sprite, which then vanishes.
    void GenerateSpriteEffect(const engine::SpriteRenderer& sprite, const SpriteAniEffectData& animation);
    /// Shows an animated copy of a canvas image, which then vanishes. The canvas must not have the mode `Overlay`.
    void GenerateImageEffect(const engine::CanvasImage& image, const SpriteAniEffectData& animation);
    /// Shows how a killed brick falls asleep: its picture with closed eyes (`asleep`) swells a little, then shrinks and vanishes. `toy`: the brick's
    /// own sprite.
    void PutToSleep(const engine::SpriteRenderer& toy, engine::Sprite& asleep);
    /// Covers the screen with a colour that changes from `start` to the animation's `finalColor`, and then stays. Replaces an earlier cover.
    void ScreenMaskEffect(const SpriteAniEffectData& animation, engine::Color start, int order, engine::SortingLayer layer,
                          std::function<void()> onComplete = {});
    /// Darkens the screen smoothly, or lights it again. Begins with the present darkness, so that the screen doesn't flash up. `darkness`: from 0 to
    /// 1. `seconds`: duration, in real time.
    void DarkenTo(float darkness, float seconds, engine::SortingLayer layer);
    float Darkness() const;
    /// Moves the sprite by `push` and back again, like a spring. `seconds`: the time for each of the two ways.
    void SpriteSpring(engine::SpriteRenderer* sprite, engine::Vector2 push, float seconds);
    /// Moves the sprites of all bricks near `position` away from it and back again. The nearer a brick, the farther it moves.
    void SpringAllBricks(engine::Vector2 position);
    /// Shows an explosion, and removes all bricks half a second later. The turn waits for that.
    void BombBreakAllBricks(engine::Vector2 position);

    /// Drops a question mark, which lies on the field until the shot has settled. `CollectAllQuestions` then lets the player pick a buff for each
    /// question mark.
    void SpawnQuestion(const engine::Template* source, engine::Vector2 position);
    void CollectAllQuestions();

    /// Shakes the view and vibrates the device. `strength`: how strongly the device vibrates, and how far the view moves, in cells (at most 0.12).
    /// `vibrato`: swings per second. `kill`: whether to end an earlier shake; if false, the call is a no-op while one runs.
    void ShakeCamera(float seconds, float strength, int vibrato, bool fadeOut, bool kill);
    /// Makes the view pulse once, and vibrates the device. `strength`: the largest change of the view's size; if negative, the view zooms in.
    /// `kill`: whether to end an earlier pulse; if false, the call is a no-op while one runs.
    void ShakeCameraSize(float seconds, float strength, bool kill);
    /// Sends a wave over the whole view, starting at `position`, and vibrates the device. No-op while an earlier wave runs.
    void WaveCamera(engine::Vector2 position, float strength);
    void TVBrokenForBoss();
    static void Haptic(float seconds, float strength);

    RemainEvent remainEvent;  ///< number of effects and banners that are shown; doesn't keep the turn waiting

    FIELDS(screenMask)

private:
    engine::SpriteRenderer* MakeCopy(const engine::Transform& model, engine::Vector3 scale);
    void Animate(engine::SpriteRenderer& copy, const SpriteAniEffectData& animation);
    static void PutInPool(engine::Object& instance, const engine::Template& source);
    void PutCopyAway(engine::Ref<engine::Object> effect, int life);
    engine::Routine ShowWave();
    engine::Routine ClearField(engine::Vector2 position);
    struct Live {
        engine::Ref<engine::Object> effect;  ///< the shown object; null if it was destroyed together with the object to which it was attached
        engine::AssetRef<const engine::Template> source;
        RemainEvent::Hold hold;
        int life;
    };
    engine::Routine PlayEffect(engine::Ref<engine::Object> effect, int life, float seconds, RemainEvent::Hold hold);

    std::map<int32_t, Live> effects_;  ///< all effects that are shown, by their object's instance id
    std::vector<engine::Ref<engine::Object>> questions_;
    engine::Tween cameraShake_, cameraPulse_;
    int lives_ = 0;
};

}  // namespace Vantorel

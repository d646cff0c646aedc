// Every effect of a battle: pooled instances that show for a while or hang on something, tweened copies of sprites, shakes.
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

/// One pooled effect kept under something. It holds nothing any more once a battle start has taken its instance back.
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

    /// Battle start: everything that is shown goes.
    void Init();
    void OnFrame() override;

    /// Null for no template, and without a battle's pools. Upright without a direction; as large as the template without a scale.
    engine::Object* GenerateEffect(const engine::Template* source, engine::Vector2 position, engine::Vector2 direction = {},
                                   engine::Vector2 scale = {});
    void DestroyEffect(engine::Object* instance);
    /// Changes whenever an instance leaves or enters its pool: whoever keeps one across a wait compares it. 0: in its pool.
    int LifeOf(const engine::Object* instance) const;
    /// Shows an effect for a time; `owner` lends its hit to a damage area on it.
    void Show(const engine::Template* source, engine::Vector2 position, engine::Vector2 direction, engine::Vector2 scale, float seconds,
              const HitContext* owner, RemainEvent* remain);

    /// A copy of what the sprite shows, animated and gone.
    void GenerateSpriteEffect(const engine::SpriteRenderer& sprite, const SpriteAniEffectData& animation);
    /// The same for an image of a canvas that stands before the camera.
    void GenerateImageEffect(const engine::CanvasImage& image, const SpriteAniEffectData& animation);
    /// A copy of the toy closes its eyes, swells a little, shrinks and is gone. `asleep` is its picture with closed eyes.
    void PutToSleep(const engine::SpriteRenderer& toy, engine::Sprite& asleep);
    void ScreenMaskEffect(const SpriteAniEffectData& animation, engine::Color start, int order, engine::SortingLayer layer,
                          std::function<void()> onComplete = {});
    /// Out and back.
    void SpriteSpring(engine::SpriteRenderer* sprite, engine::Vector2 push, float seconds);
    void SpringAllBricks(engine::Vector2 position);
    /// A bang, and half a second later the field is empty.
    void BombBreakAllBricks(engine::Vector2 position);

    /// Question marks lie about until the shot has settled; each is a pick.
    void SpawnQuestion(const engine::Template* source, engine::Vector2 position);
    void CollectAllQuestions();

    /// One shake and one pulse at a time, unless `kill` ends the running one.
    void ShakeCamera(float seconds, float strength, int vibrato, bool fadeOut, bool kill);
    void ShakeCameraSize(float seconds, float strength, bool kill);
    /// One at a time.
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
        engine::Ref<engine::Object> effect;  ///< may go with what it hangs on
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

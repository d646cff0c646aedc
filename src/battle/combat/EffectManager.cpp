#include "battle/combat/EffectManager.h"

#include <algorithm>

#include "archive/SoundManager.h"
#include "battle/Character.h"
#include "battle/GameManager.h"
#include "battle/PoolManager.h"
#include "battle/SkillManager.h"
#include "battle/bricks/BrickManager.h"
#include "battle/combat/CameraManager.h"
#include "core/data/DataManager.h"
#include "engine/base/Random.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/RectTransform.h"
#include "engine/canvas/Widgets.h"
#include "engine/system/Haptics.h"

namespace Vantorel {

REGISTER_COMPONENT(EffectManager)

using engine::Vector2, engine::Vector3;

// --- Pairs and binders ---

void EffectPair::Play(Vector2 position, const HitContext* owner, RemainEvent* remain) const { Play(position, {}, {}, owner, remain); }
void EffectPair::Play(Vector2 position, Vector2 direction, const HitContext* owner, RemainEvent* remain) const {
    Play(position, direction, {}, owner, remain);
}
void EffectPair::Play(Vector2 position, Vector2 direction, Vector2 scale, const HitContext* owner, RemainEvent* remain) const {
    SoundManager::Play(Audio);
    if (auto* effects = EffectManager::Instance()) effects->Show(Effect.Get(), position, direction, scale, ShownTime(), owner, remain);
}

void EffectBinder::Bind(const engine::Template* source, engine::Object& parent, float scale) {
    auto* effects = EffectManager::Instance();
    engine::Object* made = effects ? effects->GenerateEffect(source, parent.GetTransform().Position().XY()) : nullptr;
    if (!made) return;
    made->SetParent(&parent, engine::Place::KeepLocal);
    made->GetTransform().SetLocalPosition({});
    source_ = source;
    effect_ = made;
    life_ = effects->LifeOf(made);
    SetScale(scale);
}

void EffectBinder::Bind(const EffectPair& pair, engine::Object& parent, float scale) {
    SoundManager::Play(pair.Audio);
    Bind(pair.Effect.Get(), parent, scale);
}

engine::Object* EffectBinder::Effect() const {
    auto* effects = EffectManager::Instance();
    return effects && effect_ && effects->LifeOf(effect_.Get()) == life_ ? effect_.Get() : nullptr;
}

void EffectBinder::SetScale(float scale) {
    if (engine::Object* effect = Effect()) effect->GetTransform().SetLocalScale({scale, scale, scale});
}

void EffectBinder::UnBind() {
    if (engine::Object* effect = Effect()) EffectManager::Instance()->DestroyEffect(effect);
    effect_ = nullptr;
}

// --- Pooled effects ---

void EffectManager::Init() {
    StopRoutines();
    for (auto& [id, live] : std::exchange(effects_, {}))
        if (live.effect) PutInPool(*live.effect, *live.source);
    if (screenMask) screenMask->color = {0, 0, 0, 0};
    remainEvent.Clear();
    cameraShake_.Kill();
    for (auto& question : questions_) engine::Destroy(question.Get());
    questions_.clear();
}

engine::Object* EffectManager::GenerateEffect(const engine::Template* source, Vector2 position, Vector2 direction, Vector2 scale) {
    if (!source || !PoolManager::Instance()) return nullptr;
    engine::Object& effect = PoolManager::Instance()->GetPool(*source).Pop();
    DrawOnLayer(effect, engine::Layer::Effect);
    effects_[effect.InstanceId()] = {&effect, source, remainEvent.Take(), ++lives_};
    engine::Transform& transform = effect.GetTransform();
    transform.SetPosition({position, transform.Position().z});
    transform.SetUp(engine::IsNoDirection(direction) ? Vector3(0, 1, 0) : Vector3(direction));
    if (!engine::IsNoDirection(scale)) transform.SetLocalScale({scale.x, scale.y, 1});
    return &effect;
}

void EffectManager::DestroyEffect(engine::Object* instance) {
    auto live = instance ? effects_.find(instance->InstanceId()) : effects_.end();
    if (live == effects_.end()) return;
    auto source = live->second.source;
    effects_.erase(live);
    PutInPool(*instance, *source);
}

void EffectManager::PutInPool(engine::Object& instance, const engine::Template& source) {
    instance.GetTransform().SetLocalScale({1, 1, 1});
    if (PoolManager::Instance()) PoolManager::Instance()->GetPool(source).Push(instance);
}

int EffectManager::LifeOf(const engine::Object* instance) const {
    auto live = instance ? effects_.find(instance->InstanceId()) : effects_.end();
    return live == effects_.end() ? 0 : live->second.life;
}

void EffectManager::OnFrame() {
    std::erase_if(effects_, [](const auto& live) { return !live.second.effect; });
}

void EffectManager::Show(const engine::Template* source, Vector2 position, Vector2 direction, Vector2 scale, float seconds, const HitContext* owner,
                         RemainEvent* remain) {
    engine::Object* effect = GenerateEffect(source, position, direction, scale);
    if (!effect && !remain) return;
    if (auto* area = effect && owner ? effect->GetInChildren<SkillDamageRange>() : nullptr) area->owner = *owner;
    Start(PlayEffect(effect, LifeOf(effect), seconds, remain ? remain->Take() : nullptr));
}

engine::Routine EffectManager::PlayEffect(engine::Ref<engine::Object> effect, int life, float seconds, RemainEvent::Hold hold) {
    co_await engine::Seconds(seconds);
    if (effect && LifeOf(effect.Get()) == life) DestroyEffect(effect.Get());
}

// --- Sprites ---

engine::SpriteRenderer* EffectManager::MakeCopy(const engine::Transform& model, Vector3 scale) {
    engine::Object* effect = GenerateEffect(DataManager::global().spriteEffectPrefab.Get(), model.Position().XY());
    if (!effect) return nullptr;
    effect->GetTransform().SetRotation(model.Rotation());
    effect->GetTransform().SetLocalScale(scale);
    return effect->Get<engine::SpriteRenderer>();
}

void EffectManager::GenerateSpriteEffect(const engine::SpriteRenderer& sprite, const SpriteAniEffectData& animation) {
    auto* copy = MakeCopy(sprite.GetTransform(), sprite.GetTransform().Scale());
    if (!copy) return;
    copy->sprite = sprite.sprite;
    copy->flipX = sprite.flipX;
    copy->flipY = sprite.flipY;
    copy->color = sprite.color;
    copy->drawMode = sprite.drawMode;
    copy->size = sprite.size;
    copy->sortingLayer = animation.layer;
    copy->order = 0;
    Animate(*copy, animation);
}

void EffectManager::GenerateImageEffect(const engine::CanvasImage& image, const SpriteAniEffectData& animation) {
    auto* canvas = image.GetObject().GetInParents<engine::Canvas>();
    if (!canvas || !image.sprite) return;
    float width = image.GetRectTransform().GetRect().width * image.GetTransform().Scale().x;
    float scale = width / image.sprite->UnitSize().x;
    auto* copy = MakeCopy(image.GetTransform(), {scale, scale, scale});
    if (!copy) return;
    copy->sprite = image.sprite;
    copy->flipX = copy->flipY = false;
    copy->color = image.color;
    copy->drawMode = engine::SpriteDrawMode::Simple;
    copy->sortingLayer = canvas->sortingLayer;
    copy->order = canvas->order + animation.orderOffset;
    Animate(*copy, animation);
}

/// Plays the animation, then puts the copy back into its pool.
void EffectManager::Animate(engine::SpriteRenderer& sprite, const SpriteAniEffectData& animation) {
    auto* copy = &sprite;
    engine::Object* effect = &sprite.GetObject();
    engine::Transform& transform = effect->GetTransform();
    Vector3 size = transform.LocalScale(), zoom = animation.zoom;
    auto clock = animation.realTime ? engine::TweenClock::Unscaled : engine::TweenClock::Scaled;
    engine::MoveTo(transform, transform.Position() + animation.move, animation.time).SetEase(animation.ease).SetClock(clock);
    engine::ScaleTo(transform, {size.x * zoom.x, size.y * zoom.y, size.z * zoom.z}, animation.time).SetEase(animation.ease).SetClock(clock);
    if (animation.rotate != 0) engine::RotateBy(transform, {0, 0, animation.rotate}, animation.time).SetEase(animation.ease).SetClock(clock);
    engine::TweenTo([copy] { return copy->color; }, [copy](engine::Color color) { copy->color = color; }, animation.finalColor, animation.time)
        .SetEase(animation.ease)
        .SetClock(clock)
        .SetOwner(copy)
        .OnComplete([this, effect = engine::Ref<engine::Object>(effect), life = LifeOf(effect)] { PutCopyAway(effect, life); });
}

void EffectManager::PutCopyAway(engine::Ref<engine::Object> effect, int life) {
    if (LifeOf(effect.Get()) != life) return;
    engine::Tweens::Kill(effect.Get());
    DestroyEffect(effect.Get());
}

void EffectManager::PutToSleep(const engine::SpriteRenderer& toy, engine::Sprite& asleep) {
    constexpr float SWELLS = 0.06f, SHRINKS = 0.16f, LARGEST = 1.12f, SMALLEST = 0.6f;
    auto* copy = MakeCopy(toy.GetTransform(), toy.GetTransform().Scale());
    if (!copy) return;
    copy->sprite = &asleep;
    copy->flipX = toy.flipX;
    copy->flipY = toy.flipY;
    copy->drawMode = engine::SpriteDrawMode::Simple;
    copy->sortingLayer = toy.sortingLayer;
    copy->order = toy.order;
    // On the layer of effects the sleeping face would vanish in a bright glow inside the console of chapter 3.
    DrawOnLayer(copy->GetObject(), static_cast<engine::Layer>(toy.GetObject().LayerNumber()));
    engine::Transform& transform = copy->GetTransform();
    auto show = [copy, &transform, size = transform.LocalScale(), color = toy.color](float time) {
        float gone = engine::Clamp01((time - SWELLS) / SHRINKS);
        float scale = time < SWELLS ? engine::Lerp(1, LARGEST, time / SWELLS) : engine::Lerp(LARGEST, SMALLEST, gone * gone);
        transform.SetLocalScale({size.x * scale, size.y * scale, size.z});
        copy->color = color.WithAlpha(color.a * (1 - gone * gone));
    };
    show(0);
    engine::Object* effect = &copy->GetObject();
    engine::TweenValue(0, SWELLS + SHRINKS, SWELLS + SHRINKS, show)
        .SetEase(engine::Ease::Linear)
        .SetOwner(copy)
        .OnComplete([this, effect = engine::Ref<engine::Object>(effect), life = LifeOf(effect)] { PutCopyAway(effect, life); });
}

void EffectManager::ScreenMaskEffect(const SpriteAniEffectData& animation, engine::Color start, int order, engine::SortingLayer layer,
                                     std::function<void()> onComplete) {
    if (!screenMask) return;
    engine::Tweens::Kill(screenMask.Get());  // only the newest cover counts, so that no earlier one leaves the screen dark
    screenMask->color = start;
    screenMask->order = order;
    screenMask->sortingLayer = layer;
    auto* mask = screenMask.Get();
    engine::TweenTo([mask] { return mask->color; }, [mask](engine::Color color) { mask->color = color; }, animation.finalColor, animation.time)
        .SetEase(animation.ease)
        .SetClock(animation.realTime ? engine::TweenClock::Unscaled : engine::TweenClock::Scaled)
        .SetOwner(mask)
        .OnComplete(std::move(onComplete));
}

void EffectManager::DarkenTo(float darkness, float seconds, engine::SortingLayer layer) {
    constexpr engine::Color BLACK{0, 0, 0};
    ScreenMaskEffect({.finalColor = BLACK.WithAlpha(darkness), .time = seconds, .realTime = true}, BLACK.WithAlpha(Darkness()), 4000, layer);
}

float EffectManager::Darkness() const {
    const bool isDark = screenMask && screenMask->color.r == 0;  // other covers are red or white
    return isDark ? screenMask->color.a : 0;
}

void EffectManager::SpriteSpring(engine::SpriteRenderer* sprite, Vector2 push, float seconds) {
    if (!sprite || engine::IsNoDirection(push)) return;
    // Moves the sprite by differences: a second push during the first still ends at the sprite's place.
    auto spring = [&transform = sprite->GetTransform(), push, before = 0.0f](float time) mutable {
        float share = time < 1 ? engine::Evaluate(engine::Ease::OutCubic, time) : 1 - engine::Evaluate(engine::Ease::InCubic, time - 1);
        transform.SetLocalPosition(transform.LocalPosition() + Vector3(push * (share - std::exchange(before, share))));
    };
    engine::TweenValue(0, 2, 2 * seconds, spring).SetEase(engine::Ease::Linear).SetClock(engine::TweenClock::Unscaled).SetOwner(sprite);
}

void EffectManager::SpringAllBricks(Vector2 position) {
    constexpr float REACH = 6, STRONGEST = 0.5f;
    if (!BrickManager::Instance()) return;
    for (BaseBrick* brick : BrickManager::Instance()->Bricks()) {
        if (brick->IsLoopMove()) continue;
        Vector2 away = brick->Center() - position;
        float push = STRONGEST - STRONGEST * std::min(away.Length() / REACH, 1.0f);
        SpriteSpring(brick->mainSprite.Get(), away.Normalized() * push, 0.2f);
    }
}

// --- Question marks ---

void EffectManager::SpawnQuestion(const engine::Template* source, Vector2 position) {
    if (!source) return;
    engine::Object& question = engine::Copy(*source, &GetObject());
    question.GetTransform().SetPosition(position);
    Vector2 aside{engine::LooksRandom().Range(-0.6f, 0.6f), engine::LooksRandom().Range(-0.6f, 0.6f)};
    engine::MoveTo(question.GetTransform(), position + aside, 0.15f).SetEase(engine::Ease::OutExpo);
    questions_.push_back(&question);
}

void EffectManager::CollectAllQuestions() {
    if (questions_.empty()) return;
    auto hold = BrickManager::Instance()->remainEvent.Take();  // the menu of buffs waits until the question marks have arrived
    Vector3 goal = Character::Instance() ? Character::Instance()->GetTransform().Position() : Vector3(0, -5);
    for (auto& question : questions_) {
        GameManager::Instance()->OfferBuff();
        engine::Tweens::Kill(question.Get());
        engine::MoveTo(question->GetTransform(), goal, 0.25f).OnComplete([this, question, hold] {
            std::erase(questions_, question);
            engine::Destroy(question.Get());
        });
    }
}

// --- The camera ---

/// Seconds by which the vibration of the device follows a shake: it is felt when the shake has been seen.
constexpr float HAPTIC_DELAY = 0.07f;

void EffectManager::ShakeCamera(float seconds, float strength, int vibrato, bool fadeOut, bool kill) {
    auto* cameras = CameraManager::Instance();
    if (!cameras) return;
    if (kill) cameraShake_.Complete();
    // A shake ends where it has begun: one that began while the view trembles would leave it shifted.
    if (cameraShake_.IsAlive() || cameras->shakeStrength > 0) return;
    constexpr float FARTHEST = 0.12f;  // in cells; with more, numbers couldn't be read
    cameraShake_ = engine::ShakePosition(
        cameras->Shake->GetTransform(),
        {.duration = seconds, .strength = Vector3(1, 1, 0) * std::min(strength, FARTHEST), .vibrato = vibrato, .fadeOut = fadeOut});
    After(HAPTIC_DELAY, [seconds, strength] { Haptic(seconds, strength); });
}

void EffectManager::ShakeCameraSize(float seconds, float strength, bool kill) {
    auto* cameras = CameraManager::Instance();
    if (!cameras) return;
    if (kill) cameraPulse_.Complete();
    if (cameraPulse_.IsAlive()) return;
    auto pulse = [cameras, strength](float time) {  // from 0 to 1 on the way there, from 1 to 2 on the way back
        float share = engine::Evaluate(engine::Ease::Unset, time < 1 ? time : time - 1);
        cameras->SetPulse(strength * (time < 1 ? share : 1 - share));
    };
    cameraPulse_ = engine::TweenValue(0, 2, seconds, pulse).SetEase(engine::Ease::Linear).SetOwner(cameras);
    After(HAPTIC_DELAY, [seconds, strength] { Haptic(seconds, strength); });
}

void EffectManager::BombBreakAllBricks(Vector2 position) { Start(ClearField(position)); }

engine::Routine EffectManager::ClearField(Vector2 position) {
    constexpr float BANG = 0.5f;
    auto hold = BrickManager::Instance()->remainEvent.Take();
    const GlobalConfig& global = DataManager::global();
    SoundManager::Play(global.bombBreaker);
    Show(global.bombBreakerEffectPrefab.Get(), position, {0, 1}, {1, 1}, BANG, nullptr, nullptr);
    co_await engine::Seconds(BANG);
    BrickManager::Instance()->ClearBricksAni();
}

void EffectManager::WaveCamera(Vector2 position, float strength) {
    using enum PostProcessEnum;
    MainCameraRender& passes = CameraManager::Instance()->Passes();
    if (passes.Has(WaveEffect)) return;
    WaveEffectParameters& wave = passes.waveEffectParameters;
    Vector2 centre = CameraManager::Instance()->ScreenPoint(position);
    wave.refractionStrength = strength;
    wave.time = wave.timer = 0;
    wave.positionX = centre.x;
    wave.positionY = centre.y;
    CameraManager::Instance()->Start(ShowWave());
    Haptic(0.15f, 0.35f);
}

engine::Routine EffectManager::ShowWave() {
    engine::Ref<MainCameraRender> passes = &CameraManager::Instance()->Passes();
    passes->Add(PostProcessEnum::WaveEffect);
    co_await WaitForSecondsRealtimeWithPaused(0.5f);
    if (passes) passes->Remove(PostProcessEnum::WaveEffect);
}

void EffectManager::TVBrokenForBoss() {
    using enum PostProcessEnum;
    MainCameraRender& passes = CameraManager::Instance()->Passes();
    if (passes.Has(TVBroken)) return;
    passes.Add(TVBroken);
    passes.tvBrokenParameters = {.tvSpeed = 1, .tvFade = 1};
    engine::TweenValue(1, 0, 0.5f, [&passes](float fade) { passes.tvBrokenParameters.tvFade = fade; }).SetOwner(&passes).OnComplete([&passes] {
        passes.Remove(TVBroken);
    });
}

void EffectManager::Haptic(float seconds, float strength) { engine::Haptics::Play({std::abs(strength), std::abs(strength), seconds}); }

}  // namespace Vantorel

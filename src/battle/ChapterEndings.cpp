#include "battle/ChapterEndings.h"

#include "archive/SoundManager.h"
#include "battle/Character.h"
#include "battle/GameManager.h"
#include "battle/combat/CameraManager.h"
#include "battle/levels/Level1.h"
#include "battle/levels/LevelManager.h"
#include "battle/levels/Pipe.h"
#include "core/EventConst.h"
#include "core/data/DataManager.h"
#include "engine/scene/Tween.h"

namespace Vantorel {

using engine::Vector2, engine::Vector3;
using enum PostProcessEnum;

namespace {

constexpr float CLOSE_UP = 3;                ///< by how much the camera's size shrinks, in world units
const Vector3 CLOSE_UP_PLACE{0, 2, 0};   ///< of the camera rig, relative to the character

MainCameraRender& Passes() { return CameraManager::Instance()->Passes(); }

/// Returns the screen point at which the mouth of the pipe will be when the camera has moved in. Without a pipe, returns where the character is on
/// the screen now.
Vector2 SpotlightGoal(Vector2 character) {
    auto* cameras = CameraManager::Instance();
    auto* level = LevelManager::Instance()->GetLevel<Level1>();
    auto* pipe = level && level->HasStageSwitched() ? level->GetObject().GetInChildren<PipeSolid>() : nullptr;
    if (!pipe) return cameras->ScreenPoint(character);
    engine::Transform& rig = cameras->Move->GetTransform();
    Vector3 place = rig.Position();
    float size = cameras->GetMainSize();
    cameras->SetSize(cameras->initOrthographicSize() - CLOSE_UP);
    rig.SetPosition(Vector3(character) + CLOSE_UP_PLACE);
    Vector2 goal = cameras->ScreenPoint(pipe->GetBottomPos());
    cameras->SetSize(size);
    rig.SetPosition(place);
    return goal;
}

void LookAtCharacterLevelOne(Vector2 character) {
    Vector2 start = CameraManager::Instance()->ScreenPoint(character), goal = SpotlightGoal(character);
    MainCameraRender& passes = Passes();
    passes.oneLevelEndParameters = {.oleRadius = 1.2f, .speed = 1.5f};
    passes.Add(OneLevelEnd);
    engine::TweenValue(0, 1, 1, [&passes, start, goal](float share) {
        passes.oneLevelEndParameters.oleCenterX = engine::Lerp(start.x, goal.x, share);
        passes.oneLevelEndParameters.oleCenterY = engine::Lerp(start.y, goal.y, share);
    }).SetOwner(&passes);
}

/// Owns the figure that the pipe draws in, and destroys it when the routine ends, even if a restart of the battle stops the routine early.
struct Traveller {
    engine::Ref<engine::Object> object;
    ~Traveller() { engine::Destroy(object.Get()); }
};

/// The pipe draws the character in.
engine::Routine EndChapterOne() {
    auto* cameras = CameraManager::Instance();
    Character& character = *Character::Instance();
    EventCenter::EventTrigger(PIPE_MOVEDOWN, 4.0f);
    character.WalkTo(0);
    Vector3 rigPlace = cameras->Move->GetTransform().Position();
    co_await engine::Seconds(1.2f);

    Vector3 place = character.GetTransform().Position();
    engine::TweenTo([cameras] { return cameras->GetMainSize(); }, [cameras](float size) { cameras->SetSize(size); },
                    cameras->initOrthographicSize() - CLOSE_UP, 1)
        .SetOwner(cameras);
    engine::MoveTo(cameras->Move->GetTransform(), place + CLOSE_UP_PLACE, 1);
    SoundManager::Play(DataManager::global().absorbPipe);
    Traveller traveller;
    if (const auto& looks = GameManager::Instance()->victoryObj) {
        traveller.object = &engine::Copy(*looks);
        engine::Transform& transform = traveller.object->GetTransform();
        transform.SetPosition(place);
        engine::MoveTo(transform, place + Vector3(0, 3), 1).SetEase(engine::Ease::InQuad);
        engine::ScaleTo(transform, {0.3f, 0.3f, 1}, 1).SetEase(engine::Ease::InQuad);
    }
    LookAtCharacterLevelOne(place.XY());
    SoundManager::Play(DataManager::global().levelEnd);
    character.GetObject().SetActive(false);
    co_await engine::Seconds(2);

    character.GetObject().SetActive(true);
    cameras->SetSize(cameras->initOrthographicSize());
    cameras->Move->GetTransform().SetPosition(rigPlace);
    Passes().Remove(OneLevelEnd);
}

engine::Routine EndChapterTwo() {
    co_await engine::Seconds(1);
    Vector2 centre = CameraManager::Instance()->ScreenPoint(Character::Instance()->GetTransform().Position().XY());
    Passes().twoLevelEndParameters = {.tleCenterX = centre.x, .tleCenterY = centre.y, .tleRadius = 1.2f, .speed = 1.5f};
    Passes().Add(TwoLevelEnd);
    SoundManager::Play(DataManager::global().levelEnd);
    co_await engine::Seconds(2);
    Passes().Remove(TwoLevelEnd);
}

/// The view flickers and goes out, like the picture of a broken television.
engine::Routine EndChapterThree() {
    const GlobalConfig& global = DataManager::global();
    CameraManager::Instance()->OneCameraType();
    MainCameraRender& passes = Passes();
    auto fade = [&passes](float from, float to, float seconds) {
        engine::TweenValue(from, to, seconds, [&passes](float now) { passes.tvBrokenParameters.tvFade = now; }).SetOwner(&passes);
    };
    if (!passes.Has(TVBroken)) {
        passes.Add(TVBroken);
        passes.tvBrokenParameters.tvSpeed = 1;
        for (int flicker = 0; flicker < 2; ++flicker) {
            fade(1, 0, 0.1f);
            SoundManager::Play(global.tvBrokenAudio);
            co_await engine::Seconds(0.2f);
        }
        passes.tvBrokenParameters.tvFade = 0.3f;
        co_await engine::Seconds(0.5f);
        SoundManager::Play(global.bossComputerkDie);
        passes.Add(ThreeLevelEnd);
        engine::TweenValue(0, 1, 0.2f, [&passes](float ratio) { passes.threeLevelEndParameters.eleRatio = ratio; }).SetOwner(&passes);
        fade(0.3f, 1, 0.15f);
        SoundManager::Play(global.levelEnd);
    }
    co_await engine::Seconds(2);
    passes.Remove(ThreeLevelEnd);
    passes.Remove(TVBroken);
}

}  // namespace

engine::Routine PlayChapterEnding(int chapter) {
    if (chapter == 1) co_await EndChapterOne();
    else if (chapter == 2) co_await EndChapterTwo();
    else if (chapter == 3) co_await EndChapterThree();
    GameManager::Instance()->DoNextLevel();
}

}  // namespace Vantorel

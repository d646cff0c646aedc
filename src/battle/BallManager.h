// The player's balls: their number, the next volley, the balls in flight, and their way back to the character.
//
// A volley is over when no ball is left to fire and none is in flight. Then the character walks to where the first ball landed and calls
// `ReportBallsGone`, which lets the turn go on.
#pragma once

#include <array>
#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "battle/BaseBall.h"
#include "core/Singleton.h"
#include "engine/scene/Routine.h"

namespace Vantorel {

struct GameData;

class BallManager : public Singleton<BallManager> {
public:
    struct BallComponents {
        SkillType skillType = SkillType::NoneSkill;
        ElementType elementType = ElementType::None;
        bool operator==(const BallComponents&) const = default;
    };

    void Init(const GameData* saved = nullptr);
    void ClearScene();
    void NextLevelInherit();

    // --- The balls of the next volley ---
    int CurrentBallCount() const { return currentBallCount_; }
    const std::vector<BallComponents>& Queue() const { return ballsQueue_; }
    void OnAddBallCount(int count);
    void AddBall(SkillType skill, int count);
    void RefreshBall();
    /// Callback that fills a list with the balls of the next volley, given the number of the player's own balls. `BuffManager` installs it, because
    /// buffs add balls.
    std::function<void(int, std::vector<BallComponents>&)> getFinalBalls;
    /// Returns how many balls with each skill the player has won in this battle, indexed by `SkillType`.
    const auto& CollectSkillCnt() const { return collectSkillCnt_; }

    // --- In flight ---
    const std::vector<BaseBall*>& Balls() const { return balls_; }
    float ShootTime() const { return shootTime_; }  ///< real time at which the volley began, in seconds (`Time::Real`)
    int CatchBallCount() const { return catchBallCount_; }
    void DoCheckAllBalls();
    /// Makes `count` new balls with this skill and element at `position`. `isSmallSplit`: makes the small balls of the split skill instead, which
    /// don't get `skill`. No-op unless the turn is in the state `Shooting`.
    void GenerateBalls(engine::Vector2 position, int count, SkillType skill, ElementType element, bool isSmallSplit);
    BaseBall* CloneBall(BaseBall* origin, engine::Vector2 position, engine::Vector2 direction);
    /// For each ball in flight: plays the skill at the ball's position once (for `SplitSkill`: clones the ball), and gives the ball this skill.
    void BallEvolution(SkillType skill);
    void SetAllBallDirection(engine::Vector2 direction);
    std::shared_ptr<RandomExecutor> GetElementExcutor(ElementType element) const;

    // --- Back to the character ---
    void CollectBall(BaseBall* ball, float flyTime);
    /// Ends the volley early: stops the firing, and calls all balls in flight back to the character.
    void CollectAllBalls();
    void DelayCollectAllBalls(float seconds);
    /// Called by the character at the end of its walk: lets the turn go on, unless new balls have appeared meanwhile.
    void ReportBallsGone();
    bool CanRecycle() const { return canRecycle_; }

    void OnCreated() override;
    void OnFrame() override;
    void OnStep() override { DoCheckAllBalls(); }

private:
    void StartShoot();
    engine::Routine ShootBallByQueue(engine::Vector2 origin, engine::Vector2 direction, std::vector<BallComponents> queue);
    BaseBall& MakeBall(engine::Vector2 position, bool isStar, ElementType element, engine::Vector2 direction);
    /// Adds the skill to the ball. No-op for skills that balls don't carry, such as `DrillSkill`.
    void GiveSkill(BaseBall& ball, SkillType skill);
    void AddBallToList(BaseBall& ball);
    void DestroyBall(BaseBall& ball);
    bool IsBallOut() const { return !balls_.empty() || !collectingBalls_.empty(); }
    void EndVolleyIfOver();
    engine::Routine EndCollection();
    engine::Routine CollectLater(float seconds, int volley);

    int initialBallCount_ = 1, currentBallCount_ = 1;
    std::vector<BallComponents> ballsQueue_;
    std::array<int, static_cast<size_t>(SkillType::End)> collectSkillCnt_{}, initialSkillCnt_{};

    std::vector<BaseBall*> balls_, collectingBalls_;
    engine::RoutineHandle firing_;
    bool isFiring_ = false;
    bool isVolleyOpen_ = false;  ///< true from the start of a volley until all its balls are back or gone
    int volley_ = 0;  ///< number of the running volley; lets a delayed call notice that its own volley is over
    float shootTime_ = 0, recycleButtonShowtime_ = 0;
    int catchBallCount_ = 0;
    bool canRecycle_ = false;

    std::map<ElementType, std::shared_ptr<RandomExecutor>> elementExecutor_;
    std::map<SkillType, std::shared_ptr<PRDRandom>> skillRandom_;
};

}  // namespace Vantorel

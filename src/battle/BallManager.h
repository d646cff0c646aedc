// The player's balls: how many there are, which ones the next volley fires, those in flight, and their way home.
//
// A volley is over when nothing is left to fire and no ball is out. Then the character walks to the first landing and reports the balls gone.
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

    void Init(const GameData* left = nullptr);
    void ClearScene();
    void NextLevelInherit();

    // --- The plan of the next volley ---
    int CurrentBallCount() const { return currentBallCount_; }
    const std::vector<BallComponents>& Queue() const { return ballsQueue_; }
    void OnAddBallCount(int count);
    void AddBall(SkillType skill, int count);
    void RefreshBall();
    /// Writes the queue for so many balls; installed by the buffs, and nobody else fills it.
    std::function<void(int, std::vector<BallComponents>&)> getFinalBalls;
    const std::array<int, 6>& CollectSkillCnt() const { return collectSkillCnt_; }

    // --- In flight ---
    const std::vector<BaseBall*>& Balls() const { return balls_; }
    float ShootTime() const { return shootTime_; }  ///< real time of the volley's start
    int CatchBallCount() const { return catchBallCount_; }
    void DoCheckAllBalls();
    /// Only during a shot.
    void GenerateBalls(engine::Vector2 position, int count, SkillType skill, ElementType element, bool isSmallSplit);
    BaseBall* CloneBall(BaseBall* origin, engine::Vector2 position, engine::Vector2 direction);
    void BallEvolution(SkillType skill);
    void SetAllBallDirection(engine::Vector2 direction);
    std::shared_ptr<RandomExecutor> GetElementExcutor(ElementType element) const;

    // --- On the way home ---
    void CollectBall(BaseBall* ball, float flyTime);
    /// Ends the volley: what was not fired stays.
    void CollectAllBalls();
    void DelayCollectAllBalls(float seconds);
    /// From the character, at the end of its walk. A ball born meanwhile lets the turn wait for it.
    void ReportBallsGone();
    bool CanRecycle() const { return canRecycle_; }

    void OnCreated() override;
    void OnDestroyed() override;
    void OnFrame() override;
    void OnStep() override { DoCheckAllBalls(); }

private:
    void StartShoot();
    engine::Routine ShootBallByQueue(engine::Vector2 origin, engine::Vector2 direction, std::vector<BallComponents> queue);
    BaseBall& MakeBall(engine::Vector2 position, bool isStar, ElementType element, engine::Vector2 direction);
    /// Nothing for those that no ball carries.
    void GiveSkill(BaseBall& ball, SkillType skill);
    void AddBallToList(BaseBall& ball);
    void DestroyBall(BaseBall& ball);
    bool IsBallOut() const { return !balls_.empty() || !collectingBalls_.empty(); }
    void CheckVolleyEnd();
    engine::Routine EndCollection();
    engine::Routine CollectLater(float seconds, int volley);

    int initialBallCount_ = 1, currentBallCount_ = 1;
    std::vector<BallComponents> ballsQueue_;
    std::array<int, 6> collectSkillCnt_{}, initialSkillCnt_{};

    std::vector<BaseBall*> balls_, collectingBalls_;
    engine::RoutineHandle firing_;
    bool isFiring_ = false;
    bool isVolleyOpen_ = false;  ///< begun, and its end not noticed yet
    int volley_ = 0;             ///< its number
    float shootTime_ = 0, recycleButtonShowtime_ = 0;
    int catchBallCount_ = 0;
    bool canRecycle_ = false;

    std::map<ElementType, std::shared_ptr<RandomExecutor>> elementExecutor_;
    std::map<SkillType, std::shared_ptr<PRDRandom>> skillRandom_;
};

}  // namespace Vantorel

// Chapter 1: balls fly through portals in the walls, and each hit on the valve of a pipe lowers the pipe over the field. In round `stageSwitchRound`
// the boss comes: two other valves, at the top of the field.
//
// The portals have a normal arrangement, which can change from round to round. Skills of the boss, and the player's power-up `PropsType::FinalSkill`,
// replace it for a while.
#pragma once

#include <map>

#include "battle/bricks/ValveBrick.h"
#include "battle/levels/BaseLevel.h"
#include "battle/levels/Portals.h"

namespace Vantorel {

struct StatisticableEvent;

class Level1 final : public BaseLevel {
public:
    engine::Ref<ValveBrick> valveBrick1, valveBrick2;
    std::vector<engine::Color> arrowColorList;  ///< colours of the portals' arrows, by `ColorGroup`
    std::vector<engine::Ref<Portal>> portalList;  ///< the chapter's portals, by `PortalPosition`
    std::vector<engine::Ref<engine::Object>> shakeBackGroundList;
    /// The boss uses `skill` each time its two valves have together lost another `hp` hit points within a round.
    SubLevel::SkillByHpPair skillHpThreshold;
    SubLevel::BossSkill skillOnDie = SubLevel::BossSkill::None;  ///< the skill that the boss uses when the first of its two valves dies

    /// Returns whether the ball has just passed a portal, so that no portal may take it again yet. `AddCollision` must be called for each passage.
    bool ContainsCollision(const engine::Object& ball) const;
    void AddCollision(const engine::Object& ball);
    void OnValveDie();
    void ShakeBackGround(float seconds, engine::Vector2 strength);

    bool HasInteractive() const override { return true; }
    bool CanInteractiveUse() const override;
    void InteractiveSwitch() override;
    float GetBossHealth() const override;
    void CheckBossGenerate(int round) override;
    void DoBossAction() override;
    void OnRoundEnd() override;
    LevelRecord Save() const override;
    void Restore(const LevelRecord& record) override;

    void OnFirstFrame() override;

    int LiveValves() const;
    FIELDS_AND(BaseLevel, valveBrick1, valveBrick2, arrowColorList, portalList, shakeBackGroundList, skillHpThreshold, skillOnDie)

private:
    using Arrangement = SubLevel::PipePortalRTGroup;

    PortalLook LookOf(const Arrangement& arrangement, size_t position) const;
    void Show(const Arrangement& arrangement, bool isAnimated);
    void MakeNormal(const Arrangement& arrangement);
    engine::Routine BringDownPipe(float height);
    void RefreshPortals();
    engine::Routine ShowPortalGuide();
    /// Sets the skills that the boss uses after damage and after the death of a valve. No-op if `overrideTrigger` is false.
    void SetAnswers(const SubLevel::PipeBossRT& boss);
    void ReleaseSkill(SubLevel::BossSkill skill);
    void CheckReleaseSkill(const StatisticableEvent& event);
    void ShowForAWhile(const Arrangement& arrangement, bool isBossSkill);
    engine::Routine GenerateBoss();
    engine::Routine ReleaseSkillRoutine(Arrangement arrangement);
    engine::Routine WaitWhileBossLives(float seconds);
    engine::Routine CloseSkillPortal(bool isBossSkill);
    /// True: draws the boss's valves, and the portals that its skill opens, above all else, so that they stand out while the field is dark.
    void SetRaised(bool isRaised, const Arrangement& arrangement);

    std::map<const engine::Object*, double> passed_;  ///< balls that have just passed a portal, and the time until which no portal takes them again
    engine::Tween backgroundShake_;
    bool isSkillShown_ = false, isPlayersShown_ = false, isShrinking_ = false, hasNewNormal_ = false;
    int skillPriority_ = 0;
    double skillEnd_ = 0;  ///< time from which on the portals of the last skill may close
    Arrangement normal_;
    Arrangement lastSkill_;  ///< the portals that the last skill has opened, of the boss or of the player
    int damageSkills_ = 0;  ///< how many skills the boss has used in this round because it was damaged
    engine::RoutineHandle skill_, close_, guide_;
};

}  // namespace Vantorel

// Panels that open over the field by themselves wait until the player has seen everything that happens there.

#include "archive/ArchiveUtil.h"
#include "archive/PanelInfos.h"
#include "battle/MessageControl.h"
#include "battle/UniversalGuide.h"
#include "battle/combat/CameraManager.h"
#include "battle/combat/EffectManager.h"
#include "panels/GUIConst.h"
#include "panels/battle/GamePanel.h"
#include "support/panels/GameUiTest.h"
#include "ui/widgets/GuideMgr.h"

using namespace Vantorel;

namespace {

struct FieldFirst : test::BattleUiTest {
    struct Case {
        const char* name;
        std::function<void()> begin;
    };
    struct Cover {
        const char* name;
        std::function<void()> ask;
        std::function<bool()> isThere;
    };

    static constexpr ExternalSystem USE = ExternalSystem::CharacterSkillUse;
    const std::vector<Case> toBeSeen{
        {"praise", [] { EXPECT_TRUE(PanelPort::Get().OpenUI(GUIConst::GAME_TISHI_PANEL, std::make_shared<GameTishiInfo>(TishiType::Nice, 1.0f))); }},
        {"the view opens", [] { CameraManager::Instance()->OpenView(); }},
        {"the chapter's boss arrives",
         [] {
             BaseLevel::Instance()->stageSwitchRound = 1;
             BaseLevel::Instance()->CheckBossGenerate(1);
         }},
        {"a toy strikes",
         [this] {
             BattleTest::Put(BrickType::SimpleBrick, 10, 4);
             Field().MoveSettlement();
         }},
        {"an elite one falls asleep", [this] { Field().DestroyBrick(&BattleTest::Put(BrickType::EliteBrick, 5, 4)); }},
        {"coins fly",
         [] {
             CoinManager::Instance()->CreateCoinOnPresent(3, 10, {});
             CoinManager::Instance()->CollectCoins();
         }},
        {"weather comes after a portal has moved",
         [this] {
             BattleTest::Put(BrickType::SimpleBrick, 5, 4);
             engine::Transform& portal = BaseLevel::Instance()->GetTransform();
             engine::MoveTo(portal, portal.Position(), 0.2f).OnComplete([hold = LevelManager::Instance()->remainEvent.Take()] {});
             ElementManager::Instance()->ElementWeather(ElementType::Ice);
         }},
        {"a gift flies",
         [] {
             EffectManager::Instance()->SpawnQuestion(engine::Load<engine::Template>("pieces/question"), {});
             EffectManager::Instance()->CollectAllQuestions();
         }},
    };
    const std::vector<Cover> covers{
        {"cards", [this] { Game().OfferBuff(); }, [] { return PanelPort::Get().IsActive(GUIConst::CHOOSE_SKILL_PANEL); }},
        {"the offer to go on", [this] { Game().GameOver(); }, [] { return PanelPort::Get().HasReviveOffer(); }},
        {"an introduction",
         [this] {
             if (!UnlockUtil::IsGuiding(USE)) ArchiveUtil::UnlockSystemData().StartGuide(USE);
             Character::Instance()->QuickFull();
             Step();
             Panels().Get<GamePanel>(GUIConst::GAME_PANEL)->Idle();
         },
         [] { return !Lumora::GuideMgr::ActiveGuideID().empty(); }},
        {"the finger at the first portal",
         [this] {
             ArchiveUtil::SetPortalGuide(false);
             SubLevel::PipePortalRTGroup& portals = Layout().allSpecialRT.at(static_cast<size_t>(Game().CurrentRounds())).pipePortal;
             portals.update = true;
             portals.left1.type = SubLevel::PortalType::In;
             BaseLevel::Instance()->OnRoundEnd();
         },
         [] { return UniversalGuide::Instance()->guide->IsActive(); }},
    };
};

}  // namespace

TEST_F(FieldFirst, NothingThatMattersHappensBehindAPanel) {
    for (const Case& seen : toBeSeen)
        for (const Cover& cover : covers) {
            Game().InitAllInstance();
            Until(StateName::Idle);
            seen.begin();
            EXPECT_FALSE(Game().IsFieldQuiet()) << seen.name;
            cover.ask();
            UntilTrue(
                [&] {
                    if (cover.isThere()) return true;
                    const bool hasCards = PanelPort::Get().IsActive(GUIConst::CHOOSE_SKILL_PANEL);
                    // The player picks the buffs that were won before a tutorial comes.
                    if (hasCards) MessageControl::Instance()->CloseChooseSkillMenu();
                    return false;
                },
                20);
            EXPECT_TRUE(Game().IsFieldQuiet(1)) << cover.name << " while " << seen.name;
            Run(0.5f);
            EXPECT_TRUE(Game().IsFieldQuiet(1)) << seen.name << " behind " << cover.name;
            Lumora::GuideMgr::CloseActiveGuide();
        }
}

TEST_F(FieldFirst, PraiseIsReadBeforeTheNextOneArrives) {
    toBeSeen.front().begin();
    BaseLevel::Instance()->stageSwitchRound = 1;
    StateMachine::Instance()->firstSettlement = true;  // as after a shot
    StateMachine::Instance()->ChangeState(StateName::BossAction);
    UntilTrue([] { return !PanelPort::Get().IsActive(GUIConst::GAME_TISHI_PANEL); });
    EXPECT_FALSE(BaseLevel::Instance()->HasStageSwitched());
    UntilTrue([] { return BaseLevel::Instance()->HasStageSwitched(); });
}

TEST_F(FieldFirst, TheOfferToGoOnDoesNotWaitForAWarning) {
    ASSERT_TRUE(PanelPort::Get().OpenUI(GUIConst::GAME_TISHI_PANEL, std::make_shared<GameTishiInfo>(TishiType::Lot, 100.0f)));
    Game().GameOver();
    UntilTrue([] { return PanelPort::Get().HasReviveOffer(); }, 5);
}

TEST_F(FieldFirst, AfterADefeatTheToysComeBeforeTheFirstCards) {
    StateMachine::Instance()->firstSettlement = true;  // as after a defeat between two shots
    Game().InitAllInstance();
    Game().OfferBuff();
    UntilTrue(covers.front().isThere);
    EXPECT_EQ(State(), StateName::Idle);
}

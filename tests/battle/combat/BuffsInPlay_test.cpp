// What buffs change for the player: the same scene is played without the buff and with each of its levels.

#include "archive/tables/Tables.h"
#include "battle/SkillManager.h"
#include "support/battle/BattleTest.h"

using namespace Vantorel;
using engine::Vector2;

namespace {

class BuffsInPlay : public test::BattleTest {
protected:
    /// Plays `scene` without the buff, and then with each of its levels. `results`: the values that `scene` must return, in this order.
    void Play(int id, const std::vector<float>& results, const std::function<float()>& scene) {
        ASSERT_EQ(static_cast<int>(results.size()), Tb::buffTb().GetBuff(id)->maxLevel + 1) << id;
        for (int level = -1; level + 1 < static_cast<int>(results.size()); ++level) {
            Prepare();
            if (level >= 0) BuffManager::Instance()->AddBuff({id, level, 1});
            EXPECT_NEAR(scene(), results[static_cast<size_t>(level + 1)], 0.001f) << "buff " << id << ", level " << level;
        }
    }
    /// Plays `scene` without the buff, and then with each of its levels. Each time `scene` must return a larger value than before.
    void PlayWider(int id, const std::function<float()>& scene) {
        float before = 0;
        for (int level = -1; level < Tb::buffTb().GetBuff(id)->maxLevel; ++level) {
            Prepare();
            if (level >= 0) BuffManager::Instance()->AddBuff({id, level, 1});
            float now = scene();
            EXPECT_GT(now, before) << "buff " << id << ", level " << level;
            before = now;
        }
    }

    float Damage(BaseBrick& brick, const std::function<void()>& act) {
        float before = brick.Hp();
        act();
        return before - brick.Hp();
    }
    float BallDamage(BaseBrick& brick) {
        return Damage(brick, [&] {
            HitContext hit = Hit(brick);
            DamageCalculator::DoHitDamage(hit);
        });
    }
    void React(BaseBrick& brick, ElementType element, Vector2 direction = {0, 1}) {
        HitContext hit = Hit(brick);
        ElementManager::Instance()->ElementReaction(&brick, element, hit.hitPoint, direction, hit, Run_().GetLevel(element), true);
        UntilTrue([] { return ElementManager::Instance()->remainEvent.n() == 0; }, 5);
        Run(0.5f);
    }
    /// Shoots ten balls, and those that buffs add. Returns how many balls fly: all, or only those with this skill and element.
    float Flying(SkillType skill = SkillType::End, ElementType element = ElementType::None) {
        Shoot(10);
        UntilTrue([&] { return Balls().Balls().size() == Balls().Queue().size(); }, 5);
        auto count = std::ranges::count_if(Balls().Balls(), [&](const BaseBall* ball) {
            return skill == SkillType::End || (ball->mainSkill() == skill && ball->elementType() == element);
        });
        return static_cast<float>(count);
    }
    void PlayBalls(int id, const std::vector<float>& results, SkillType skill, ElementType element) {
        Play(id, results, [=, this] { return Flying(skill, element); });
    }
    /// Shoots a ball that rebounds from a wall. Returns the damage of its first hit on a brick.
    float BankShot() {
        for (int col = 1; col <= 7; ++col) Put(BrickType::SimpleBrick, 2, col, 100);
        Shoot(1, 50);
        UntilTrue([&] { return !Balls().Balls().empty() && Balls().Balls().front()->Shooting.combo > 0; }, 5);
        EXPECT_GT(Balls().Balls().front()->Shooting.hitWall, 0);
        float damage = 0;
        for (const BaseBrick* brick : Field().Bricks()) damage += 100 - brick->Hp();
        return damage;
    }
    void FillField() {
        for (int row = 1; row <= 10; ++row)
            for (int col = 1; col <= 7; ++col) Put(BrickType::SimpleBrick, row, col, 1000);
    }
    /// Fills the field with bricks, calls `act`, and returns how many bricks it has hurt.
    float Reached(const std::function<void(BaseBrick& middle)>& act) {
        FillField();
        act(*Field().GetBrickByCoordinate(6, 4));
        Run(1);
        return static_cast<float>(std::ranges::count_if(Field().Bricks(), [](const BaseBrick* brick) { return brick->Hp() < brick->InitialHp(); }));
    }
    void PlaySkill(SkillType skill, Vector2 place) {
        SkillManager::PlaySkill(skill, ElementType::None, place, nullptr, Run_().GetLevel(skill), true);
    }

    void Prepare() {
        Game().ClearScene();
        Game().ballAllDestoryed = true;
        StateMachine::Instance()->Init();
        Until(StateName::Idle);
        BuffManager::Instance()->Init();
        Run_().critRate = 0;
    }
};

}  // namespace

TEST_F(BuffsInPlay, Normal) {
    Play(101, {2, 2.3f, 2.6f, 3}, [&] {
        Run_().atk = 2;  // a trained character gets the same share
        return BallDamage(Put(BrickType::SimpleBrick, 4, 4, 100));
    });
    Play(102, {10, 13, 15, 18}, [&] { return Flying(); });
    Play(103, {0, 0.08f, 0.14f, 0.2f}, [&] {
        HitContext one = Hit(Put(BrickType::SimpleBrick, 4, 4, 100));
        return BuffManager::Instance()->GetFinalDamage(one).rate;
    });
    Play(104, {1, 1.3f, 1.5f, 1.8f}, [&] { return BankShot(); });
    Play(105, {10, 15}, [&] { return Flying(); });
}

TEST_F(BuffsInPlay, AStarHitsHarderOnlyRightAfterAWall) {
    constexpr int BANK_SHOT = 104, STAR = 526;
    Prepare();
    for (int id : {BANK_SHOT, STAR}) BuffManager::Instance()->AddBuff({id, 0, 1});
    for (int row = 1; row <= 3; ++row)
        for (int col = 1; col <= 7; ++col) Put(BrickType::SimpleBrick, row, col, 100);
    std::vector<float> damages;
    StatisticsManager::Instance()->OnDamage.Add(engine::Callback<HitContext&, float>([&](HitContext& hit, float damage) {
        if (hit.isStar) damages.push_back(damage);
    }));
    Shoot(1, 50);
    UntilTrue([&] { return damages.size() > 1; }, 5);
    ASSERT_GT(damages.size(), 1u);
    EXPECT_FLOAT_EQ(damages[0], 2.6f);
    EXPECT_FLOAT_EQ(damages[1], 2);
}

TEST_F(BuffsInPlay, ModifiersThatChipsAndNodesAddTo) {
    auto hit = [&] { return BallDamage(Put(BrickType::SimpleBrick, 4, 4, 1000)); };
    Prepare();
    float plain = hit();
    Prepare();
    Run_().critRate = 1;
    Run_().critDamage = 0.5f;
    EXPECT_FLOAT_EQ(hit(), plain * 1.5f);
    Prepare();
    Run_().damageOnSkill = 0.25f;
    EXPECT_FLOAT_EQ(hit(), plain) << "only during an evolution";
    Prepare();
    Character::Instance()->Evolution(ElementType::Thunder);
    Run(4);
    Run_().damageOnSkill = 0;
    float evolved = hit();
    Field().Init();
    Run_().damageOnSkill = 0.25f;
    EXPECT_FLOAT_EQ(hit(), evolved * 1.25f);
}

TEST_F(BuffsInPlay, Fire) {
    PlayBalls(201, {0, 2, 3, 4}, SkillType::NoneSkill, ElementType::Fire);
    auto layersAfter = [&](int hits) {
        BaseBrick& brick = Put(BrickType::SimpleBrick, 4, 4, 100);
        for (; hits > 0; --hits) React(brick, ElementType::Fire);
        return static_cast<float>(brick.fireLayer);
    };
    Play(202, {1, 2, 3, 5}, [&] { return layersAfter(1); });
    Play(202, {3, 4, 5, 7}, [&] { return layersAfter(10); });
    Play(203, {0, 5, 5, 5}, [&] {
        BaseBrick& brick = Put(BrickType::SimpleBrick, 4, 4, 100);
        brick.AttachDebuff(DebuffType::Freezing, 1);
        return Damage(brick, [&] { React(brick, ElementType::Fire); });
    });
    Play(204, {0.5f, 1}, [&] {
        BaseBrick& brick = Put(BrickType::SimpleBrick, 4, 4, 100);
        brick.AttachDebuff(DebuffType::Firing, 1);
        return Damage(brick, [] { ElementManager::Instance()->DebuffSettlement(); });
    });
}

TEST_F(BuffsInPlay, Ice) {
    PlayBalls(211, {0, 2, 3, 4}, SkillType::NoneSkill, ElementType::Ice);
    Play(212, {1, 1.3f, 1.5f, 1.8f}, [&] {
        BaseBrick& frozen = Put(BrickType::SimpleBrick, 4, 4, 100);
        EXPECT_FLOAT_EQ(BallDamage(frozen), 1);
        frozen.AttachDebuff(DebuffType::Freezing, 1);
        return BallDamage(frozen);
    });
}

TEST_F(BuffsInPlay, Thunder) {
    PlayBalls(221, {0, 2, 3, 4}, SkillType::NoneSkill, ElementType::Thunder);
    Play(222, {2, 2.6f, 3.2f, 4}, [&] {
        BaseBrick& brick = Put(BrickType::SimpleBrick, 4, 4, 100);
        return Damage(brick, [&] { React(brick, ElementType::Thunder); });
    });
    Play(223, {0, 1, 2, 3}, [&] {
        BaseBrick &brick = Put(BrickType::SimpleBrick, 4, 3, 100), &frozen = Put(BrickType::SimpleBrick, 4, 4, 100);
        frozen.AttachDebuff(DebuffType::Freezing, 1);
        float strikes = 0;
        for (int hit = 0; hit < 5; ++hit) strikes += Damage(frozen, [&] { React(brick, ElementType::Thunder); }) > 0 ? 1.0f : 0.0f;
        return strikes;
    });
    Play(224, {3, 6}, [&] {
        BaseBrick& brick = Put(BrickType::SimpleBrick, 4, 4, 100);
        for (int hit = 0; hit < 8; ++hit) React(brick, ElementType::Thunder);
        return static_cast<float>(brick.thunderCnt);
    });
    PlayWider(224, [&] {
        React(Put(BrickType::SimpleBrick, 4, 4, 100), ElementType::Thunder);  // so that the next strike reuses a pooled effect
        Field().Init();
        return Reached([&](BaseBrick& middle) { React(middle, ElementType::Thunder); });
    });
}

TEST_F(BuffsInPlay, Wind) {
    PlayBalls(231, {0, 2, 3, 4}, SkillType::NoneSkill, ElementType::Wind);
    PlayWider(232, [&] { return Reached([&](BaseBrick&) { React(*Field().GetBrickByCoordinate(10, 4), ElementType::Wind); }); });
    Play(233, {0, 1, 1, 1}, [&] {
        BaseBrick &burning = Put(BrickType::SimpleBrick, 5, 4, 100), &bare = Put(BrickType::SimpleBrick, 3, 4, 100);
        burning.AttachDebuff(DebuffType::Firing, 1);
        React(burning, ElementType::Wind);
        return bare.AttachedDebuff() == DebuffType::Firing ? 1.0f : 0.0f;
    });
}

TEST_F(BuffsInPlay, BombsLasersAndSplits) {
    PlayBalls(241, {0, 1, 2, 3}, SkillType::BombSkill, ElementType::None);
    PlayWider(242, [&] { return Reached([&](BaseBrick& middle) { PlaySkill(SkillType::BombSkill, middle.Center()); }); });
    Play(243, {1, 2, 2, 2}, [&] {
        RandomExecutor ofABall;
        ofABall.Init(Run_().bombRule);
        float bombs = 0;
        for (int hit = 0; hit < 200; ++hit) bombs += ofABall.TryTrigger() ? 1.0f : 0.0f;
        return bombs;
    });
    PlayBalls(251, {0, 1, 2, 3}, SkillType::LaserSkill, ElementType::None);
    PlayWider(252, [&] { return Reached([&](BaseBrick& middle) { PlaySkill(SkillType::LaserSkill, middle.Center()); }); });
    PlayBalls(261, {0, 1, 2, 3}, SkillType::SplitSkill, ElementType::None);
    Play(262, {2, 3, 4, 5}, [&] {
        float before = Flying();
        PlaySkill(SkillType::SplitSkill, {0, 3});
        return static_cast<float>(Balls().Balls().size()) - before;
    });
}

TEST_F(BuffsInPlay, LevelEntry) {
    int balls = Balls().CurrentBallCount();
    Play(301, {0, 3, 5, 8}, [&] {
        Balls().Init();
        return static_cast<float>(Balls().CurrentBallCount() - balls);
    });
    auto hurt = [&] {
        auto& character = *Character::Instance();
        character.SetPlayerHealth(100);
        Put(BrickType::SimpleBrick, 10, 4, 1);
        SettleOnce();
        return static_cast<float>(100 - character.PlayerHealth()) / 20;
    };
    Play(302, {1, 0.8f, 0.7f, 0.6f}, hurt);
    Play(312, {1, 1.25f, 1.5f, 1.75f}, hurt);
    Play(303, {1, 1.2f, 1.3f, 1.4f}, [&] {
        constexpr float TRAINED = 3;  // the more a player has trained, the more the buff adds
        Run_().atk += TRAINED - 1;
        return BallDamage(Put(BrickType::SimpleBrick, 4, 4, 100)) / TRAINED;
    });
    Play(311, {100, 115, 125, 140}, [&] { return Field().GenerateBrick(BrickInfo(BrickType::SimpleBrick, 4, 4, 100), false)->InitialHp(); });
    Play(313, {0, -0.02f, -0.03f, -0.05f}, [&] { return Run_().critRate; });
}

TEST_F(BuffsInPlay, Chips) {
    constexpr int SOLES = 521, MIRROR = 522, SIGHT = 523, KEG = 524, LULLABY = 525, STARS = 526, PRISM = 528, EARLY_BIRD = 529;
    Play(SOLES, {1, 0.96f, 0.92f, 0.88f, 0.84f, 0.8f}, [&] { return Run_().hurtPlayerMul; });
    Play(MIRROR, {1, 1.1f, 1.2f, 1.3f, 1.4f, 1.5f}, [&] { return BankShot(); });
    Play(SIGHT, {2, 3, 4, 5, 6, 7}, [&] { return static_cast<float>(Run_().reflactCnt); });
    Play(LULLABY, {50, 51, 51, 51, 52, 52}, [&] {
        auto& character = *Character::Instance();
        character.SetPlayerHealth(50);
        Shoot(1);
        Until(StateName::Idle);
        return static_cast<float>(character.PlayerHealth());
    });
    Play(STARS, {0, 1, 2, 3, 4, 5}, [&] {
        Flying();
        return static_cast<float>(std::ranges::count_if(Balls().Balls(), &BaseBall::IsStar));
    });
    Play(PRISM, {10, 12, 13, 14, 15, 16}, [&] { return Flying(); });
    Play(EARLY_BIRD, {100, 98, 96, 94, 92, 90}, [&] {
        EXPECT_EQ(Run_().initSkill, Run_().brickHpMul < 1 ? 1 : 0);
        return Field().GenerateBrick(BrickInfo(BrickType::SimpleBrick, 4, 4, 100), false)->InitialHp();
    });

    // With this chip, bricks that break sometimes hurt their neighbours, but at most three times in a round.
    Prepare();
    BuffManager::Instance()->AddBuff({KEG, 4, 1});
    int exploded = 0;
    for (int toy = 0; toy < 40; ++toy) {
        Field().Init();
        BaseBrick &broken = Put(BrickType::SimpleBrick, 4, 4, 1), &neighbour = Put(BrickType::SimpleBrick, 4, 5, 100);
        BallDamage(broken);
        Run(0.5f);
        exploded += neighbour.Hp() < 100;
    }
    EXPECT_GT(exploded, 0);
    EXPECT_LE(exploded, 3);
}

TEST_F(BuffsInPlay, WeathersComeAfterSomeShots) {
    for (auto [id, debuff] : {std::pair(205, DebuffType::Firing), {213, DebuffType::Freezing}}) {
        Prepare();
        BuffManager::Instance()->AddBuff({id, 2, 1});
        for (int col = 1; col <= 7; ++col) Put(BrickType::SimpleBrick, 4, col, 1e6f).canMove = false;
        bool hasCome = false;
        for (int shot = 0; shot < 40 && !hasCome; ++shot) {
            Shoot(1);
            UntilTrue([&] {
                hasCome |= Field().DebuffBrickCnt(debuff) > 0;
                return State() == StateName::Idle;
            });
        }
        EXPECT_TRUE(hasCome) << id;
    }
}

// How much damage a brick takes: the formula, shields and elements. Also the numbers that show the damage.

#include "core/data/ElementTable.h"
#include "engine/media/Sound.h"
#include "support/battle/BattleTest.h"

using namespace Vantorel;

TEST(DamageFormula, FollowsTheTable) {
    struct Case {
        const char* what;
        float hp, value;
        DamageGroup group;
        float total;
        bool isKill;
    };
    for (const Case& c : {Case{"plain", 100, 1, {.playerAtk = 1}, 1, false},
                          {"attack scales the base and the extra", 100, 1, {.atk = 1, .extra = 0.5f, .playerAtk = 2}, 5, false},
                          {"factors add up", 100, 2, {.mul = 0.5f, .playerAtk = 1}, 3, false},
                          {"a certain critical hit", 100, 2, {.crit = 0.5f, .rate = 1.1f, .playerAtk = 1}, 3, false},
                          {"a share of the hit points", 80, 0, {.percent = 0.25f, .playerAtk = 1}, 20, false},
                          {"the kill line takes the rest", 10, 8, {.kill = 3, .playerAtk = 1}, 10, true},
                          {"one short of it does not", 10, 6, {.kill = 3, .playerAtk = 1}, 6, false}}) {
        FinalDamageInfo damage = DamageCalculator::GetFinalDamage(c.hp, c.value, c.group);
        EXPECT_FLOAT_EQ(damage.TotalValue(), c.total) << c.what;
        EXPECT_EQ(damage.isKill, c.isKill) << c.what;
        HitContext hit;
        EXPECT_FLOAT_EQ(DamageCalculator::CalcDamageNumber(damage, hit).Sum(), c.total) << c.what << ": the number says what was dealt";
    }
}

TEST(DamageFormula, AShareOfTheHitPointsLooksLikeItsHit) {
    HitContext burn;
    burn.damageType = DamageType::FireDot;
    auto number = DamageCalculator::CalcDamageNumber(DamageCalculator::GetFinalDamage(100, 1, {.percent = 0.5f, .playerAtk = 1}), burn);
    EXPECT_FLOAT_EQ(number.Sum(), 51);
    EXPECT_EQ(number.ShownKind(), DamageNumberInfo::Fire);
}

namespace {
class Damage : public test::BattleTest {
protected:
    Damage() { Run_().critRate = 0; }
};
}  // namespace

TEST_F(Damage, BurnHitsSeeWhatTheEarlierOnesLeft) {
    BaseBrick& brick = Put(BrickType::SimpleBrick, 4, 4, 100);
    auto hit = Hit(brick, DamageType::FireDot);
    int changes = 0;
    StatisticsManager::Instance()->OnDamage.Add(engine::Callback<HitContext&, float>([&](HitContext&, float damage) {
        ++changes;
        EXPECT_FLOAT_EQ(damage, 120) << "the fourth hit is skipped";
    }));
    brick.SetDamage(40, hit, 4);
    EXPECT_EQ(changes, 1);
    EXPECT_TRUE(brick.isDestroyed);
}

TEST_F(Damage, AShieldWeakensAndBreaksWhereItIsWeak) {
    BrickShieldConfig shield = DataManager::brickTable().treeBoss.shieldOther;  // halves the damage
    auto weak = std::make_shared<BrickShieldConfig>(shield);
    weak->weakCondition.include = DamageType::Bomb;
    weak->weakDamageFix.NormalDamageRate = 2;
    weak->weakBrokenShield = true;
    BaseBrick& brick = Put(BrickType::SimpleBrick, 4, 4, 100);
    brick.SetShield(weak.get(), 5);
    auto ball = Hit(brick), bomb = Hit(brick, DamageType::Bomb);
    brick.SetDamage(10, ball, 1);
    EXPECT_FLOAT_EQ(brick.Hp(), 95);
    brick.SetDamage(10, bomb, 1);
    EXPECT_FLOAT_EQ(brick.Hp(), 75);
    EXPECT_FALSE(brick.HasShield());
}

TEST_F(Damage, MeltKillsOnceAndTheBallDealsNothingMore) {
    Run_().fireOnIce = 1;
    BaseBrick& brick = Put(BrickType::SimpleBrick, 4, 4, 3);
    brick.AttachDebuff(DebuffType::Freezing, 1);
    int kills = 0;
    StatisticsManager::Instance()->OnBrickKill.Add(engine::Callback<HitContext&, bool>([&](HitContext&, bool) { ++kills; }));
    auto hit = Hit(brick);
    ElementManager::Instance()->ElementReaction(&brick, ElementType::Fire, hit.hitPoint, {0, 1}, hit, 1, true);
    DamageCalculator::DoHitDamage(hit);
    EXPECT_EQ(kills, 1);
    EXPECT_TRUE(Field().Bricks().empty());
}

TEST_F(Damage, ABurnOfSixLayersPulsesTwiceWithTheGateClosed) {
    Run_().fireLayer = 9;
    BaseBrick& brick = Put(BrickType::SimpleBrick, 4, 4, 100);
    brick.AttachDebuff(DebuffType::Firing, 6);
    ASSERT_EQ(brick.fireLayer, 6);
    int rounds = brick.ElementRemainRound();
    ElementManager::Instance()->DebuffSettlement();
    EXPECT_FLOAT_EQ(brick.Hp(), 99) << "two hits of 0.5 at once";
    float waited = 0;
    for (; brick.Hp() > 98; waited += 1.0f / 60) {
        EXPECT_GT(ElementManager::Instance()->remainEvent.n(), 0);
        Step();
    }
    EXPECT_NEAR(waited, DataManager::global().fireInterval, 0.05f);
    EXPECT_FLOAT_EQ(brick.Hp(), 97) << "then four";
    Run(1);
    EXPECT_EQ(brick.ElementRemainRound(), rounds - 1);
    EXPECT_EQ(ElementManager::Instance()->remainEvent.n(), 0);
}

TEST_F(Damage, ThunderConductsOnceARoundThroughAFrozenNeighbour) {
    Run_().thunderOnIce = 1;
    Run_().iceThunderSpread = 1;
    BaseBrick &first = Put(BrickType::SimpleBrick, 4, 3, 100), &frozen = Put(BrickType::SimpleBrick, 4, 4, 100);
    frozen.AttachDebuff(DebuffType::Freezing, 2);
    auto hit = Hit(first);
    auto strike = [&] {
        ElementManager::Instance()->OnThunderHit(first, hit, 1);
        UntilTrue([&] { return ElementManager::Instance()->remainEvent.n() == 0; });
        Run(0.6f);
    };
    strike();
    float once = frozen.Hp();
    EXPECT_LT(once, 100);
    strike();
    EXPECT_EQ(frozen.Hp(), once);
    EXPECT_LT(first.Hp(), 100);
}

TEST_F(Damage, AGustCarriesIceFromBrickToBrick) {
    Run_().windOnIce = 1;
    BaseBrick &frozen = Put(BrickType::SimpleBrick, 6, 4, 100), &bare = Put(BrickType::SimpleBrick, 4, 4, 100);
    frozen.AttachDebuff(DebuffType::Freezing, 1);
    HitContext hit;
    hit.brick = &Put(BrickType::SimpleBrick, 8, 4, 100);
    ElementManager::Instance()->ElementReaction(hit.brick.Get(), ElementType::Wind, {0, -0.5f}, {0, 1}, hit, 1, true);
    EXPECT_GT(ElementManager::Instance()->remainEvent.n(), 0);
    UntilTrue([&] { return ElementManager::Instance()->remainEvent.n() == 0; }, 3);
    EXPECT_EQ(bare.AttachedDebuff(), DebuffType::Freezing);
    EXPECT_EQ(frozen.AttachedDebuff(), DebuffType::Freezing);
}

TEST_F(Damage, EachElementIsHeard) {
    ElementManager& elements = *ElementManager::Instance();
    for (ElementType element : {ElementType::Fire, ElementType::Ice, ElementType::Wind, ElementType::Thunder}) {
        BaseBrick& brick = Put(BrickType::SimpleBrick, 4, 4, 100);
        HitContext hit;
        hit.brick = &brick;
        static_cast<void>(engine::Sounds::TakePlayed());
        elements.ElementReaction(&brick, element, brick.Center(), {0, 1}, hit, 1, true);
        elements.DebuffSettlement();  // fire is heard when it does its damage
        auto played = engine::Sounds::TakePlayed();
        EXPECT_TRUE(std::ranges::any_of(played, [](const std::string& sound) { return sound.starts_with("element/"); })) << engine::NameOf(element);
        UntilTrue([&] { return elements.remainEvent.n() == 0; }, 3);
        Field().TakeBrickInPool(brick, false);
    }
}

TEST_F(Damage, ElementsSpreadWithoutABall) {
    ElementManager& elements = *ElementManager::Instance();
    Run_().fireLayer = 9;
    BaseBrick& brick = Put(BrickType::SimpleBrick, 4, 4, 100);
    elements.FireDeffuse(&brick, 2);
    EXPECT_EQ(std::pair(brick.AttachedDebuff(), brick.fireLayer), std::pair(DebuffType::Firing, 2));
    elements.FireDeffuse(&brick, 1);
    EXPECT_EQ(brick.fireLayer, 3);
    elements.IceDeffuse(&brick);
    EXPECT_EQ(brick.AttachedDebuff(), DebuffType::None);
    EXPECT_FLOAT_EQ(brick.Hp(), 100 - 3 * DataManager::elementTable().meltDamage.Value()) << "one melt for each layer";
    elements.IceDeffuse(&brick);
    EXPECT_EQ(brick.AttachedDebuff(), DebuffType::Freezing);
    float before = brick.Hp();
    elements.DelayRandomLighting(nullptr);
    EXPECT_EQ(elements.remainEvent.n(), 1);
    UntilTrue([&] { return brick.Hp() < before; }, 2);
    UntilTrue([&] { return elements.remainEvent.n() == 0; }, 2);
}

TEST_F(Damage, AWeatherStrikesSomeBricksWhileTheTurnWaits) {
    for (ElementType element : {ElementType::Fire, ElementType::Ice, ElementType::Wind, ElementType::Thunder}) {
        Field().Init();
        Run_().iceRound = 1;
        ElementManager::Instance()->ElementWeather(element);
        EXPECT_EQ(ElementManager::Instance()->remainEvent.n(), 0) << "no weather over an empty field";
        for (int col = 1; col <= 7; ++col)
            for (int row = 2; row <= 6; row += 2) Put(BrickType::SimpleBrick, row, col, 1000);
        ElementManager::Instance()->ElementWeather(element);
        auto& pending = ElementManager::Instance()->remainEvent;
        float waited = 0;
        for (; pending.n() > 0 && waited < 5; waited += 1.0f / 60) Step();
        EXPECT_NEAR(waited, 2, 0.1f) << engine::NameOf(element) << ": held until the storm is over";
        Run(0.5f);
        int struck = 0;
        for (BaseBrick* brick : Field().Bricks()) {
            float damage = 1000 - brick->Hp();
            if (damage == 0) continue;
            ++struck;
            if (element == ElementType::Fire) EXPECT_EQ(std::pair(damage, brick->fireLayer), std::pair(1.5f, 3));
            if (element == ElementType::Ice) EXPECT_TRUE(brick->ExtremelyCold()) << "a round more than usual";
        }
        EXPECT_GT(struck, 0) << engine::NameOf(element);
        if (element == ElementType::Fire || element == ElementType::Ice) EXPECT_LT(struck, 21);
    }
}

TEST_F(Damage, NumbersGatherAndShowOneStepLate) {
    BaseBrick& brick = Put(BrickType::SimpleBrick, 4, 4, 100);
    Step(3);
    auto numbers = [] {
        std::vector<std::string> texts;
        for (engine::Object* root : engine::AllRoots())
            for (auto* number : root->GetAllInChildren<engine::TextRenderer>())
                if (number->GetObject().Name() == "Number" && number->text != "") texts.push_back(number->text);
        return texts;
    };
    auto hit = Hit(brick);
    brick.SetDamage(2, hit, 1);
    Step(1, 0.02f);
    brick.SetDamage(3, hit, 1);
    Step(3, 0.02f);
    EXPECT_EQ(numbers(), (std::vector<std::string>{"50"})) << "2 and 3, shown ten times larger";
}

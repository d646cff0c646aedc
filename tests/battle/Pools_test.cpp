#include "battle/PoolManager.h"
#include "support/battle/BattleTest.h"

using namespace Vantorel;

class PoolsTest : public test::BattleTest {};

TEST_F(PoolsTest, APoolThatRanEmptyIsFilledAheadOnQuickFrames) {
    ObjPool& pool = PoolManager::Instance()->GetPool(*engine::Load<engine::Template>("effects/heal"));
    std::vector<engine::Object*> taken;
    int used = PoolManager::Instance()->CurUse();
    for (int i = 0; i < 6; ++i) taken.push_back(&pool.Pop());
    EXPECT_EQ(pool.Size(), 6);
    EXPECT_EQ(PoolManager::Instance()->CurUse(), used + 6);
    Step(3, 0.03f);
    EXPECT_EQ(pool.Size(), 6) << "slow frames have no time for copies";
    Run(1);
    EXPECT_EQ(pool.Size(), 7) << "its plan grew from 0 over 1, 2 and 4";

    pool.Push(*taken[0]);
    pool.Push(*taken[0]);
    EXPECT_EQ(PoolManager::Instance()->CurUse(), used + 5);
    EXPECT_NE(&pool.Pop(), &pool.Pop()) << "pushed twice, there once";
}

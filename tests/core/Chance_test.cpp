#include <gtest/gtest.h>

#include <array>

#include "core/Utils.h"
#include "core/data/TriggerRule.h"
#include "support/engine/EngineTest.h"

using namespace Vantorel;

namespace {

using ChanceTest = test::EngineTest;

TEST_F(ChanceTest, AGrowingChanceMeetsItsRate) {
    EXPECT_NEAR(PRDMap::GetPRDC(0.25f), 0.0847f, 0.0005f);
    PRDRandom random;
    random.Init(0.25f);
    int hits = 0;
    for (int i = 0; i < 100000; ++i) hits += random.PRDRoll();
    EXPECT_NEAR(hits / 100000.0, 0.25, 0.01);
    while (random.PRDRoll()) {}
    float chance = random.Chance();
    random.Init(0.25f);
    EXPECT_EQ(random.Chance(), chance);
}

TEST_F(ChanceTest, ATriggerThatCameTooEarlyIsOwed) {
    RandomExecutor executor;
    executor.Init({.triggerProbability = 1, .limitInterval = true, .minInterval = 2, .maxInterval = 10, .limitUseTime = false});
    std::vector<bool> fired;
    for (int i = 0; i < 7; ++i) fired.push_back(executor.TryTrigger());
    EXPECT_EQ(fired, (std::vector{true, false, false, true, false, false, true}));
}

TEST_F(ChanceTest, OneUseIsOneUse) {
    RandomExecutor executor;
    executor.Init({});
    EXPECT_TRUE(executor.TryTrigger());
    EXPECT_FALSE(executor.CanUse());
    EXPECT_FALSE(executor.TryTrigger());
}

TEST_F(ChanceTest, PicksFollowTheirWeights) {
    std::vector<int> list{0, 1, 2};
    auto share = [&](std::vector<float> weights) {
        std::array<int, 3> whole{}, listed{};
        for (int i = 0; i < 3000; ++i) {
            ++whole[static_cast<size_t>(
                *Utils::RandomSelect(list, [&](int entry) { return static_cast<int>(weights[static_cast<size_t>(entry)]); }))];
            ++listed[static_cast<size_t>(*Utils::RandomSelect(list, weights))];
        }
        for (size_t i = 0; i < 3; ++i) EXPECT_NEAR(whole[i], listed[i], 150);
        return listed;
    };
    EXPECT_EQ(share({0, 5, 0}), (std::array{0, 3000, 0}));
    EXPECT_NEAR(share({0, 0, 0})[2], 1000, 100) << "no weight at all: evenly";
    EXPECT_NEAR(share({1, 1, 2})[2], 1500, 100);
    ExpectLog("Length Error");
    EXPECT_FALSE(Utils::RandomSelect(list, std::vector{1.0f}));
}

TEST_F(ChanceTest, StarsNeverTakeOneElementTwice) {
    ElementRandomPool::InitPool();
    ElementType last = ElementType::None;
    int counts[5] = {};
    for (int i = 0; i < 40; ++i) {
        ElementType element = ElementRandomPool::GetElement();
        EXPECT_NE(element, last);
        last = element;
        ++counts[static_cast<int>(element)];
    }
    for (int i = 1; i < 5; ++i) EXPECT_NEAR(counts[i], 10, 1);
}

}  // namespace

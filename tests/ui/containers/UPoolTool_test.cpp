#include "ui/containers/UPoolTool.h"

#include "support/ui/UiTest.h"

using namespace Lumora;

namespace {

class PoolToolTest : public test::UiTest {};

TEST_F(PoolToolTest, WhatLeavesAndComesBackInOneRefreshWasNeverHidden) {
    UWidget& source = MakeWidget(R"({ "rect": {}, "scale": 2, "components": { "UWidget": {} } })");
    UPoolTool pool;
    pool.Init(2);
    std::string heard;
    pool.onGetFromPool.AddListener([&](int index, UWidget*) { heard += "+" + std::to_string(index); });
    pool.onSetToPool.AddListener([&](int index, UWidget*) { heard += "-" + std::to_string(index); });

    UWidget *stays = pool.GetFromPool(1, source, &Root()), *leaves = pool.GetFromPool(1, source, &Root());
    pool.AddToBuffer(1, *leaves);
    pool.AddToBuffer(1, *stays);
    EXPECT_EQ(pool.GetFromPool(1, source, &Root()), stays);
    pool.SetToPool();
    EXPECT_EQ(heard, "+1+1-1");
    EXPECT_EQ(leaves->GetTransform().LocalScale(), Vector3());
    EXPECT_TRUE(leaves->IgnoreLayout());
    EXPECT_EQ(pool.TryGetFromPool(0), nullptr);
    EXPECT_EQ(pool.GetFromPool(1, source, &Root()), leaves);
    EXPECT_EQ(leaves->GetTransform().LocalScale().x, 1) << "as at first, whatever scale the template has";

    pool.AddToBuffer(1, *leaves);
    Ref<UWidget> dropped = leaves;
    pool.SetPoolMode(EPoolMode::Alpha);
    EXPECT_FALSE(dropped);
    pool.OnDestroy();
}

}  // namespace

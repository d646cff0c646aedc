#include "engine/scene/Assets.h"

#include "engine/render/PicturePage.h"
#include "engine/render/Texture.h"
#include "engine/system/Files.h"
#include "support/engine/EngineTest.h"

using namespace engine;

namespace {

struct Rule : DataAsset {
    int value = 0;
    AssetRef<Rule> next;
    FIELDS(value, next)
};
REGISTER_DATA_ASSET(Rule)

using AssetLifecycle = test::EngineTest;

TEST_F(AssetLifecycle, DataAssetsAreSharedAndKeptWhileSomebodyHoldsThem) {
    SetFileText(FileRoot::Content, "rules/a.json", R"({ "value": 1, "next": "rules/b" })");
    SetFileText(FileRoot::Content, "rules/b.json", R"({ "value": 2 })");
    EXPECT_EQ(LoadFolder<Rule>("rules").size(), 2u);
    AssetRef<Rule> held = Load<Rule>("rules/a");
    EXPECT_EQ(held->next, Load<Rule>("rules/b"));
    auto own = CopyRecord(*held);
    own->value = 5;
    EXPECT_EQ(held->value, 1);
    EXPECT_EQ(DropUnusedAssets(), 0);
    own.reset();
    held = nullptr;
    EXPECT_EQ(DropUnusedAssets(), 2) << "the second was held by the first";

    SetFileText(FileRoot::Content, "rules/b.json", R"({ "next": "rules/a" })");
    ExpectLog("the Rule \"rules/a\" refers to itself");
    ExpectLog("rules/b.json: next: the asset \"rules/a\" is missing or broken");
    ExpectLog("rules/a.json: next: the asset \"rules/b\" is missing or broken");
    EXPECT_EQ(Load<Rule>("rules/a"), nullptr);
}

TEST_F(AssetLifecycle, WithoutARendererATextureReadsOnlyItsSize) {
    const std::string page = PackPage(Image(12, 25));
    SetFileText(FileRoot::Content, "a.page", page.substr(0, 12));
    AssetRef<Texture> texture = Load<Texture>("a");
    ASSERT_TRUE(texture);
    EXPECT_EQ(texture->Size(), (Vector2Int{12, 25}));

    for (const std::string& broken : {page.substr(0, 11), std::string("a text of more than a dozen letters")}) {
        SetFileText(FileRoot::Content, "broken.page", broken);
        ExpectLog("broken");
        EXPECT_EQ(Load<Texture>("broken"), nullptr);
    }
}

TEST_F(AssetLifecycle, TheLastMomentsStillFindTheirAssets) {
    struct Holder : Component {
        AssetRef<Rule> rule;
        int* seen = nullptr;
        void OnDestroyed() override { *seen = rule ? rule->value : -1; }
    };
    SetFileText(FileRoot::Content, "rules/a.json", R"({ "value": 3 })");
    int seen = 0;
    auto& holder = MakeObject("o").Add<Holder>();
    holder.rule = Load<Rule>("rules/a");
    holder.seen = &seen;
    EndEngine();
    EXPECT_EQ(seen, 3);
}

}  // namespace

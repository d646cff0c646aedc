#include "ui/core/UIConfig.h"

#include "engine/system/Screen.h"
#include "support/ui/UiTest.h"
#include "ui/controls/UComponent.h"

namespace Lumora {
namespace {

class UIConfigTest : public test::UiTest {};

TEST_F(UIConfigTest, TheCanvasIsAsTheScreenIsHeld) {
    UIConfig config;
    config.adaptationPlatform = EPlatform::Standalone;
    EXPECT_EQ(config.CanvasScalerResolution(), Vector2(1350, 2400));
    engine::Screen::SetSize({1920, 1080});
    EXPECT_EQ(config.CanvasScalerResolution(), Vector2(2400, 1350));
}

TEST_F(UIConfigTest, SpritesOfTheAtlasFitAPage) {
    UIConfig config;
    config.spriteSizeLimit = 600;
    config.atlasHeight = 256;
    config.Init();
    EXPECT_EQ(config.spriteSizeLimit, 256);
}

TEST_F(UIConfigTest, TheLongestNameOfAnIconOrColourWins) {
    UIConfig config;
    config.iconDataList.resize(2);
    config.iconDataList[0].id = "ab";
    config.iconDataList[1].id = "abc";
    config.textThemeList.emplace_back("night");
    config.textThemeList[0].colorInfo = {{"B", {0, 0, 1, 1}}, {"BG", {0, 1, 1, 1}}};
    config.Init();
    EXPECT_EQ(config.TryGetIconData("abcd")->id, "abc");
    EXPECT_EQ(config.TryGetIconData("abx")->id, "ab");
    EXPECT_FALSE(config.TryGetIconData("xab"));

    const FRichTextTheme& theme = config.GetRichTextTheme("night");
    EXPECT_EQ(theme.TryGetColor("BGf")->id, "BG");
    EXPECT_EQ(theme.TryGetColor("Wf")->colorString, "FFFFFF") << "from the default theme";
    EXPECT_FALSE(theme.TryGetColor("Zf"));
    EXPECT_EQ(&config.GetRichTextTheme("NONE"), &config.defaultTheme);
    EXPECT_EQ(&config.GetRichTextTheme("day"), &config.defaultTheme);
}

TEST_F(UIConfigTest, ATextWithoutAStyleOfItsLanguageTakesTheFirst) {
    FTextStyle style;
    EXPECT_FALSE(style.TryGetData());
    style.dataList = {{.language = "chinese"}, {.language = "english"}};
    EXPECT_EQ(style.TryGetData()->language, "english");
    Config().SetLanguage(ELanguage::French);
    EXPECT_EQ(style.TryGetData()->language, "chinese");
}

TEST_F(UIConfigTest, ANewLanguageTurnsThePagesNamedAfterIt) {
    auto& panel = MakeWidget<UComponent>(R"({ "components": { "UComponent": { "controllerList": [
        { "controllerName": "localization", "pages": ["chinese", "english"] }, { "controllerName": "platform", "pages": ["mobile", "console"] } ] } } })");
    auto page = [&](const char* controller) { return panel.GetController(controller)->CurrentPage().pageNameText.Text(); };
    EXPECT_EQ(page("localization"), "english");
    panel.SetActive(false);
    Config().SetLanguage(ELanguage::Chinese);
    Config().SetAdaptationPlatform(EPlatform::Console);
    EXPECT_EQ(page("localization"), "chinese") << "inactive ones too";
    EXPECT_EQ(page("platform"), "console");
}

TEST_F(UIConfigTest, TheGamesOwnFileIsRead) {
    engine::AssetRef<UIConfig> config = engine::Load<UIConfig>("Lumora/Config/UIConfig");
    ASSERT_TRUE(config);
    UIConfig::SetConfig(config);
    EXPECT_TRUE(config->IsVerticalScreenGame());
    for (const char* id : {"pop", "rise", "fade"}) EXPECT_TRUE(config->TryGetQuickTween(id)) << id;
}

}  // namespace
}  // namespace Lumora

// The first scene: its films, how they are skipped, and that the game logs in once.

#include "app/LoadingManager.h"
#include "archive/SaveUtil.h"
#include "archive/UnlockArchive.h"
#include "core/Language.h"
#include "core/PlatformPort.h"
#include "engine/canvas/Widgets.h"
#include "engine/media/Sound.h"
#include "engine/media/VideoPlayer.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Scene.h"
#include "engine/system/App.h"
#include "engine/system/Files.h"
#include "panels/GUIConst.h"
#include "panels/TabPanel.h"
#include "panels/UIManager.h"
#include "support/archive/GameTest.h"
#include "support/engine/GraphicsTest.h"

using namespace Vantorel;

namespace {

class Intro : public test::GameTest, public PlatformPort {
protected:
    Intro() {
        PlatformPort::Install(this);
        engine::SetFileText(engine::FileRoot::Content, "scenes/MenuScene.json", R"({ "objects": [ { "name": "Menu" } ] })");
    }
    ~Intro() override { PlatformPort::Install(nullptr); }
    void Login() override { ++logins; }

    void Begin() {
        engine::LoadScene("IntroScene");
        for (int frame = 0; frame < 600 && !engine::FindObject("Loading"); ++frame) Step();
        Step(2);
    }
    int logins = 0;
};

}  // namespace

TEST_F(Intro, WhoeverSkipsIsLoggedInOnce) {
    Begin();
    auto* loading = engine::FindObject("Loading")->Get<LoadingManager>();
    engine::Object &whole = loading->fullScreenButton->GetObject(), &skip = loading->skipButton->GetObject();
    loading->fullScreenButton->onClick();
    EXPECT_TRUE(skip.IsActive() && !whole.IsActive());
    Run(3.8f);
    EXPECT_TRUE(!skip.IsActive() && whole.IsActive()) << "it goes when nobody takes it";
    EXPECT_EQ(loading->videoPlayer->source, "Video/story.mp4");

    loading->skipButton->onClick();
    loading->videoPlayer->onEnded();
    Run(1);
    EXPECT_EQ(logins, 1);
    EXPECT_TRUE(engine::FindObject("Menu"));
}

TEST_F(Intro, SpeaksTheDevicesLanguage) {
    auto texts = Language::Texts().Of("en");
    texts["skip"] = "Weiter";
    texts["story_1"] = "Die Spielzeuge";
    Language::Texts().AddLocale("de", texts);
    engine::App::SetLanguages({"de_AT"});
    Begin();
    auto* loading = engine::FindObject("Loading")->Get<LoadingManager>();
    loading->fullScreenButton->onClick();
    EXPECT_EQ(loading->skipText->text, "Weiter");
    EXPECT_FALSE(loading->storyWords->IsActive()) << "the first film has no words";
    Run(3.2f);
    EXPECT_TRUE(loading->storyWords->IsActive());
    EXPECT_EQ(loading->storyWords->GetAllInChildren<engine::CanvasText>().front()->text, "Die Spielzeuge");
}

TEST_F(Intro, NoFilmBeginsOnceOneIsLeaving) {
    Begin();
    engine::Ref<LoadingManager> loading = engine::FindObject("Loading")->Get<LoadingManager>();
    std::string first = loading->videoPlayer->source;
    loading->skipButton->onClick();
    for (int frame = 0; frame < 240 && loading; ++frame, Step()) EXPECT_EQ(loading->videoPlayer->source, first);
}

TEST_F(Intro, WhoeverHasPlayedSeesNoStory) {
    SaveUtil::SetBool(SaveConst::keyEverEnterGame, true);
    SaveUtil::SetBool(SaveConst::keyIsMuted, true);
    Begin();
    EXPECT_TRUE(engine::Sounds::IsMuted()) << "as the player left it";
    Run(2.8f);
    EXPECT_EQ(logins, 0);
    Run(0.5f);
    EXPECT_EQ(logins, 1);
    EXPECT_TRUE(engine::FindObject("Menu"));
}

namespace {

class DrawnIntro : public test::GameTest {
protected:
    DrawnIntro() : GameTest(test::InWindow(Settings(), {270, 480})) { test::KeepDriverLoaded(); }
    ~DrawnIntro() override { EndEngine(); }
    /// Returns the paths of the atlas pages whose images have been loaded from their files.
    std::vector<std::string> PagesRead() const {
        std::vector<std::string> read;
        for (const engine::Texture* page : engine::LoadFolder<engine::Texture>("atlas"))
            if (page->IsRead()) read.push_back(page->Path());
        return read;
    }
};

}  // namespace

TEST_F(DrawnIntro, NeitherTheHomeNorItsTabsWaitForPictures) {
    SaveUtil::OnAgreePrivacy();  // otherwise the panel with the terms would cover the home
    for (ExternalSystem tab : UnlockUtil::AllTabs()) ArchiveUtil::UnlockSystemData().Unlock(tab);
    engine::LoadScene("IntroScene");
    for (int frame = 0; frame < 600 && !engine::FindObject("Loading"); ++frame) Step();
    Run(2);
    auto before = PagesRead();
    engine::FindObject("Loading")->Get<LoadingManager>()->skipButton->onClick();
    Step(2);
    ASSERT_TRUE(UIManager::Instance()->HasUIIns(GUIConst::MAIN_PANEL));
    EXPECT_EQ(PagesRead(), before) << "IntroScene.json names a picture of each page that the home shows";

    const engine::Texture& last = engine::Load<engine::Sprite>("ui/night_board")->GetTexture();
    for (int frame = 0; frame < 3000 && !last.IsRead(); ++frame) Step();
    for (TabType tab : {TabType::Shop, TabType::Skin, TabType::Fuben, TabType::Event}) {
        before = PagesRead();
        UIManager::Instance()->Get<TabPanel>(GUIConst::TAB_PANEL)->SwitchTab(tab);
        Step(2);
        EXPECT_EQ(PagesRead(), before) << "TabPanel::TABS names a picture of each page that tab " << static_cast<int>(tab) << " shows";
    }
}

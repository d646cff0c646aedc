#include "panels/meta/SetupPanel.h"

#include <algorithm>

#include "archive/GameLanguage.h"
#include "archive/SaveUtil.h"
#include "core/HttpConst.h"
#include "core/Language.h"
#include "core/PanelPort.h"
#include "core/ProjectSetting.h"
#include "engine/media/Sound.h"
#include "panels/GUIConst.h"
#include "support/archive/Account.h"
#include "support/panels/GameUiTest.h"
#include "ui/core/UIConfig.h"

using namespace Vantorel;

namespace {

struct Account : test::Account {
    void Logout() override {
        test::Account::Logout();
        PanelPort::Get().Tell(GUIConst::SETUP_PANEL, PanelRequest::Refresh);
    }
};

/// Adds French texts: the English ones with "Le" in front.
void AddFrench() {
    auto texts = Language::Texts().Of("en");
    for (auto& [key, text] : texts) text = "Le " + text;
    Language::Texts().AddLocale("fr", texts);
}

class SetupPanelTest : public test::HomeUiTest {
protected:
    void TapMain(const std::string& path) { Tap("SetupPanel/Themain/CommonTanKuangBg/" + path); }
    Account account;
};

TEST_F(SetupPanelTest, SwitchesShowAndChangeWhatIsStored) {
    SaveUtil::SetBool(SaveConst::keyIsMuted, true);
    SaveUtil::SetBool(SaveConst::keyHighQuality, false);
    auto& panel = Open<SetupPanel>(GUIConst::SETUP_PANEL);
    EXPECT_FALSE(panel.musicButton->IsSelected());
    EXPECT_FALSE(panel.qualityButton->IsSelected());
    TapMain("SwitchMusic");
    TapMain("SwitchQuality");
    EXPECT_TRUE(panel.musicButton->IsSelected());
    EXPECT_FALSE(SaveUtil::GetBool(SaveConst::keyIsMuted));
    EXPECT_FALSE(engine::Sounds::IsMuted());
    EXPECT_TRUE(SaveUtil::GetBool(SaveConst::keyHighQuality));
    EXPECT_EQ(ProjectSetting::Get().effectQuality, EffectQuality::High);
    TapMain("SwitchMusic");
    TapMain("SwitchQuality");
    EXPECT_TRUE(engine::Sounds::IsMuted());
    EXPECT_EQ(ProjectSetting::Get().effectQuality, EffectQuality::Middle);
}

TEST_F(SetupPanelTest, NobodyIsLoggedOutUnasked) {
    Open<SetupPanel>(GUIConst::SETUP_PANEL);
    for (const char* called : {"Mira", "4711"}) {
        TapMain("LoginGrid/LoginAndOut");
        Run(0.5f);
        EXPECT_NE(Widget<Lumora::UText>("SetupPanel/Smallbounced/__text").Text().find(called), std::string::npos);
        Tap("SetupPanel/Smallbounced/NoBtn");
        EXPECT_TRUE(account.isIn);
        HttpConst::ip = "127.0.0.1";
    }
    HttpConst::ip.clear();

    TapMain("LoginGrid/LoginAndOut");
    Run(0.5f);
    Tap("SetupPanel/Smallbounced/YesBtn");
    EXPECT_FALSE(account.isIn);
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::SETUP_PANEL));

    Open<SetupPanel>(GUIConst::SETUP_PANEL);
    TapMain("LoginGrid/LoginAndOut");
    EXPECT_TRUE(account.isIn);
}

TEST_F(SetupPanelTest, ANewLanguageReachesWhatIsOpen) {
    AddFrench();
    auto& panel = Open<SetupPanel>(GUIConst::SETUP_PANEL);
    for (int opened = 0; opened < 2; ++opened) {
        TapMain("SettingButton");
        Run(0.5f);
        auto entries = panel.languagePanel->GetObject().FindChild("LanguageRect/View/Content")->GetAllInChildren<Lumora::UButton>();
        ASSERT_EQ(entries.size(), Language::Texts().Locales().size() + 1);  // the hidden row that is copied, and one for each language
        Tap(**std::ranges::find_if(entries, [](const auto* entry) { return entry->Title()->Text() == "Français"; }));
    }
    EXPECT_EQ(Widget<Lumora::UText>("SetupPanel/Themain/Ribbon/Title").Text(), "Le Settings");
    EXPECT_EQ(panel.languageButton->Title()->Text(), "Français");
    EXPECT_EQ(Widget<Lumora::UButton>("MainPanel/MissionBtn").Title()->Text(), "Le Map");

    // When the game starts again, it speaks English at first, and then the language that was chosen.
    ASSERT_TRUE(GameLanguage::Speak("en"));
    GameLanguage::Begin();
    EXPECT_EQ(Language::Texts().Selected(), "fr");
    EXPECT_EQ(Lumora::UIConfig::Instance().currentLanguage, Lumora::ELanguage::French);
}

TEST_F(SetupPanelTest, ANewLanguageReachesEveryTab) {
    Panels().CloseUI(GUIConst::MAIN_PANEL);
    for (const std::string& tab : GUIConst::tabPanels()) {
        Open<BasePanel>(tab);
        test::ExpectWordsFollowTheLanguage();
        Panels().ClearHigherPanel(tab);
        Panels().CloseUI(tab);
        Step();
    }
}

}  // namespace

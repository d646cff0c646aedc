#include "ui/game/meta/SetupPanel.h"

#include <algorithm>
#include <cctype>
#include <map>
#include <nlohmann/json.hpp>

#include "archive/SaveUtil.h"
#include "core/Constants.h"
#include "core/PanelPort.h"
#include "engine/base/Json.h"
#include "engine/media/Sound.h"
#include "engine/system/Files.h"
#include "support/game/Account.h"
#include "support/ui/GameUiTest.h"
#include "ui/framework/core/UIConfig.h"
#include "ui/game/GUIConst.h"
#include "ui/game/GameLanguage.h"

using namespace Vantorel;

namespace {

struct Account : test::Account {
    void Logout() override {
        test::Account::Logout();
        PanelPort::Get().Tell(GUIConst::SETUP_PANEL, PanelRequest::Refresh);
    }
};

/// The same texts with a mark.
void AddFrench() {
    engine::OrderedMap<std::string, std::string> texts;
    engine::ReadJson(engine::ParseJson(*engine::ReadFile(engine::FileRoot::Content, "texts/en.json"), "en", engine::Comments::Allowed), texts,
                     engine::ReadRules::STRICT, "en");
    for (auto& [key, text] : texts) text = "Le " + text;
    Language::Texts().AddLocale("fr", texts);
}

class SetupPanelTest : public test::HomeUiTest {
protected:
    static void Speak(const char* locale, Lumora::ELanguage language) {
        ASSERT_TRUE(Language::Texts().Select(locale));
        Lumora::UIConfig::Instance().SetLanguage(language);
    }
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
    TapMain("LoginGrid/LoginAndOut");
    Run(0.5f);
    EXPECT_NE(Widget<Lumora::UText>("SetupPanel/Smallbounced/__text").Text().find("4711"), std::string::npos);
    Tap("SetupPanel/Smallbounced/NoBtn");
    EXPECT_TRUE(account.isIn);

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
        ASSERT_EQ(entries.size(), 3);  // what is copied, and two languages
        Tap(*entries.back());
    }
    EXPECT_EQ(Widget<Lumora::UText>("SetupPanel/Themain/Ribbon/Title").Text(), "Le Settings");
    EXPECT_EQ(panel.languageButton->Title()->Text(), "Français");
    EXPECT_EQ(Widget<Lumora::UButton>("MainPanel/MissionBtn").Title()->Text(), "Le Map");

    // A new start begins in English, and finds what was chosen.
    ASSERT_TRUE(Language::Texts().Select("en"));
    Lumora::UIConfig::Instance().SetLanguage(Lumora::ELanguage::English);
    GameLanguage::ApplySaved();
    EXPECT_EQ(Language::Texts().Selected(), "fr");
    EXPECT_EQ(Lumora::UIConfig::Instance().currentLanguage, Lumora::ELanguage::French);
}

TEST_F(SetupPanelTest, ANewLanguageReachesEveryTab) {
    AddFrench();
    Panels().CloseUI(GUIConst::MAIN_PANEL);
    for (const std::string& tab : GUIConst::tabPanels()) {
        Speak("en", Lumora::ELanguage::English);
        BasePanel& panel = Open<BasePanel>(tab);
        std::map<Lumora::UText*, std::string> before;
        for (Lumora::UText* text : panel.GetObject().GetAllInChildren<Lumora::UText>())
            if (text->IsVisible()) before[text] = text->Text();
        Speak("fr", Lumora::ELanguage::French);
        for (const auto& [text, english] : before) {
            bool hasWords = std::ranges::search_n(english, 3, true, {}, [](char letter) { return std::islower(static_cast<unsigned char>(letter)) != 0; }).begin() != english.end();
            EXPECT_FALSE(hasWords && english != "Vantorel" && text->Text() == english) << text->GetObject().Path() << ": " << english;
        }
        Panels().ClearHigherPanel(tab);
        Panels().CloseUI(tab);
        Step();
    }
}

}  // namespace

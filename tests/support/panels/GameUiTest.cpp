#include "support/panels/GameUiTest.h"

#include <map>
#include <regex>

#include "archive/GameLanguage.h"
#include "archive/SaveUtil.h"
#include "core/Language.h"
#include "engine/canvas/Canvas.h"
#include "engine/scene/Assets.h"
#include "panels/FlyHint.h"
#include "ui/drawables/UText.h"

namespace test {

void MakeInterface() { engine::Copy(*engine::Load<engine::Template>("core/interface")); }

std::string NewestToast() {
    auto toasts = Lumora::UWidget::RootCanvas()->GetObject().GetAllInChildren<Vantorel::FlyHint>();
    return toasts.empty() ? "" : toasts.back()->GetObject().GetInChildren<Lumora::UText>()->Text();
}

void ExpectWordsFollowTheLanguage() {
    using Vantorel::Language, Vantorel::GameLanguage;
    auto french = Language::Texts().Of("en");
    for (auto& [key, text] : french) text = "Le " + text;
    Language::Texts().AddLocale("fr", french);

    static const std::regex WORD("[a-z]{3}"), NAME("Vantorel");
    std::map<Lumora::UText*, std::string> before;
    for (Lumora::UText* text : Lumora::UWidget::RootCanvas()->GetObject().GetAllInChildren<Lumora::UText>())
        if (text->IsVisible() && std::regex_search(text->Text(), WORD) && !std::regex_match(text->Text(), NAME)) before[text] = text->Text();
    EXPECT_FALSE(before.empty());
    EXPECT_TRUE(GameLanguage::Speak("fr"));
    for (const auto& [text, english] : before) EXPECT_NE(text->Text(), english) << text->GetObject().Path();
    EXPECT_TRUE(GameLanguage::Speak("en"));
    for (const auto& [text, english] : before) EXPECT_EQ(text->Text(), english) << text->GetObject().Path();
}

HomeUiTest::HomeUiTest() {
    engine::MakeObject("SceneController").Add<Vantorel::SceneController>().agree = true;
    engine::Copy(*engine::Load<engine::Template>("core/guides"));
    engine::LoadScene("MenuScene");
    Step(3);
}

BattleUiTest::BattleUiTest() {
    Vantorel::SaveUtil::OnAgreePrivacy();  // otherwise the terms would cover the battle
    MakeInterface();
    Step();
}

}  // namespace test

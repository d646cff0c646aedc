// Every panel on screens of several shapes, in each language, and with texts that are two fifths longer: all words fit, nothing hides behind a
// notch, and every button is large enough for a thumb and takes the touch at its middle.

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <nlohmann/json.hpp>
#include <set>

#include "archive/PanelInfos.h"
#include "core/Constants.h"
#include "engine/base/Json.h"
#include "engine/canvas/EventSystem.h"
#include "engine/system/Files.h"
#include "engine/system/Screen.h"
#include "support/ui/GameUiTest.h"
#include "ui/framework/controls/UButton.h"
#include "ui/framework/core/ScreenMgr.h"
#include "ui/framework/drawables/UText.h"
#include "ui/framework/widgets/UScrollRect.h"
#include "ui/game/GUIConst.h"
#include "ui/game/meta/PlayPanel.h"

using namespace Vantorel;
using engine::Rect;
using engine::Vector2;

namespace {

constexpr const char* LONG = "long";

/// English, with more of the same behind each text.
void AddLongTexts() {
    engine::OrderedMap<std::string, std::string> texts;
    engine::ReadJson(engine::ParseJson(*engine::ReadFile(engine::FileRoot::Content, "texts/en.json"), "en", engine::Comments::Allowed), texts,
                     engine::ReadRules::STRICT, "en");
    for (auto& [key, text] : texts) {
        std::string more = text.substr(0, static_cast<size_t>(std::ceil(static_cast<double>(text.size()) * 0.4)));
        if (more.find_first_of("{<#") == std::string::npos) text += more;
    }
    Language::Texts().AddLocale(LONG, texts);
}

template <class Test>
class Fitting : public Test {
protected:
    struct Shape {
        engine::Vector2Int size;
        int notch;
    };
    static constexpr Shape SHAPES[] = {{{1080, 1920}, 0}, {{1080, 2340}, 90}, {{1440, 1920}, 0}};

    Fitting() { AddLongTexts(); }
    ~Fitting() override { engine::Screen::SetSafeArea(std::nullopt); }

    /// Panels that open with a record of their own; the others need none.
    using Infos = std::map<std::string_view, std::function<std::shared_ptr<BaseInfo>()>>;

    void Check(std::string_view id, const Infos& infos) {
        auto info = infos.find(id);
        for (const Shape& shape : SHAPES) {
            engine::Screen::SetSize(shape.size);
            engine::Screen::SetSafeArea(Rect{0, 0, static_cast<float>(shape.size.x), static_cast<float>(shape.size.y - shape.notch)});
            this->Step(2);
            for (const std::string& language : std::vector(Language::Texts().Locales())) {
                ASSERT_TRUE(Language::Texts().Select(language));
                SCOPED_TRACE(std::string(id) + " in " + language + " on " + std::to_string(shape.size.x) + " x " + std::to_string(shape.size.y));
                BasePanel* panel = this->Panels().OpenUI(id);
                ASSERT_TRUE(panel);
                panel->Init(info == infos.end() ? nullptr : info->second());
                if (std::ranges::count(GUIConst::skinTabPanels(), id)) panel->root->SetUseSafeArea(true);  // as what holds it does
                this->Run(3);
                CheckTexts(*panel);
                CheckButtons(*panel);
                this->Panels().ClearHigherPanel(id);
                this->Panels().CloseUI(id);
                this->Step();
            }
        }
    }

private:
    /// What scrolls may lie anywhere.
    static bool Scrolls(const Lumora::UWidget& widget) { return widget.GetObject().template GetInParents<Lumora::UScrollRect>() != nullptr; }
    static void ExpectOnScreen(const Lumora::UWidget& widget, const Rect& area) {
        constexpr float ROUNDING = 1;
        Rect safe = engine::Screen::SafeArea();
        for (Vector2 corner : {Vector2(area.x, area.y), Vector2(area.Right(), area.Top())}) {
            Vector2 pixel = Lumora::UWidget::UICamera()->WorldToScreen(widget.GetTransform().ToWorld(corner)).XY();
            EXPECT_TRUE(pixel.x > safe.x - ROUNDING && pixel.x < safe.Right() + ROUNDING && pixel.y > safe.y - ROUNDING && pixel.y < safe.Top() + ROUNDING)
                << widget.GetObject().Path() << " reaches " << pixel.x << ", " << pixel.y;
        }
    }

    void CheckTexts(const BasePanel& panel) {
        constexpr float TOLERANCE = 6;  // of letters that lean out of their box
        for (Lumora::UText* text : panel.GetObject().template GetAllInChildren<Lumora::UText>()) {
            if (!text->IsVisible() || text->Text().empty()) continue;
            if (text->Letters().empty() && Scrolls(*text)) continue;  // out of sight
            ASSERT_FALSE(text->Letters().empty()) << text->GetObject().Path();
            const Rect& place = text->GetRectTransform()->GetRect();
            const auto& letters = text->Letters();
            Rect ink = letters[0].ink;
            for (const auto& letter : letters) {
                Vector2 low{std::min(ink.x, letter.ink.x), std::min(ink.y, letter.ink.y)};
                Vector2 high{std::max(ink.Right(), letter.ink.Right()), std::max(ink.Top(), letter.ink.Top())};
                ink = {low.x, low.y, high.x - low.x, high.y - low.y};
            }
            EXPECT_TRUE(ink.x > place.x - TOLERANCE && ink.Right() < place.Right() + TOLERANCE && ink.y > place.y - TOLERANCE && ink.Top() < place.Top() + TOLERANCE)
                << text->GetObject().Path() << ": \"" << text->Text() << "\" needs " << ink.width << " x " << ink.height << " of " << place.width << " x "
                << place.height;
            if (!Scrolls(*text)) ExpectOnScreen(*text, ink);
        }
    }

    void CheckButtons(const BasePanel& panel) {
        constexpr float THUMB = 96;
        for (Lumora::UButton* button : panel.GetObject().template GetAllInChildren<Lumora::UButton>()) {
            if (!button->IsVisible() || Scrolls(*button)) continue;
            const Rect& area = button->GetRectTransform()->GetRect();
            ExpectOnScreen(*button, {area.x + (area.width - THUMB) / 2, area.y + (area.height - THUMB) / 2, THUMB, THUMB});
            EXPECT_GE(std::min(area.width, area.height), THUMB) << button->GetObject().Path();
            engine::PointerEvent pointer;
            pointer.position = test::PlaceOnScreen(*button);
            std::vector<engine::RaycastHit> hits = engine::EventSystem::Get().RaycastAll(pointer);
            const engine::Object* taker = hits.empty() ? nullptr : hits.front().object.Get();
            EXPECT_TRUE(taker && taker->IsChildOf(button->GetObject())) << (taker ? taker->Path() : "nothing") << " takes the touches of " << button->GetObject().Path();
        }
    }
};

std::shared_ptr<BaseInfo> Question() {
    auto question = std::make_shared<CheckBoxInfo>();
    question->content = Language::GetTextByKey("SAVE_ERROR");
    question->confirmText = Language::GetTextByKey("100065");
    question->cancelText = Language::GetTextByKey("100084");
    return question;
}
std::shared_ptr<BaseInfo> Rewards() {
    auto got = std::make_shared<RewardInfo>();
    got->rewards.resize(1);
    for (ItemType type : {ItemType::Coin, ItemType::Diamond, ItemType::Vitality, ItemType::RareEgg}) got->rewards[0].Add(type, 12400);
    return got;
}
std::shared_ptr<BaseInfo> Calendar() { return std::make_shared<SigninInfo>(SigninMode::ActivitySignin); }
std::shared_ptr<BaseInfo> Level() { return std::make_shared<PlayInfo>(LevelType::MainLine, 2, SceneController::GetLevels(LevelType::MainLine)[2]); }

/// These show a battle. Toasts are no panels.
const std::set<std::string_view> ELSEWHERE = {GUIConst::GAME_PANEL, GUIConst::GAME_TISHI_PANEL, GUIConst::ACCOUNT_PANEL, GUIConst::CHOOSE_SKILL_PANEL,
                                              GUIConst::COMBO_COMPONENT, GUIConst::FLY_HINT};

using PanelsOfTheHome = Fitting<test::HomeUiTest>;

TEST_F(PanelsOfTheHome, Fit) {
    const Infos infos = {{GUIConst::PLAY_PANEL, Level}, {GUIConst::CHECK_BOX, Question}, {GUIConst::REWARD_PANEL, Rewards}, {GUIConst::SIGNIN_PANEL, Calendar}};
    Panels().CloseUI(GUIConst::MAIN_PANEL);
    Panels().CloseUI(GUIConst::TAB_PANEL);
    for (const auto& [id, row] : GUIConst::UI_TABLE())
        if (GUIConst::HasPanel(id) && !ELSEWHERE.contains(id)) Check(id, infos);
}

using PanelsOfTheBattle = Fitting<test::BattleUiTest>;

TEST_F(PanelsOfTheBattle, Fit) {
    const Infos infos = {{GUIConst::GAME_TISHI_PANEL, [] { return std::make_shared<GameTishiInfo>(TishiType::Boss, 10.0f); }},
                         {GUIConst::ACCOUNT_PANEL, [] { return std::make_shared<GameAccountInfo>(GameAccountMode::Victory); }}};
    for (std::string_view id : ELSEWHERE)
        if (GUIConst::HasPanel(id) && id != GUIConst::FLY_HINT) Check(id, infos);
    for (GameAccountMode mode : {GameAccountMode::Fail, GameAccountMode::Revive})
        Check(GUIConst::ACCOUNT_PANEL, {{GUIConst::ACCOUNT_PANEL, [mode] { return std::make_shared<GameAccountInfo>(mode); }}});
}

}  // namespace

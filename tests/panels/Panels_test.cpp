// Opens every panel on screens of several shapes, in each language and in a made-up one whose texts are two fifths longer. All words have to fit,
// none may lie over others, nothing may hide behind a notch, and every button has to be large enough for a thumb and take the touch at its middle.
// The made-up language has the letters "l", "o" and "O" only: any other letter betrays an English word that does not come from the texts. Open panels
// also have to follow a change of the language.

#include <fmt/core.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <nlohmann/json.hpp>
#include <regex>
#include <set>

#include "archive/GameLanguage.h"
#include "archive/PanelInfos.h"
#include "archive/SceneController.h"
#include "archive/tables/Tables.h"
#include "battle/GameManager.h"
#include "core/Language.h"
#include "engine/base/Json.h"
#include "engine/base/Random.h"
#include "engine/canvas/EventSystem.h"
#include "engine/scene/Time.h"
#include "engine/system/Files.h"
#include "engine/system/Screen.h"
#include "panels/FlyHint.h"
#include "panels/GUIConst.h"
#include "panels/GuideManager.h"
#include "panels/meta/ChipEquipPanel.h"
#include "panels/meta/CircuitPopoutPanel.h"
#include "panels/meta/PlayPanel.h"
#include "panels/meta/PrivacyShopPanel.h"
#include "panels/meta/PurchaseTanKuang.h"
#include "panels/meta/RankPanel.h"
#include "panels/meta/TalentPanel.h"
#include "support/archive/Features.h"
#include "support/panels/GameUiTest.h"
#include "ui/containers/ItemContainer.h"
#include "ui/controls/UButton.h"
#include "ui/controls/UPagination.h"
#include "ui/core/ScreenMgr.h"
#include "ui/drawables/UText.h"
#include "ui/widgets/UScrollRect.h"

using namespace Vantorel;
using engine::Rect;
using engine::Vector2;

namespace {

constexpr const char* LONG = "long";

/// Translates a text to the made-up language: each letter becomes an "l", "o" or "O" of about its width. Gaps and markup stay.
std::string Translated(const std::string& text) {
    static const std::regex WORDS(R"((\{[^}]*\}|<[^>]*>)|([fijlrt])|([a-z])|([A-Z]))");
    std::string result;
    auto end = text.cbegin();
    for (std::sregex_iterator part(text.begin(), text.end(), WORDS), last; part != last; ++part) {
        result += part->prefix().str() + ((*part)[1].matched ? part->str() : (*part)[2].matched ? "l" : (*part)[3].matched ? "o" : "O");
        end = part->suffix().first;
    }
    return result.append(end, text.cend());
}

/// Adds the made-up language. Its texts are the English ones, each made longer by a part of itself.
void AddLongTexts() {
    engine::OrderedMap<std::string, std::string> texts;
    engine::ReadJson(engine::ParseJson(*engine::ReadFile(engine::FileRoot::Content, "texts/en.json"), "en", engine::Comments::Allowed), texts,
                     engine::ReadRules::STRICT, "en");
    for (auto& [key, text] : texts) {
        std::string more = text.substr(0, static_cast<size_t>(std::ceil(static_cast<double>(text.size()) * 0.4)));
        if (more.find_first_of("{<#") == std::string::npos) text += more;
        text = Translated(text);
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

    /// What panels open with, one `BaseInfo` for each look. Panels that are not listed need none.
    using Info = std::function<std::shared_ptr<BaseInfo>()>;
    using Infos = std::multimap<std::string_view, Info>;

    void Check(std::string_view id, const Infos& infos) {
        for (const Info& info : LooksOf(id, infos)) CheckFit(id, info);
    }

    /// Opens something, changes the language, and expects the same words, letters and sizes as if it had been opened after the change.
    template <class Open, class Close>
    void CheckChangeOfLanguage(const Open& open, const Close& close) {
        constexpr const char *FIRST = "de", *LATER[] = {"zh-Hans", "ja"};  // first wide words, then two languages that share characters
        auto begin = [&](const char* language) {
            EXPECT_TRUE(GameLanguage::Speak(language));
            // Goes on to the middle of a second, so that no countdown changes while the widgets are compared.
            this->Step(1, static_cast<float>(std::ceil(engine::Time::Real()) + 0.5 - engine::Time::Real()));
            this->SetTime(this->START);  // for the same countdowns and offers each time
            engine::GameRandom().Seed(1);
            engine::LooksRandom().Seed(1);
            open();
            this->Run(1);
        };
        begin(FIRST);
        std::vector<std::vector<std::string>> changed;
        for (const char* language : LATER) {
            EXPECT_TRUE(GameLanguage::Speak(language));
            this->Step(2);
            changed.push_back(Seen());
        }
        close();
        for (size_t i = 0; i < changed.size(); ++i) {
            SCOPED_TRACE(std::string("in ") + LATER[i]);
            begin(LATER[i]);
            this->Step(2 * static_cast<int>(i + 1));
            std::vector<std::string> fresh = Seen();
            close();
            EXPECT_EQ(changed[i].size(), fresh.size());
            for (size_t k = 0; k < std::min(fresh.size(), changed[i].size()); ++k) EXPECT_EQ(changed[i][k], fresh[k]);
        }
    }

    static std::vector<Info> LooksOf(std::string_view id, const Infos& infos) {
        if (!infos.contains(id)) return {[] { return nullptr; }};
        std::vector<Info> looks;
        for (auto [look, last] = infos.equal_range(id); look != last; ++look) looks.push_back(look->second);
        return looks;
    }
    void OpenWith(std::string_view id, const Info& info) {
        BasePanel* panel = this->Panels().OpenUI(id);
        ASSERT_TRUE(panel) << id;
        panel->Init(info());
    }
    void Close(std::string_view id) {
        this->Panels().ClearHigherPanel(id);
        this->Panels().CloseUI(id);
        this->Step();
    }
    /// Returns whether a widget belongs to a `UPagination`. Its dots may be small, and its arrows grey, because the player can swipe instead.
    static bool TurnsPages(const Lumora::UWidget& widget) { return widget.GetObject().template GetInParents<Lumora::UPagination>(); }

private:
    /// Returns a line for each widget that shows, with its size. For a text also its words, and how wide its letters are.
    static std::vector<std::string> Seen() {
        std::vector<std::string> seen;
        for (Lumora::UWidget* widget : Lumora::UWidget::RootCanvas()->GetObject().GetAllInChildren<Lumora::UWidget>()) {
            if (!widget->IsVisible() || widget->GetTransform().Scale().x == 0) continue;  // lists keep their unused rows with the scale 0
            std::string& line =
                seen.emplace_back(fmt::format("{}: {:.0f} x {:.0f}", widget->GetObject().Path(), widget->RectSize().x, widget->RectSize().y));
            auto* text = dynamic_cast<Lumora::UText*>(widget);
            if (!text) continue;
            float ink = 0;
            for (const auto& letter : text->Letters()) ink += letter.ink.width;
            line += fmt::format(" \"{}\" {:.0f}", text->Text(), ink);
        }
        return seen;
    }

    void CheckFit(std::string_view id, const Info& info) {
        for (const Shape& shape : SHAPES) {
            engine::Screen::SetSize(shape.size);
            engine::Screen::SetSafeArea(Rect{0, 0, static_cast<float>(shape.size.x), static_cast<float>(shape.size.y - shape.notch)});
            this->Step(2);
            for (const std::string& language : std::vector(Language::Texts().Locales())) {
                ASSERT_TRUE(Language::Texts().Select(language));
                SCOPED_TRACE(std::string(id) + " in " + language + " on " + std::to_string(shape.size.x) + " x " + std::to_string(shape.size.y));
                OpenWith(id, info);
                BasePanel* panel = this->Panels().TryGetUIIns(id);
                ASSERT_TRUE(panel);
                if (std::ranges::count(GUIConst::skinTabPanels(), id)) panel->root->SetUseSafeArea(true);  // as the panel that holds this one does
                this->Run(3);
                CheckTexts(*panel);
                CheckButtons(*panel);
                Close(id);
            }
        }
    }

    /// Returns whether a widget is a part of something that scrolls. Such a widget may lie anywhere, also outside of the screen.
    static bool Scrolls(const Lumora::UWidget& widget) {
        const engine::Object& object = widget.GetObject();
        return object.template GetInParents<Lumora::UScrollRect>() || object.template GetInParents<Lumora::ItemContainer>();
    }
    /// Returns where a part of a widget is on the screen, in pixels.
    static Rect PixelsOf(const Lumora::UWidget& widget, const Rect& area) {
        auto pixel = [&](Vector2 corner) { return Lumora::UWidget::UICamera()->WorldToScreen(widget.GetTransform().ToWorld(corner)).XY(); };
        Vector2 low = pixel({area.x, area.y}), high = pixel({area.Right(), area.Top()});
        return {low.x, low.y, high.x - low.x, high.y - low.y};
    }
    static void ExpectOnScreen(const Lumora::UWidget& widget, const Rect& area) {
        constexpr float ROUNDING = 1;
        Rect safe = engine::Screen::SafeArea(), place = PixelsOf(widget, area);
        EXPECT_TRUE(place.x > safe.x - ROUNDING && place.Right() < safe.Right() + ROUNDING && place.y > safe.y - ROUNDING &&
                    place.Top() < safe.Top() + ROUNDING)
            << widget.GetObject().Path() << " reaches from " << place.x << ", " << place.y << " to " << place.Right() << ", " << place.Top();
    }

    /// Expects no English word in a text of the made-up language. Names, counts and short numbers are the same in every language.
    static void ExpectTranslated(const Lumora::UText& text) {
        static const std::regex SAME(R"(<[^>]*>|Vantorel|long|[xX]\d|\d[KM])"), ENGLISH("[A-NP-Za-km-np-z]");
        std::string path = text.GetObject().Path();
        if (path.find("GmPanel") != std::string::npos || path.ends_with("_PlayerName")) return;
        EXPECT_FALSE(std::regex_search(std::regex_replace(text.Text(), SAME, ""), ENGLISH))
            << path << ": \"" << text.Text() << "\" stands in no text";
    }

    void CheckTexts(const BasePanel& panel) {
        constexpr float TOLERANCE = 6;  // units by which letters may lean out of their box
        std::vector<std::pair<std::string, Rect>> others;
        for (Lumora::UText* text : panel.GetObject().template GetAllInChildren<Lumora::UText>()) {
            if (!text->IsVisible() || text->Text().empty()) continue;
            if (Language::Texts().Selected() == LONG) ExpectTranslated(*text);
            if (text->Letters().empty() && Scrolls(*text)) continue;  // scrolled out of sight
            ASSERT_FALSE(text->Letters().empty()) << text->GetObject().Path();
            const Rect& place = text->GetRectTransform()->GetRect();
            const auto& letters = text->Letters();
            Rect ink = letters[0].ink;
            for (const auto& letter : letters) {
                Vector2 low{std::min(ink.x, letter.ink.x), std::min(ink.y, letter.ink.y)};
                Vector2 high{std::max(ink.Right(), letter.ink.Right()), std::max(ink.Top(), letter.ink.Top())};
                ink = {low.x, low.y, high.x - low.x, high.y - low.y};
            }
            EXPECT_TRUE(ink.x > place.x - TOLERANCE && ink.Right() < place.Right() + TOLERANCE && ink.y > place.y - TOLERANCE &&
                        ink.Top() < place.Top() + TOLERANCE)
                << text->GetObject().Path() << ": \"" << text->Text() << "\" needs " << ink.width << " x " << ink.height << " of " << place.width
                << " x " << place.height;
            if (!Scrolls(*text)) ExpectOnScreen(*text, ink);
            if (text->ActualRenderOpacity() == 0) continue;
            const Rect words = PixelsOf(*text, ink);
            for (const auto& [other, area] : others) EXPECT_FALSE(words.Overlaps(area)) << text->GetObject().Path() << " lies over " << other;
            others.emplace_back(text->GetObject().Path(), words);
        }
    }

    void CheckButtons(const BasePanel& panel) {
        constexpr float THUMB = 96;
        for (Lumora::UButton* button : panel.GetObject().template GetAllInChildren<Lumora::UButton>()) {
            if (!button->IsVisible() || Scrolls(*button) || TurnsPages(*button)) continue;
            const Rect& area = button->GetRectTransform()->GetRect();
            ExpectOnScreen(*button, {area.x + (area.width - THUMB) / 2, area.y + (area.height - THUMB) / 2, THUMB, THUMB});
            EXPECT_GE(std::min(area.width, area.height), THUMB) << button->GetObject().Path();
            engine::PointerEvent pointer;
            pointer.position = test::PlaceOnScreen(*button);
            std::vector<engine::RaycastHit> hits = engine::EventSystem::Get().RaycastAll(pointer);
            const engine::Object* taker = hits.empty() ? nullptr : hits.front().object.Get();
            EXPECT_TRUE(taker && taker->IsChildOf(button->GetObject()))
                << (taker ? taker->Path() : "nothing") << " takes the touches of " << button->GetObject().Path();
        }
    }
};

std::shared_ptr<BaseInfo> SomeQuestion() {
    auto question = std::make_shared<CheckBoxInfo>();
    question->content = "SAVE_ERROR";
    question->confirmText = "100065";
    question->cancelText = "100084";
    return question;
}
std::shared_ptr<BaseInfo> TwoRecords() {
    auto records = std::make_shared<ChooseRecordInfo>();
    records->here = {.level = "12-10", .coins = 1234567, .playedAt = GameUtil::GetUtcSecondTimestamp() - 47 * 3600, .take = {}};
    records->server = {.level = "1-1", .coins = 0, .playedAt = GameUtil::GetUtcSecondTimestamp() - 365 * 86400, .take = {}};
    return records;
}
std::shared_ptr<BaseInfo> Rewards() {
    auto got = std::make_shared<RewardInfo>();
    got->rewards.resize(1);
    for (ItemType type : {ItemType::Coin, ItemType::Diamond, ItemType::Vitality, ItemType::RareEgg}) got->rewards[0].Add(type, 12400);
    return got;
}
template <SigninMode MODE>
std::shared_ptr<BaseInfo> Calendar() {
    return std::make_shared<SigninInfo>(MODE);
}
template <LevelType MODE>
std::shared_ptr<BaseInfo> Level() {
    return std::make_shared<PlayInfo>(MODE, 0, SceneController::GetLevels(MODE)[0]);
}
template <LevelType MODE>
std::shared_ptr<BaseInfo> Ranking() {
    return std::make_shared<RankPanelInfo>(MODE);
}
template <GameAccountMode MODE>
std::shared_ptr<BaseInfo> Result() {
    return std::make_shared<GameAccountInfo>(MODE);
}
template <LevelType MODE, int ROUND>
std::shared_ptr<BaseInfo> Battle() {
    SceneController::SelectLevel(MODE, 0);
    GameManager::Instance()->SetCurrentRounds(ROUND);
    return nullptr;
}
template <int NODE>
std::shared_ptr<BaseInfo> Node() {
    return std::make_shared<CircuitPopoutInfo>(NODE);
}
template <bool IS_LAW>
std::shared_ptr<BaseInfo> Notice() {
    return std::make_shared<PrivacyShopPanel::CheckInfo>(IS_LAW);
}
template <int LEVEL>
std::shared_ptr<BaseInfo> NewChip() {
    auto reveal = std::make_shared<ChipUnboxInfo>();
    reveal->chipData = ChipData{1004, LEVEL};
    return reveal;
}
std::shared_ptr<BaseInfo> NewFeature() {
    auto reveal = std::make_shared<ChipUnboxInfo>();
    reveal->unlock = UnlockSystemData{nullptr, "100192", {}};
    return reveal;
}
std::shared_ptr<BaseInfo> Offer() {
    auto offer = std::make_shared<PurchaseTanKuangInfo>();
    offer->shopItem = Tb::Inst().ShopItemTb.SelectFinalItem(DisplayAreaType::BuyCoin6);
    offer->award = offer->shopItem->GetFinalGroup().Goods;
    offer->price = ItemGroup(offer->shopItem->GetFinalGroup().NewPrice);
    return offer;
}

/// Panels that need a battle, and toasts, which are no panels. The tests in the home leave them out.
const std::set<std::string_view> ELSEWHERE = {GUIConst::GAME_PANEL,         GUIConst::GAME_TISHI_PANEL, GUIConst::ACCOUNT_PANEL,
                                              GUIConst::CHOOSE_SKILL_PANEL, GUIConst::COMBO_COMPONENT,  GUIConst::FLY_HINT};

class PanelsOfTheHome : public Fitting<test::HomeUiTest> {
protected:
    void CheckAll() {
        ForAll([this](std::string_view id, const Infos& infos) { Check(id, infos); });
    }
    void ForAll(const std::function<void(std::string_view, const Infos&)>& check) {
        Infos infos = {{GUIConst::CHECK_BOX, SomeQuestion},
                       {GUIConst::CHOOSE_RECORD_PANEL, TwoRecords},
                       {GUIConst::REWARD_PANEL, Rewards},
                       {GUIConst::SIGNIN_PANEL, Calendar<SigninMode::SevenDaysSignin>},
                       {GUIConst::SIGNIN_PANEL, Calendar<SigninMode::ActivitySignin>},
                       {GUIConst::PLAY_PANEL, Level<LevelType::MainLine>},
                       {GUIConst::PLAY_PANEL, Level<LevelType::Challenge>},
                       {GUIConst::PLAY_PANEL, Level<LevelType::Endless>},
                       {GUIConst::RANK_PANEL, Ranking<LevelType::Challenge>},
                       {GUIConst::RANK_PANEL, Ranking<LevelType::Endless>},
                       {GUIConst::CIRCUIT_POPOUT_PANEL, Node<101>},
                       {GUIConst::CIRCUIT_POPOUT_PANEL, Node<105>},
                       {GUIConst::PRIVACY_SHOP_PANEL, Notice<false>},
                       {GUIConst::PRIVACY_SHOP_PANEL, Notice<true>},
                       {GUIConst::CHIP_UNBOX_PANEL, NewChip<0>},
                       {GUIConst::CHIP_UNBOX_PANEL, NewChip<1>},
                       {GUIConst::CHIP_UNBOX_PANEL, NewFeature},
                       {GUIConst::PURCHASE_TAN_KUANG, Offer}};
        for (const cfg::Buff::Chip& chip : Tb::Inst().ChipTb.DataList())
            infos.emplace(GUIConst::CHIP_EQUIP_PANEL, [id = chip.Id] {
                auto shown = std::make_shared<ChipEquipInfo>();
                shown->chipData = ChipData::AsOwned(id);
                shown->buttonEvent = ChipButtonEvent::equipEvent;
                return shown;
            });
        Panels().CloseUI(GUIConst::MAIN_PANEL);
        Panels().CloseUI(GUIConst::TAB_PANEL);
        for (const auto& [id, row] : GUIConst::UI_TABLE())
            if (id != GUIConst::GIFT_PACK_PANEL && !ELSEWHERE.contains(id)) check(id, infos);  // the gift packs have no panel
    }
    void OwnEverything() {
        test::OpenFeatures();
        for (const UnlockUtil::Activity& activity : UnlockUtil::AllActivitys())
            ArchiveUtil::CheckFirstUnlockActivity(activity.name);  // so that its panel does not open by itself
        ArchiveUtil::Signin(1, false);
        ArchiveUtil::ActivitySignin();
        const LevelNumber& last = SceneController::GetLevels(LevelType::MainLine).back();
        ArchiveUtil::SetMaxLevel(last.majorLevel, last.subLevel);
        for (ItemType item : {ItemType::Coin, ItemType::Diamond, ItemType::RareEgg, ItemType::SkillUpgrade}) ItemUtil::Get(item, 1234567);
        for (const auto& [id, buff] : Tb::buffTb().Buffs()) ArchiveUtil::UnlockBuff(id);
        for (const cfg::Buff::Chip& chip : Tb::Inst().ChipTb.DataList())
            for (int level = 0; level < 5; ++level) ArchiveUtil::Chip().UpgradeOrGetNewChip(chip.Id);
        for (auto [place, chip] : {std::pair(EquipPos::Left1, 1001), std::pair(EquipPos::Right1, 1002), std::pair(EquipPos::Left2, 1003),
                                   std::pair(EquipPos::Right2, 1004)})
            ArchiveUtil::Chip().EquipOrReplace(place, chip);
    }
};

TEST_F(PanelsOfTheHome, FitForANewPlayer) { CheckAll(); }

TEST_F(PanelsOfTheHome, FitForWhoHasEverything) {
    OwnEverything();
    CheckAll();
}

TEST_F(PanelsOfTheHome, FollowTheLanguage) {
    OwnEverything();
    ForAll([this](std::string_view id, const Infos& infos) {
        SCOPED_TRACE(id);
        for (const Info& info : LooksOf(id, infos)) CheckChangeOfLanguage([&] { OpenWith(id, info); }, [&] { Close(id); });
    });
    auto openAbility = [this] { Tap(*Open<TalentPanel>(GUIConst::TALENT_PANEL).abilities[UpgrageType::Normal]); };
    CheckChangeOfLanguage(openAbility, [this] { Close(GUIConst::TALENT_PANEL); });
}

TEST_F(PanelsOfTheHome, AGreyButtonSaysWhy) {
    OwnEverything();
    for (ItemType item : {ItemType::Coin, ItemType::Diamond, ItemType::SkillUpgrade}) ArchiveUtil::RemoveItem(item, ItemUtil::Count(item));
    auto newestHint = [] {
        auto hints = Lumora::UWidget::RootCanvas()->GetObject().GetAllInChildren<FlyHint>();
        return hints.empty() ? 0 : hints.back()->GetObject().InstanceId();
    };
    ForAll([&](std::string_view id, const Infos& infos) {
        for (const Info& info : LooksOf(id, infos)) {
            OpenWith(id, info);
            Run(1);
            const BasePanel* panel = Panels().TryGetUIIns(id);
            if (!panel) continue;
            for (Lumora::UButton* button : panel->GetObject().GetAllInChildren<Lumora::UButton>()) {
                if (!button->IsVisible() || button->Interactable() || TurnsPages(*button) || !GuideManager::IsWithinReach(*button)) continue;
                int before = newestHint();
                Tap(*button);
                EXPECT_NE(newestHint(), before) << button->GetObject().Path();
                Run(0.3f);
            }
            Close(id);
        }
    });
}

using PanelsOfTheBattle = Fitting<test::BattleUiTest>;

TEST_F(PanelsOfTheBattle, Fit) {
    const Infos infos = {{GUIConst::GAME_PANEL, Battle<LevelType::Endless, 128>},
                         {GUIConst::GAME_PANEL, Battle<LevelType::MainLine, 1>},
                         {GUIConst::GAME_TISHI_PANEL, [] { return std::make_shared<GameTishiInfo>(TishiType::Boss, 10.0f); }},
                         {GUIConst::ACCOUNT_PANEL, Result<GameAccountMode::Victory>},
                         {GUIConst::ACCOUNT_PANEL, Result<GameAccountMode::Fail>},
                         {GUIConst::ACCOUNT_PANEL, Result<GameAccountMode::Revive>}};
    for (std::string_view id : ELSEWHERE)
        if (id != GUIConst::FLY_HINT) Check(id, infos);
}

TEST_F(PanelsOfTheBattle, FollowTheLanguageWithAllThatLiesOverThem) {
    constexpr float TOAST = 1.5f;
    auto open = [&] {
        OpenWith(GUIConst::GAME_PANEL, [] { return nullptr; });
        OpenWith(GUIConst::GAME_TISHI_PANEL, [] { return std::make_shared<GameTishiInfo>(TishiType::Last10, 10.0f); });
        OpenWith(GUIConst::CHOOSE_SKILL_PANEL, [] { return nullptr; });
        OpenWith(GUIConst::ACCOUNT_PANEL, Result<GameAccountMode::Fail>);
        OpenWith(GUIConst::CHECK_BOX, SomeQuestion);
        Panels().OpenFlyHint(Language::EnergyNotFullHint, true, TOAST);
        Panels().OpenFlyHint([] { return UnlockUtil::UnlockHint(ExternalSystem::Shop); }, TOAST);
    };
    CheckChangeOfLanguage(open, [&] {
        Close(GUIConst::GAME_PANEL);
        Run(TOAST);
    });
}

}  // namespace

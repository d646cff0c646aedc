// The local stand-ins for the publisher's services: logins that succeed or fail, adverts that pay or don't, rankings, and reports of errors.

#include "app/publisher/Publisher.h"

#include <gmock/gmock.h>

#include <array>
#include <filesystem>
#include <map>
#include <nlohmann/json.hpp>

#include "app/publisher/PublisherCard.h"
#include "archive/ArchiveUtil.h"
#include "core/HttpConst.h"
#include "core/Language.h"
#include "core/PanelPort.h"
#include "engine/base/Log.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Time.h"
#include "engine/system/Files.h"
#include "engine/system/Http.h"
#include "platform/PlatformClient.h"
#include "platform/sdk/SdkMgr.h"
#include "platform/server/RankUtils.h"
#include "support/archive/GameTest.h"

using namespace Vantorel;
using testing::ElementsAre;

namespace {

struct PublisherTest : test::GameTest, PanelPort {
    PublisherTest() {
        InstallPublisher();
        PlatformPort::Install(&client);
        PanelPort::Install(this);
        Make(R"({"name": "SdkQz3CBObj", "components": {"SdkQz3CallbackMessage": {}, "NotificationManager": {}}})");
        Make(R"({"name": "HttpManager", "components": {"HttpManager": {}}})");
        client.Init();
    }
    ~PublisherTest() override {
        PlatformPort::Install(nullptr);
        PanelPort::Install(nullptr);
    }
    void OpenFlyHint(std::string_view text, bool, float) override { hints.emplace_back(text); }

    void LogIn() {
        client.Login();
        Step(5);
    }
    static int Count(const char* event) { return static_cast<int>(ArchiveUtil::Record().Query(event).Query(RecTime::Global, RecVal::Sum)); }
    static PublisherCard* Card() { return engine::FindComponent<PublisherCard>(); }
    /// Requests an advert that pays three diamonds.
    void AskForAdvert() {
        SdkMgr::inst().LoadAd(AdType::Rewarded, RewardType::Items, "500002:3");
        Step(5);
    }

    PlatformClient client;
    std::vector<std::string> hints;
};

TEST_F(PublisherTest, LoginsComeInEveryMood) {
    PublisherMoods& moods = PublisherMoods::Get();
    for (LoginMood refusing : {LoginMood::Refused, LoginMood::Silent}) {
        moods.login = refusing;
        LogIn();
        EXPECT_FALSE(client.HasLogin());
    }
    moods.login = LoginMood::Good;
    moods.loginDelay = 2;
    LogIn();
    EXPECT_FALSE(client.HasLogin());
    Run(2);
    EXPECT_TRUE(client.HasLogin()) << "late is good enough";
    EXPECT_EQ(client.Pid(), "offline");
    moods = {.login = LoginMood::Twice, .country = "JP"};
    LogIn();
    EXPECT_EQ(RankUtils::GetRankArea(), RankUtils::Area::Asia);
    EXPECT_EQ(ArchiveUtil::PlayerData().totalLoginDays, 1);
}

TEST_F(PublisherTest, WhoComesBackIsWelcomed) {
    LogIn();
    LogIn();
    EXPECT_TRUE(hints.empty()) << "he has never left";
    client.Logout();
    LogIn();
    EXPECT_THAT(hints, ElementsAre("privacy_title"));

    client.Logout();
    AskForAdvert();
    EXPECT_TRUE(client.HasLogin());
    EXPECT_FALSE(Card()) << "its reward would have waited";
}

TEST_F(PublisherTest, WithoutAServerNamesAreInTheChosenLanguage) {
    LogIn();
    std::string lastToy;
    for (auto [language, player, toy] : {std::array{"en", "Player", "The left sock"}, std::array{"de", "Spieler", "Die linke Socke"}}) {
        ASSERT_TRUE(Language::Texts().Select(language));
        EXPECT_EQ(client.Username(), player);
        client.OpenAccountCentre();
        ASSERT_TRUE(Card());
        EXPECT_THAT(Card()->text->text, testing::HasSubstr(player));
        RankUtils::QueryRankData(LevelType::Endless, [&](const auto* rows) { lastToy = rows ? rows->back().username : ""; });
        Step(5);
        EXPECT_EQ(lastToy, toy);
    }
}

TEST_F(PublisherTest, AButtonLeadsBackFromAllCardsButAdverts) {
    LogIn();
    client.OpenAccountCentre();
    ASSERT_TRUE(Card() && Card()->back->GetObject().IsActive());
    Card()->back->onClick();
    Step();
    EXPECT_FALSE(Card());
    AskForAdvert();
    ASSERT_TRUE(Card());
    EXPECT_FALSE(Card()->back->GetObject().IsActive());
}

TEST_F(PublisherTest, OnlyAWholeAdvertPays) {
    LogIn();
    AskForAdvert();
    ASSERT_TRUE(Card());
    Run(4);
    Card()->close->onClick();
    Run(3);
    EXPECT_EQ(ItemUtil::Count(ItemType::Diamond), 0);
    EXPECT_EQ(Count("AdPlay_Items"), 1);
    EXPECT_EQ(Count("AdEnd_Items"), 0);

    PublisherMoods::Get().writesCountsAsText = true;
    AskForAdvert();
    Run(6);
    EXPECT_FALSE(Card());
    EXPECT_EQ(ItemUtil::Count(ItemType::Diamond), 3);
    EXPECT_EQ(Count("AdEnd_Items"), 1);
    Run(10);
    EXPECT_EQ(ItemUtil::Count(ItemType::Diamond), 3) << "once";
    for (int advert = 2; advert <= 4; ++advert) {
        AskForAdvert();
        Run(6);
        EXPECT_EQ(ItemUtil::Count(ItemType::Diamond), 3 * advert) << "and so does each that follows";
    }
}

/// Stands in for the game's server. It can be unreachable, or carry out a request and lose the answer.
struct FakeServer {
    bool isAway = false, losesAnswers = false;
    int tries = 0;
    std::map<std::string, engine::Json> orders;  ///< by order number; an order is removed when the game reports its delivery

    FakeServer() {
        HttpConst::ip = "127.0.0.1";
        engine::AnswerHttp([this](const engine::HttpRequest& request) { return Answer(request); });
    }

private:
    std::optional<engine::HttpReply> Answer(const engine::HttpRequest& request) {
        std::string path = request.url.substr(request.url.rfind('/') + 1);
        engine::Json body = engine::ParseJson(request.body, path), answer = {{"result", 1}};
        if (isAway) return engine::HttpReply{.error = "away"};
        if (path == "login_by_account") answer = {{"result", 0}, {"aid", 7}, {"account_id", "me"}, {"username", "Me"}, {"gatevox_login_json", "{}"}};
        if (path == "query_account_data") answer = {{"result", 0}, {"no_record", true}};
        if (path == "query_not_shipped_payment") {
            for (const auto& number : body.at("delivered")) orders.erase(number.get<std::string>());
            answer["payment_list"] = orders;
        }
        if (path == "add_payment") {
            ++tries;
            if (body.at("aid") != "7") answer["result"] = 0;
            else
                orders[body.at("order")] = {{"order_type", 2},
                                            {"reward_goodscount", body.at("reward_goodscount")},
                                            {"reward_goodsid", body.at("reward_goodsid")}};
            if (losesAnswers) return engine::HttpReply{.status = 200, .text = "<html>"};
        }
        return engine::HttpReply{.status = 200, .text = engine::JsonText(answer)};
    }
};

TEST_F(PublisherTest, AnAdvertPaysAsSoonAsTheServerKnowsIt) {
    FakeServer server;
    server.isAway = true;
    ExpectLog("连接服务器失败");
    ExpectLog("the server does not answer");
    LogIn();
    engine::Time::SetScale(0);  // the player needs stamina to restart a battle, which is paused meanwhile
    AskForAdvert();
    Run(8);  // he watches the advert before a login succeeds
    EXPECT_EQ(ItemUtil::Count(ItemType::Diamond), 0);
    server.isAway = false;
    server.losesAnswers = true;
    Run(20);
    EXPECT_GT(server.tries, 2);
    EXPECT_EQ(server.orders.size(), 1u) << "each try tells of the same order";
    server.losesAnswers = false;
    Run(10);
    EXPECT_EQ(ItemUtil::Count(ItemType::Diamond), 3);
    AskForAdvert();
    Run(10);
    EXPECT_EQ(ItemUtil::Count(ItemType::Diamond), 6);
}

TEST_F(PublisherTest, EightAdvertsADay) {
    engine::Clock::SetZoneOffset(9 * 3600);
    LogIn();
    for (int advert = 1; advert <= 9; ++advert) {
        AskForAdvert();
        ASSERT_EQ(Card() != nullptr, advert <= 8) << advert;
        if (Card()) Card()->close->onClick();
        Step();
    }
    EXPECT_THAT(hints, ElementsAre("AD_NOT_READY"));
    SetTime(START + DAY / 3);  // the player's day ends at midnight in Tokyo, not at 09:00
    AskForAdvert();
    EXPECT_TRUE(Card());
}

TEST_F(PublisherTest, TheRankingHasThePlayersBestOfTheDay) {
    LogIn();
    auto rank = [&] {
        int place = 0;
        RankUtils::QueryRankData(LevelType::Endless, [&](const std::vector<RankUtils::Row>* rows) {
            for (size_t i = 0; rows && i < rows->size(); ++i)
                if (rows->at(i).aid == "0") place = static_cast<int>(i) + 1;
        });
        Step(5);
        return place;
    };
    EXPECT_EQ(rank(), 0);
    for (int rounds : {120, 20}) client.UpdateRankData(LevelType::Endless, rounds, START);
    SetTime(START + 200);
    EXPECT_EQ(rank(), 4) << "of the toys only three came further";
}

TEST_F(PublisherTest, ErrorsAreReportedOnceForEachText) {
    namespace fs = std::filesystem;
    fs::path folder = engine::FilePath(engine::FileRoot::Data, "reports");
    // Counts the reports. The folder also contains the file "running", which only marks that the game runs.
    auto count = [&] { return std::distance(fs::directory_iterator(folder), fs::directory_iterator()) - 1; };
    for (int error = 0; error < 50; ++error) {
        ExpectLog("oops");
        engine::LogError("oops {}", error % 25);
    }
    EXPECT_EQ(count(), 20);

    const fs::path texts = folder.parent_path() / "texts";
    fs::rename(folder, texts);
    fs::create_directory_symlink(texts, folder);
    ExpectLog("oops");
    engine::LogError("oops");
    EXPECT_EQ(count(), 21) << "behind a link, nothing is deleted";
    EndEngine();
    EXPECT_FALSE(fs::exists(folder / "running")) << "a clean end";
}

}  // namespace

#include <gtest/gtest.h>

#include <nlohmann/json.hpp>
#include <set>

#include "archive/ItemGroup.h"
#include "archive/PanelInfos.h"
#include "archive/SaveUtil.h"
#include "archive/SceneController.h"
#include "archive/ShopManager.h"
#include "core/HttpConst.h"
#include "core/PanelPort.h"
#include "core/PlatformPort.h"
#include "engine/base/Json.h"
#include "engine/base/PackedText.h"
#include "engine/scene/Scene.h"
#include "engine/system/Files.h"
#include "support/archive/GameTest.h"

using namespace Vantorel;

namespace {

/// Keeps the game's requests until the test answers them.
struct FakePlatform : PlatformPort {
    struct Request {
        engine::Json body;
        std::function<void(std::string)> reply;
        std::function<void()> failure;
    };
    std::string account;
    std::vector<Request> uploads, questions;
    bool HasLogin() override { return !account.empty(); }
    std::string Pid() override { return account; }
    std::string Username() override { return account; }
    void UpdatePlayerData(std::string json, std::function<void(std::string)> reply, std::function<void()> failure) override {
        uploads.push_back({engine::ParseJson(json, "upload"), std::move(reply), std::move(failure)});
    }
    void QueryPlayerData(std::string json, std::function<void(std::string)> reply, std::function<void()> failure) override {
        questions.push_back({engine::ParseJson(json, "question"), std::move(reply), std::move(failure)});
    }
    void LogIn(std::string name) {
        account = std::move(name);
        ArchiveUtil::OnLoginFinished();
    }
};

constexpr const char *NO_RECORD = R"({"result":0,"no_record":true})", *KEPT = R"({"result":1})";

/// Returns an uploaded player record in the form in which the server sends it back.
std::string Copy(engine::Json upload) {
    upload["result"] = 1;
    return engine::JsonText(upload);
}

/// Returns the player record of another device, as the server sends it.
std::string Reply(int coins, int stamp = 1767500000) {
    PlayerData theirs;
    theirs.CoinNumber = coins;
    theirs.sync_timestamp = stamp;
    return Copy(theirs.ToJson());
}

/// Keeps the panels that ask the player which of two records he wants to keep, so that a test can answer them.
struct Choices : PanelPort {
    bool OpenUI(std::string_view, std::shared_ptr<BaseInfo> info) override {
        if (isInBattle) return false;
        opened.push_back(std::dynamic_pointer_cast<ChooseRecordInfo>(info));
        return true;
    }
    bool HasUIIns(std::string_view id) override { return id == "ChooseRecordPanel" && !opened.empty(); }
    bool isInBattle = false;
    std::vector<std::shared_ptr<ChooseRecordInfo>> opened;
};

struct ServerCopyTest : test::GameTest {
    FakePlatform platform;
    Choices choices;
    ServerCopyTest() { Connect(); }
    ~ServerCopyTest() override {
        PanelPort::Install(nullptr);
        PlatformPort::Install(nullptr);
    }

    /// Connects the game with `platform` and `choices`, as after a restart. Nobody is logged in.
    void Connect() {
        HttpConst::ip = "127.0.0.1";
        PlatformPort::Install(&platform);
        PanelPort::Install(&choices);
        platform.account.clear();
        platform.uploads.clear();
        platform.questions.clear();
    }

    /// Changes the player record and saves it, as at the end of a frame.
    static void Save(int coins) {
        ArchiveUtil::SetCoinNumber(coins);
        ArchiveUtil::CheckSave();
    }
    void WaitForNextTry() {
        Run(10);
        ArchiveUtil::CheckSave();
    }
    std::vector<int> Uploaded() const {
        std::vector<int> coins;
        for (const auto& upload : platform.uploads) coins.push_back(upload.body["CoinNumber"]);
        return coins;
    }
};

TEST_F(ServerCopyTest, OddAnswersAreNotNoRecord) {
    Save(1);
    EXPECT_TRUE(platform.uploads.empty()) << "nobody is logged in";
    platform.LogIn("me");
    int coins = 1;
    for (const char* odd : {"", "null", "[]", R"({"result":0})", "<html>welcome to our hotel</html>", R"({"result":1,"CoinNumber":7})"}) {
        ASSERT_FALSE(platform.questions.empty());
        size_t before = platform.questions.size();
        ExpectLog("Reload PlayerData Error");
        platform.questions.back().reply(odd);
        Save(++coins);
        EXPECT_EQ(platform.questions.size(), before) << "not at once";
        WaitForNextTry();
        EXPECT_EQ(platform.questions.size(), before + 1) << odd;
    }
    WaitForNextTry();
    EXPECT_EQ(platform.questions.size(), 7u) << "only after another save";
    platform.questions.back().failure();
    WaitForNextTry();
    EXPECT_EQ(platform.questions.size(), 8u) << "a server that was away is asked again";
    Save(99);
    EXPECT_TRUE(platform.uploads.empty());
    EXPECT_EQ(ArchiveUtil::PlayerData().CoinNumber, 99);

    platform.questions.back().reply(NO_RECORD);
    ArchiveUtil::CheckSave();
    ArchiveUtil::CheckSave();
    EXPECT_EQ(Uploaded(), std::vector{99});
}

TEST_F(ServerCopyTest, UploadsKeepTheirOrderAndAreRepeated) {
    platform.LogIn("me");
    platform.questions.at(0).reply(NO_RECORD);
    for (int coins : {1, 2, 3, 4}) Save(coins);
    EXPECT_EQ(Uploaded(), std::vector{1}) << "one at a time";
    platform.uploads.back().reply(KEPT);
    ArchiveUtil::CheckSave();
    EXPECT_EQ(Uploaded(), (std::vector{1, 4}));

    platform.uploads.back().failure();
    ArchiveUtil::CheckSave();
    EXPECT_EQ(platform.uploads.size(), 2u);
    WaitForNextTry();
    EXPECT_EQ(Uploaded(), (std::vector{1, 4, 4}));
    platform.uploads.back().reply(R"({"result":0})");
    WaitForNextTry();
    platform.uploads.back().reply(KEPT);
    WaitForNextTry();
    EXPECT_EQ(Uploaded(), (std::vector{1, 4, 4, 4}));
}

TEST_F(ServerCopyTest, AnotherAccountBringsItsOwnRecord) {
    platform.LogIn("one");
    platform.questions.at(0).reply(NO_RECORD);
    Save(1);
    Save(2);
    platform.LogIn("two");
    EXPECT_EQ(platform.questions.size(), 1u);
    platform.uploads.at(0).reply(KEPT);
    ArchiveUtil::CheckSave();
    EXPECT_EQ(Uploaded(), (std::vector{1, 2})) << "first goes up what the last account has won";
    EXPECT_EQ(platform.uploads[1].body["username"], "one");
    platform.uploads[1].reply(KEPT);
    ArchiveUtil::CheckSave();
    ASSERT_EQ(platform.questions.size(), 2u);

    platform.LogIn("three");
    platform.questions[1].reply(Reply(222));
    EXPECT_EQ(ArchiveUtil::PlayerData().CoinNumber, 2) << "two's progress is not three's";
    platform.questions.at(2).reply(Reply(333));
    EXPECT_EQ(ArchiveUtil::PlayerData().CoinNumber, 333);
    Save(334);
    EXPECT_EQ(platform.uploads.back().body["username"], "three");
    platform.uploads.back().reply(KEPT);

    platform.LogIn("four");
    platform.questions.back().reply(NO_RECORD);
    EXPECT_EQ(ArchiveUtil::PlayerData().CoinNumber, 334) << "who played as a guest and opens an account goes on";
}

TEST_F(ServerCopyTest, ThePlayerChoosesBetweenTwoRecords) {
    ArchiveUtil::SetMaxLevel(2, 3);
    Save(5);  // a new game after a reinstall, while the server was away
    for (bool takesTheirs : {false, true}) {
        choices.opened.clear();
        platform.LogIn("me");
        int stamp = 1767500000 + takesTheirs;  // each time the server has a new record of another device
        platform.questions.back().reply(Reply(777, stamp));
        ASSERT_EQ(choices.opened.size(), 1u);
        const ChooseRecordInfo& choice = *choices.opened[0];
        EXPECT_EQ(choice.here.level + " " + choice.server.level, "2-3 1-1");
        EXPECT_EQ(std::pair(choice.here.coins, choice.server.coins), std::pair(takesTheirs ? 6 : 5, 777));
        EXPECT_EQ(choice.here.playedAt, ArchiveUtil::PlayerData().sync_timestamp);
        EXPECT_EQ(choice.server.playedAt, stamp);
        size_t before = platform.uploads.size();
        Save(6);
        WaitForNextTry();
        EXPECT_EQ(platform.uploads.size(), before) << "nothing is replaced before the choice";
        EXPECT_EQ(choices.opened.size(), 1u);
        (takesTheirs ? choice.server : choice.here).take();
        ArchiveUtil::CheckSave();
        const engine::Json chosen = platform.uploads.back().body;
        EXPECT_EQ(chosen["CoinNumber"], takesTheirs ? 777 : 6);
        platform.uploads.back().reply(KEPT);

        platform.LogIn("me");
        platform.questions.back().reply(Copy(chosen));
        EXPECT_EQ(choices.opened.size(), 1u) << "once";
        Restart();
        SetTime(START + 2000);
        Connect();
    }
    EXPECT_EQ(ArchiveUtil::PlayerData().CoinNumber, 777);
}

// Each evening the player begins while the server can't be reached. At the end the game is killed. Once the answer to an upload is lost.
TEST_F(ServerCopyTest, NobodyIsAskedWhenOnlyThisDeviceHasPlayed) {
    platform.LogIn("me");
    platform.questions.back().reply(NO_RECORD);
    ArchiveUtil::SetMaxLevel(1, 2);
    Save(1);
    engine::Json onServer = platform.uploads.back().body;
    for (int evening = 2; evening <= 4; ++evening) {
        if (evening == 3) {  // the upload arrives, but its answer does not
            Save(30);
            onServer = platform.uploads.back().body;
        }
        Restart();
        Connect();
        Save(evening);
        EXPECT_TRUE(platform.uploads.empty()) << "nothing goes up before the server's copy was asked for";
        platform.LogIn("me");
        platform.questions.back().reply(Copy(onServer));
        ArchiveUtil::CheckSave();
        EXPECT_EQ(Uploaded(), std::vector{evening});
    }
    EXPECT_TRUE(choices.opened.empty());
}

TEST_F(ServerCopyTest, WhatAnotherDeviceHasPlayedOnIsTakenUnasked) {
    platform.LogIn("me");
    platform.questions.back().reply(NO_RECORD);
    ArchiveUtil::SetMaxLevel(1, 2);
    Save(1);
    engine::Json onServer = platform.uploads.back().body;
    PlayerData tablet;
    tablet.LoadFromJson(onServer);
    tablet.metaData.history.Count("tablet");
    tablet.CoinNumber = 50;
    engine::Json later = tablet.ToJson();

    Restart();
    Connect();
    ArchiveUtil::SetVitality(3, START, false);
    platform.LogIn("me");
    platform.questions.back().reply(Copy(later));
    ArchiveUtil::CheckSave();
    EXPECT_EQ(ArchiveUtil::PlayerData().CoinNumber, 50);
    EXPECT_TRUE(platform.uploads.empty()) << "the server has it";

    Restart();
    Connect();
    Save(51);
    platform.LogIn("me");
    platform.questions.back().reply(Copy(onServer));  // the server lost its disk and has an old copy
    ArchiveUtil::CheckSave();
    EXPECT_EQ(Uploaded(), std::vector{51});
    EXPECT_TRUE(choices.opened.empty());
}

TEST_F(ServerCopyTest, ARestingDeviceReplacesNothing) {
    platform.LogIn("me");
    platform.questions.back().reply(NO_RECORD);
    Save(1);
    platform.uploads.back().reply(KEPT);
    ArchiveUtil::SetVitality(5, START, false);  // a point of stamina has come back by itself
    WaitForNextTry();
    EXPECT_EQ(Uploaded(), std::vector{1});
    Save(2);
    EXPECT_EQ(platform.uploads.back().body["Vitality"], 5) << "it goes up with the next news";
    platform.uploads.back().reply(KEPT);

    ArchiveUtil::SetMaxLevel(1, 2);
    ArchiveUtil::CheckSave();
    platform.uploads.back().reply(KEPT);
    Run(31);
    Save(3);
    EXPECT_EQ(platform.uploads.size(), 3u) << "first it asks: another device may have played meanwhile";
    platform.questions.back().reply(Reply(777));
    EXPECT_EQ(choices.opened.size(), 1u);
}

// The game keeps running on this device while the player uses a tablet. Then he comes back to this device.
TEST_F(ServerCopyTest, WhoComesBackFindsWhatHePlayedElsewhere) {
    engine::MakeObject("SceneController").Add<SceneController>();
    platform.LogIn("me");
    platform.questions.back().reply(NO_RECORD);
    ArchiveUtil::SetMaxLevel(1, 2);
    Save(1);
    platform.uploads.back().reply(KEPT);
    PlayerData tablet;
    tablet.LoadFromJson(platform.uploads.back().body);
    auto touch = [this] {
        for (auto phase : {engine::TouchPhase::Began, engine::TouchPhase::Ended}) {
            Touch(phase, {9, 9});
            Step();
        }
    };
    auto wake = [this] {
        for (bool isPaused : {true, false}) TheEngine().SetPaused(isPaused);
        Step();
    };
    const size_t uploaded = platform.uploads.size();
    size_t asked = platform.questions.size();
    for (const std::function<void()>& comeBack : {std::function<void()>(touch), std::function<void()>(wake)}) {
        touch();
        platform.questions.back().reply(Copy(tablet.ToJson()));
        asked = platform.questions.size();
        ++tablet.CoinNumber;
        tablet.metaData.history.Count("tablet");
        Run(31);
        EXPECT_EQ(platform.questions.size(), asked) << "nobody is there";
        comeBack();
        ASSERT_EQ(platform.questions.size(), asked + 1) << "before he does anything";
        platform.questions.back().reply(Copy(tablet.ToJson()));
        EXPECT_EQ(ArchiveUtil::PlayerData().CoinNumber, tablet.CoinNumber);
    }
    EXPECT_EQ(platform.uploads.size(), uploaded);
    EXPECT_TRUE(choices.opened.empty());
}

// A player copies the home folder to a new machine, and plays on both.
TEST_F(ServerCopyTest, ACopiedFolderIsAnotherDevice) {
    std::string before = SaveUtil::Device();
    SaveUtil::SetString(SaveConst::keyDevice, "0badf00d-anothers");
    std::string device = SaveUtil::Device();
    EXPECT_NE(device, "0badf00d-anothers");
    EXPECT_NE(device, before);
    EXPECT_EQ(SaveUtil::Device(), device);
    EXPECT_NE(engine::ReadFile(engine::FileRoot::Data, "preferences.json").value_or("").find(device), std::string::npos)
        << "no kill takes the name back";
}

// Two players share a device, and the server was away for an evening.
TEST_F(ServerCopyTest, AnEveningIsKeptForItsOwner) {
    platform.LogIn("one/../");
    platform.questions.back().reply(NO_RECORD);
    ArchiveUtil::SetMaxLevel(1, 2);
    Save(1);
    const engine::Json onServer = platform.uploads.back().body;
    platform.uploads.back().reply(KEPT);
    Restart();
    Connect();
    Save(2);

    platform.LogIn("two");
    platform.questions.back().reply(Reply(222));
    ArchiveUtil::CheckSave();
    EXPECT_EQ(ArchiveUtil::PlayerData().CoinNumber, 222);

    platform.LogIn("one/../");
    EXPECT_EQ(ArchiveUtil::PlayerData().CoinNumber, 2);
    EXPECT_TRUE(platform.uploads.empty());
    platform.questions.back().reply(Copy(onServer));
    ArchiveUtil::CheckSave();
    EXPECT_EQ(Uploaded(), std::vector{2});
    EXPECT_EQ(platform.uploads.back().body["username"], "one/../");
    EXPECT_TRUE(choices.opened.empty());
}

TEST_F(ServerCopyTest, ALeftBattleWaitsForItsOwner) {
    auto logIn = [this](const char* account) {
        platform.LogIn(account);
        platform.questions.back().reply(Reply(1));
        ArchiveUtil::CheckSave();
    };
    logIn("one/../");
    ASSERT_TRUE(engine::WriteSafely("gamedata", "one's"));
    logIn("one/../");
    EXPECT_EQ(ArchiveUtil::LoadGameData(), "one's");
    logIn("two");
    EXPECT_FALSE(ArchiveUtil::LoadGameData());
    ArchiveUtil::ClearGameData();  // the player answers "No" when asked whether to go on with the battle
    ASSERT_TRUE(engine::WriteSafely("gamedata", "two's"));
    logIn("one/../");
    EXPECT_EQ(ArchiveUtil::LoadGameData(), "one's");
    logIn("two");
    EXPECT_EQ(ArchiveUtil::LoadGameData(), "two's");
}

// The server lists an order (the reward of an advert) until the game reports its delivery. Each order pays once, even if a list is lost, the game is
// killed or the player changes the device.
struct OrdersTest : ServerCopyTest {
    std::set<std::string> open = {"1", "2"};  ///< orders that the server still lists

    std::string List() const {
        engine::Json orders = engine::Json::object();
        for (const std::string& number : open)
            orders[number] = {{"order_type", 2}, {"reward_goodscount", 1}, {"reward_goodsid", "500002:3;500003:1"}};
        return engine::JsonText({{"result", 1}, {"payment_list", orders}});
    }
    /// Reports delivered orders, asks for the open ones, and returns how many of them were new.
    int Ask() {
        std::vector<std::string> told = PaymentUtil::Delivered();
        for (const std::string& number : told) open.erase(number);
        return PaymentUtil::DealWithPayment(List(), told);
    }
    static int Gems() { return ItemUtil::Count(ItemType::Diamond); }
    void Upload() {
        ArchiveUtil::CheckSave();
        platform.uploads.back().reply(KEPT);
    }
};

TEST_F(OrdersTest, EachPaysOnceThoughTheGameIsKilled) {
    platform.LogIn("me");
    platform.questions.back().reply(NO_RECORD);
    Save(1);
    platform.uploads.back().reply(KEPT);
    const std::string before = engine::ReadFile(engine::FileRoot::Data, "playerdata").value();
    int changes = 0;
    ArchiveUtil::onItemsChanged.Add([&] {
        ++changes;
        EXPECT_EQ(engine::ReadFile(engine::FileRoot::Data, "playerdata"), before) << "killed now, the game would have half an order";
    });
    EXPECT_EQ(Ask(), 2);
    EXPECT_GT(changes, 1);
    EXPECT_EQ(Gems(), 6);

    Restart();
    Connect();
    EXPECT_EQ(Ask(), 0);
    EXPECT_EQ(Gems(), 6);
    EXPECT_EQ(open.size(), 2u) << "the account's copy doesn't have them yet: a reinstalled game would";
    platform.LogIn("me");
    platform.questions.back().reply(NO_RECORD);
    Upload();
    EXPECT_EQ(Ask(), 0);
    EXPECT_TRUE(open.empty());
    EXPECT_TRUE(ArchiveUtil::PlayerData().metaData.deliveredOrders.empty()) << "nobody will list them again";
    open = {"3"};
    EXPECT_EQ(Ask(), 1);
    EXPECT_EQ(Gems(), 9);
}

TEST_F(OrdersTest, EachPaysOnceOnWhicheverDevice) {
    platform.LogIn("me");
    platform.questions.back().reply(NO_RECORD);
    Save(1);
    platform.uploads.back().reply(KEPT);
    const engine::Json early = platform.uploads.back().body;
    Ask();
    Upload();
    const engine::Json late = platform.uploads.back().body;
    for (const engine::Json& copy : {early, late}) {
        PlayerData tablet;
        tablet.LoadFromJson(copy);
        ArchiveUtil::ReplaceLocalSaving(tablet);
        PaymentUtil::DealWithPayment(List());
        EXPECT_EQ(Gems(), 6);
    }
}

TEST_F(ServerCopyTest, TheChoiceWaitsForTheEndOfABattle) {
    ArchiveUtil::SetMaxLevel(1, 2);
    Save(5);
    choices.isInBattle = true;
    platform.LogIn("me");
    for (int round = 0; round < 3; ++round) {
        platform.questions.back().reply(Reply(777));
        Save(6 + round);
        WaitForNextTry();
    }
    EXPECT_EQ(platform.questions.size(), 4u) << "now and then, not with each save";
    EXPECT_TRUE(platform.uploads.empty());
    EXPECT_EQ(ArchiveUtil::PlayerData().CoinNumber, 8);

    platform.questions.back().reply(Reply(777));
    choices.isInBattle = false;
    WaitForNextTry();  // at home, without another save
    platform.questions.back().reply(Reply(777));
    EXPECT_EQ(choices.opened.size(), 1u);
    EXPECT_TRUE(platform.uploads.empty());
}

TEST_F(ServerCopyTest, AnEmptyDataFolderGetsItsRecordBack) {
    PlayerData theirs;
    theirs.sync_timestamp = 1767000000;
    theirs.CoinNumber = 444;
    engine::Json reply = theirs.ToJson();
    engine::Json meta = engine::ParseJson(theirs.metaData.PlainText(), "meta");
    meta["afkData"] = nullptr;
    reply["MetaData"] = engine::Pack(engine::JsonText(meta));
    reply["result"] = 1;
    platform.LogIn("me");
    platform.questions.at(0).reply(engine::JsonText(reply));
    EXPECT_EQ(ArchiveUtil::PlayerData().CoinNumber, 444);
}

TEST_F(ServerCopyTest, WithoutAServerNothingIsAsked) {
    HttpConst::ip.clear();
    platform.LogIn("offline");
    Save(1);
    EXPECT_TRUE(platform.questions.empty() && platform.uploads.empty());
    EXPECT_FALSE(SaveUtil::HasKey(SaveConst::keyLastPid)) << "only ever an account on a server";
}

}  // namespace

#include <gtest/gtest.h>

#include <algorithm>
#include <nlohmann/json.hpp>
#include <set>

#include "archive/CharacterManager.h"
#include "archive/EventRecord.h"
#include "archive/ItemGroup.h"
#include "archive/LevelNumber.h"
#include "archive/PanelInfos.h"
#include "archive/SaveUtil.h"
#include "archive/SceneController.h"
#include "archive/ShopManager.h"
#include "archive/tables/Tables.h"
#include "core/HttpConst.h"
#include "core/PanelPort.h"
#include "core/PlatformPort.h"
#include "core/data/GlobalGroup.h"
#include "engine/base/Json.h"
#include "engine/base/PackedText.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Time.h"
#include "engine/system/Files.h"
#include "support/game/GameTest.h"

using namespace Vantorel;

namespace {

/// Requests wait until the test answers them.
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

/// What was sent to the server, as it sends it back.
std::string Copy(engine::Json upload) {
    upload["result"] = 1;
    return engine::JsonText(upload);
}

/// The record of another device, as the server sends it.
std::string Reply(int coins, int stamp = 1767500000) {
    PlayerData theirs;
    theirs.CoinNumber = coins;
    theirs.sync_timestamp = stamp;
    return Copy(theirs.ToJson());
}

struct ProgressTest : test::GameTest {
    FakePlatform platform;
    ProgressTest() { PlatformPort::Install(&platform); }
    ~ProgressTest() override { PlatformPort::Install(nullptr); }

    static TaskState StateOf(int task) { return ArchiveUtil::Task().allTasks.Find(task)->curState; }
};

/// A question between two records that a test answers.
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

struct ServerCopyTest : ProgressTest {
    Choices choices;
    ServerCopyTest() { Connect(); }
    ~ServerCopyTest() override { PanelPort::Install(nullptr); }

    /// After a restart: the game has its services again, and nobody is logged in.
    void Connect() {
        HttpConst::ip = "127.0.0.1";
        PlatformPort::Install(&platform);
        PanelPort::Install(&choices);
        platform.account.clear();
        platform.uploads.clear();
        platform.questions.clear();
    }

    /// A save, and the rest of its frame.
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
        int stamp = 1767500000 + takesTheirs;  // of two other devices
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

// Evenings without the server, killed programs and answers that were lost on the way.
TEST_F(ServerCopyTest, NobodyIsAskedWhenOnlyThisDeviceHasPlayed) {
    platform.LogIn("me");
    platform.questions.back().reply(NO_RECORD);
    ArchiveUtil::SetMaxLevel(1, 2);
    Save(1);
    engine::Json onServer = platform.uploads.back().body;
    for (int evening = 2; evening <= 4; ++evening) {
        if (evening == 3) {  // it arrives, but its answer does not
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
    platform.questions.back().reply(Copy(onServer));  // it lost its disk
    ArchiveUtil::CheckSave();
    EXPECT_EQ(Uploaded(), std::vector{51});
    EXPECT_TRUE(choices.opened.empty());
}

TEST_F(ServerCopyTest, ARestingDeviceReplacesNothing) {
    platform.LogIn("me");
    platform.questions.back().reply(NO_RECORD);
    Save(1);
    platform.uploads.back().reply(KEPT);
    ArchiveUtil::SetVitality(5, START, false);  // a point has come back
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

// The game still runs here while the player goes on with a tablet, and comes back.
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

// Somebody copies his home folder to a new machine, and plays on both.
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

// Two who share a device, and a server that was away for an evening.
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
    ArchiveUtil::ClearGameData();  // what "No" does
    ASSERT_TRUE(engine::WriteSafely("gamedata", "two's"));
    logIn("one/../");
    EXPECT_EQ(ArchiveUtil::LoadGameData(), "one's");
    logIn("two");
    EXPECT_EQ(ArchiveUtil::LoadGameData(), "two's");
}

// The server lists an order until it hears that it was delivered. Lists may be lost, games killed, and devices changed.
struct OrdersTest : ServerCopyTest {
    std::set<std::string> open = {"1", "2"};  ///< on the server

    std::string List() const {
        engine::Json orders = engine::Json::object();
        for (const std::string& number : open)
            orders[number] = {{"order_type", 2}, {"reward_goodscount", 1}, {"reward_goodsid", "500002:3;500003:1"}};
        return engine::JsonText({{"result", 1}, {"payment_list", orders}});
    }
    /// A question and its answer.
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

TEST_F(ProgressTest, WeeklyTasksReopenEverySeventhDay) {
    constexpr int FIRST_OF_JULY = 1782864000 + 12 * 3600, TASK = 300003;  // 2026
    SetTime(FIRST_OF_JULY);
    ArchiveUtil::Task().UpdateTasks();
    std::vector<int> reopened;
    for (int day = 1; day <= 15; ++day) {
        SetTime(FIRST_OF_JULY + (day - 1) * DAY);
        ArchiveUtil::Task().UpdateTasks();
        TaskData& task = *ArchiveUtil::Task().allTasks.Find(TASK);
        if (day > 1 && task.curState != TaskState::Complete) reopened.push_back(day);
        task.curState = TaskState::Complete;
    }
    EXPECT_EQ(reopened, (std::vector{8, 15}));
}

TEST_F(ProgressTest, AWeeksWinsPayOnce) {
    constexpr int FIRST_OF_JULY = 1782864000 + 12 * 3600, TASK = 300001;  // 2026
    auto win = [] {
        ArchiveUtil::Record().CheckRefresh();  // as a battle does
        for (int i = 0; i < 100; ++i) EventRecord::OnLevelVictory(LevelNumber(1, 1, LevelType::MainLine));
    };
    int paid = 0;
    auto claim = [&] {
        ArchiveUtil::Task().UpdateTasks();
        ArchiveUtil::Task().allTasks.Find(TASK)->CheckSuccess();
        if (StateOf(TASK) == TaskState::Success) paid += ArchiveUtil::Task().CompleteTask(TASK);
    };
    SetTime(FIRST_OF_JULY);
    win();
    for (int day : {1, 2, 6}) {
        SetTime(FIRST_OF_JULY + day * DAY);
        claim();
    }
    EXPECT_EQ(paid, 1);
    SetTime(FIRST_OF_JULY + 7 * DAY);
    win();
    for (int day : {7, 8, 9}) {
        SetTime(FIRST_OF_JULY + day * DAY);
        claim();
    }
    EXPECT_EQ(paid, 2);

    // On another device the counters begin anew, and their week with that of the tasks.
    engine::Json saved = ArchiveUtil::PlayerData().ToJson();
    SetTime(FIRST_OF_JULY + 11 * DAY);
    PlayerData copy;
    copy.LoadFromJson(saved);
    ArchiveUtil::ReplaceLocalSaving(copy);
    win();
    for (int day : {11, 16, 17, 18, 19}) {
        SetTime(FIRST_OF_JULY + day * DAY);
        claim();
    }
    EXPECT_EQ(paid, 2);
}

TEST_F(ProgressTest, LoggingInTodayCounts) {
    platform.account = "me";
    ArchiveUtil::OnLogin();
    ArchiveUtil::Task().UpdateTasks();
    EXPECT_EQ(StateOf(200005), TaskState::Open);
    SetTime(START + DAY);
    ArchiveUtil::OnLogin();
    ArchiveUtil::Task().UpdateTasks();
    EXPECT_EQ(StateOf(200005), TaskState::Success);
    EXPECT_EQ(ArchiveUtil::PlayerData().continuousLoginDays, 2);
    EXPECT_TRUE(ArchiveUtil::Task().CompleteTask(200005));
    ExpectLog("Task Not Success : 200005");
    EXPECT_FALSE(ArchiveUtil::Task().CompleteTask(200005));
    SetTime(START + 3 * DAY);
    ArchiveUtil::OnLogin();
    EXPECT_EQ(ArchiveUtil::PlayerData().continuousLoginDays, 1) << "a missed day ends the row";
    EXPECT_EQ(ArchiveUtil::PlayerData().totalLoginDays, 3);
}

// Tokyo, 21:00 and 08:00: one day in UTC. The second visit is no start: the game was left open.
TEST_F(ProgressTest, TheNextMorningIsANewDay) {
    engine::Clock::SetZoneOffset(9 * 3600);
    platform.account = "me";
    SetTime(START + 4 * 3600);
    ArchiveUtil::OnLogin();
    ArchiveUtil::Task().UpdateTasks();
    EXPECT_EQ(StateOf(200005), TaskState::Open);
    SetTime(START + 15 * 3600);
    for (int often = 0; often < 3; ++often) ArchiveUtil::Task().UpdateTasks();
    EXPECT_EQ(StateOf(200005), TaskState::Success);
    EXPECT_EQ(ArchiveUtil::Record().Query("DailyLogin").global.sum, 1) << "once";
    EXPECT_EQ(ArchiveUtil::PlayerData().totalLoginDays, 1);
}

TEST_F(ProgressTest, WhatHasLostItsRowIsKeptAndPassedBy) {
    ArchiveUtil::Task().allTasks.Add(42, {42, TaskState::Open});
    ArchiveUtil::Task().UpdateTasks();
    EXPECT_TRUE(ArchiveUtil::Task().allTasks.Contains(42));
    float attack = CharacterManager::currentGlobalGroup().atk;
    ArchiveUtil::Chip().allChips.Add(42, {42, 3});
    ArchiveUtil::Chip().EquipOrReplace(EquipPos::Left1, 42);
    ArchiveUtil::CircuitBoard().allNodes.Add(9901);
    ArchiveUtil::CharacterChanged();
    EXPECT_EQ(CharacterManager::currentGlobalGroup().atk, attack);
    ExpectLog("no chip 42");
    EXPECT_EQ(ArchiveUtil::Chip().UpgradeOrGetNewChip(42), nullptr);
}

TEST_F(ProgressTest, CountersKnowTheirPeriods) {
    RecordData& record = ArchiveUtil::Record();
    record.Insert("X", 5);
    record.Insert("X", 3);
    record.EndSum(RecTime::Round);
    const NumGroupOfTime& x = record.Query("X");
    EXPECT_EQ(std::vector({x.round.sum, x.round.min, x.round.max, x.daily.sum}), (std::vector{0.0f, 3.0f, 8.0f, 8.0f}));
    LevelNumber level(1, 1, LevelType::Challenge);
    EventRecord::OnLevelStar(level, 3);
    EventRecord::OnLevelStar(level, 2);
    EXPECT_EQ(record.Query("LevelStar_All_3").global.sum, 1);
    EXPECT_EQ(record.Query("LevelStar_Challenge_1_1_2").global.sum, 1);
}

TEST_F(ProgressTest, EveryKeyThatCountsMayBeAskedFor) {
    LevelNumber level = SceneController::GetLevels(LevelType::Challenge)[0];
    EventRecord::OnLevelStar(level, 3);
    EventRecord::OnLevelRevive(level);
    EventRecord::RankEnter(LevelType::Endless, 7);
    EventRecord::OnTaskComplete(Tb::Inst().TaskTb.Get(200001));
    EventRecord::OnPurchase(Tb::Inst().ShopItemTb.Get(10041));  // a main type without a name
    for (int times = 0; times < 2; ++times) ArchiveUtil::Chip().UpgradeOrGetNewChip(1001);
    ArchiveUtil::CircuitBoard().UnlockNode(105);
    EventRecord::OnAfkAward(true);
    EventRecord::UpdateTotalBall(SkillType::BombSkill, ElementType::Fire, 1);
    EventRecord::OnTriggerReflect(DamageType::Melt);
    EventRecord::OnBallAccelerat(2);
    EventRecord::OnCombo(1);
    for (const auto& [key, count] : ArchiveUtil::Record().Data) EXPECT_TRUE(KeyDef::CanBeCounted(key)) << key;
    for (const char* key :
         {"", "Combos", "Combo_All", "KillBrick", "KillBrick_", "KillBrick_Fire", "LevelVictory_MainLine_9_9", "LevelStar_All", "ChipGet_42"})
        EXPECT_FALSE(KeyDef::CanBeCounted(key)) << key;
}

// The calendar follows the player's own day, the seven gifts that of the server.
TEST_F(ProgressTest, ThereAreTwoMidnights) {
    engine::Clock::SetZoneOffset(9 * 3600);
    constexpr int MIDNIGHT = START + 7 * 3600;  // there; it is 15:00 UTC
    auto claimable = [this](int time) {
        SetTime(time);
        return std::pair(ArchiveUtil::CanActivitySignin(), ArchiveUtil::CanSignin().canNormalSignin);
    };
    SetTime(MIDNIGHT - 300);
    ArchiveUtil::ActivitySignin();
    ArchiveUtil::Signin(1, false);
    EXPECT_EQ(claimable(MIDNIGHT - 1), std::pair(false, false));
    EXPECT_EQ(claimable(MIDNIGHT + 300), std::pair(true, false));
    EXPECT_EQ(claimable(MIDNIGHT + 9 * 3600 - 1), std::pair(true, false));
    EXPECT_EQ(claimable(MIDNIGHT + 9 * 3600), std::pair(true, true));
}

TEST_F(ProgressTest, AnAdvertDoublesTheSignIn) {
    auto coins = [] { return ItemUtil::Count(ItemType::Coin); };
    int reward = Tb::Inst().DaliyRewardsTb.Get(1).Rewards.Items.Get(ItemType::Coin), before = coins();
    PaymentUtil::DealWithReward(RewardType::SigninDouble, "");
    EXPECT_EQ(coins(), before + 2 * reward);
    EXPECT_EQ(ArchiveUtil::PlayerData().signin.days, 1);
    EXPECT_FALSE(ArchiveUtil::CanSignin().canSignin);

    SetTime(START + DAY);
    ArchiveUtil::Signin(2, false);
    int diamonds = ItemUtil::Count(ItemType::Diamond);
    PaymentUtil::DealWithReward(RewardType::SigninDouble, "");
    EXPECT_EQ(ItemUtil::Count(ItemType::Diamond), diamonds + 10);
    EXPECT_EQ(ArchiveUtil::PlayerData().signin.days, 2);

    ArchiveUtil::Signin(7, false);  // the last day has its double, too
    PaymentUtil::DealWithReward(RewardType::SigninDouble, "");
    EXPECT_TRUE(ArchiveUtil::PlayerData().signin.isDouble);
}

TEST_F(ProgressTest, AnAdvertIsThePriceOfChestsAndNodes) {
    const auto* chest = Tb::Inst().ShopItemTb.SelectFinalItem(DisplayAreaType::NormalEggByAd);
    int left = chest->ArchiveData().limit;
    PaymentUtil::DealWithReward(RewardType::NormalEgg, std::to_string(chest->Id));
    EXPECT_EQ(ArchiveUtil::Chip().allChips.size(), 1u);
    EXPECT_EQ(chest->ArchiveData().limit, left - 1);
    SetTime(START + DAY);
    PaymentUtil::DealWithReward(RewardType::NormalEgg, std::to_string(chest->Id));
    EXPECT_EQ(chest->ArchiveData().limit, left - 1) << "what the last day sold doesn't count for the new one";
    PaymentUtil::DealWithReward(RewardType::UpgradeCircuit, "101");
    EXPECT_TRUE(ArchiveUtil::CircuitBoard().CheckUnlockable(102));
    EXPECT_EQ(ItemUtil::Count(ItemType::Coin), 1000);
    ExpectLog("RewardType(None) has not action");
    PaymentUtil::DealWithReward(RewardType::None, "");
}

TEST_F(ProgressTest, ARefusedPurchaseShowsNoReward) {
    struct Panels : PanelPort {
        Panels() { Install(this); }
        ~Panels() override { Install(nullptr); }
        bool OpenUI(std::string_view id, std::shared_ptr<BaseInfo>) override {
            rewards += id == "RewardPanel";
            return true;
        }
        int rewards = 0;
    } panels;
    const auto* chest = Tb::Inst().ShopItemTb.SelectFinalItem(DisplayAreaType::NormalEggByAd);
    int left = chest->ArchiveData().limit;
    for (int time = 0; time <= left; ++time) PaymentUtil::DealWithReward(RewardType::NormalEgg, std::to_string(chest->Id));
    EXPECT_EQ(panels.rewards, left);
}

TEST_F(ProgressTest, OrdersAreDeliveredEachForItself) {
    ExpectLog("expected kind:count, found \"broken\"");
    EXPECT_EQ(PaymentUtil::DealWithPayment(R"({"result":1,"payment_list":{
        "a":{"order_type":2,"reward_goodscount":1,"reward_goodsid":"broken"},
        "b":{"order_type":2,"reward_goodscount":1,"reward_goodsid":"500002:4"},
        "c":{"order_type":1}}})"),
              2);
    EXPECT_EQ(ItemUtil::Count(ItemType::Diamond), 4);
    EXPECT_FALSE(ArchiveUtil::PlayerData().metaData.deliveredOrders.Contains("c")) << "what was bought is delivered elsewhere";
}

TEST_F(ProgressTest, TheMoneyBoxFillsOnce) {
    EXPECT_EQ(ArchiveUtil::MoneyBoxGetProgress(), ArchiveUtil::MoneyBoxProgress());
    ArchiveUtil::UpdateActivityUnlock("MoneyBox", ArchiveUtil::NOW);
    EXPECT_TRUE(ArchiveUtil::CheckFirstUnlockActivity("MoneyBox"));
    EXPECT_FALSE(ArchiveUtil::CheckFirstUnlockActivity("MoneyBox"));
    ArchiveUtil::MoneyBoxAddDiamond(500);
    EXPECT_EQ(ArchiveUtil::MoneyBoxGetProgress().current, 100);
    EXPECT_TRUE(ArchiveUtil::HasBActivityData("OpenMoneyBox"));
    ArchiveUtil::MoneyBoxLevelUp();
    EXPECT_EQ(ArchiveUtil::MoneyBoxGetProgress().current, 40);
}

TEST_F(ProgressTest, StaminaStartsItsClockWhenItFirstDrops) {
    ArchiveUtil::AddVitality(5);
    SetTime(START + 500);
    ArchiveUtil::SubstractVitality(5);
    EXPECT_NE(ArchiveUtil::PlayerData().vitality.timestamp, START + 500);
    ArchiveUtil::SubstractVitality(5);
    EXPECT_EQ(ArchiveUtil::PlayerData().vitality.timestamp, START + 500);
}

TEST_F(ProgressTest, EveryNodeAndEveryChipIsFelt) {
    auto strength = [] {
        return engine::WriteJsonText(CharacterManager::currentGlobalGroup()) + engine::WriteJsonText(CharacterManager::currentCharacterBuffs());
    };
    for (const auto& node : Tb::Inst().CircuitBoardTb.DataList()) {
        std::string before = strength();
        ArchiveUtil::CircuitBoard().UnlockNode(node.Id);
        EXPECT_NE(strength(), before) << node.Id;
    }
    for (const auto& chip : Tb::Inst().ChipTb.DataList()) {
        std::string before = strength();
        ArchiveUtil::Chip().UpgradeOrGetNewChip(chip.Id);
        EXPECT_NE(strength(), before) << chip.Id << " helps a little from the drawer, too";
        before = strength();
        ArchiveUtil::Chip().EquipOrReplace(EquipPos::Left1, chip.Id);
        EXPECT_NE(strength(), before) << chip.Id;
        ArchiveUtil::Chip().RemoveEquip(EquipPos::Left1);
        EXPECT_EQ(strength(), before) << chip.Id;
    }
}

TEST_F(ProgressTest, EveryFeatureOpensWithWins) {
    EXPECT_TRUE(UnlockUtil::GetEntry(ExternalSystem::MainLineMode)->NeedUnlock());
    const auto* endless = UnlockUtil::GetEntry(ExternalSystem::EndlessMode);
    EXPECT_FALSE(endless->NeedUnlock());
    EXPECT_EQ(endless->UnlockHint(), "Opens after 8 wins");
    for (int win = 0; win < 8; ++win) EventRecord::OnLevelVictory(LevelNumber(1, 1, LevelType::MainLine));
    endless->CheckAndUnlock();
    EXPECT_TRUE(endless->IsUnlock());
    ExpectLog("Is Not Guiding + EndlessMode");
    endless->EndGuide();
}

TEST_F(ProgressTest, RookieTasksOpenDayByDayFromTheirActivity) {
    auto states = [](int day) {
        ArchiveUtil::Task().UpdateTasks();
        std::set<TaskState> found;
        for (const TaskData* task : ArchiveUtil::Task().AllTasksOfType(TaskType::SevenDay, day)) found.insert(task->curState);
        return found;
    };
    EXPECT_TRUE(ArchiveUtil::RefreshActivityUnlock("MainPanel").empty());
    EXPECT_EQ(states(1), std::set{TaskState::Locked}) << "the activity has not begun";
    for (int win = 0; win < 8; ++win) EventRecord::OnLevelVictory(LevelNumber(1, 1, LevelType::MainLine));
    EXPECT_TRUE(ArchiveUtil::RefreshActivityUnlock("MainPanel").empty()) << "its seven days begin when there is a screen for them";
    struct AllPanels : PanelPort {
        bool HasPanel(std::string_view) override { return true; }
    } panels;
    PanelPort::Install(&panels);
    std::vector<ExternalSystem> opened = ArchiveUtil::RefreshActivityUnlock("MainPanel");
    PanelPort::Install(nullptr);
    EXPECT_EQ(std::ranges::count(opened, ExternalSystem::SevenDayTask), 1);
    EXPECT_TRUE(ArchiveUtil::RefreshActivityUnlock("MainPanel").empty()) << "each opens once";
    EXPECT_FALSE(states(1).contains(TaskState::Locked));
    EXPECT_EQ(states(2), std::set{TaskState::Locked});
    SetTime(START + DAY);
    EXPECT_FALSE(states(2).contains(TaskState::Locked));
    SetTime(START + (Tb::Inst().Global.SevenDayDisplay + 1) * DAY);
    for (int day : {1, 7}) EXPECT_EQ(states(day), std::set{TaskState::Closed});
}

}  // namespace

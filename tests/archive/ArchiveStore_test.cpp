#include <fcntl.h>
#include <gtest/gtest.h>
#include <signal.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <filesystem>
#include <future>
#include <nlohmann/json.hpp>
#include <regex>

#include "archive/ItemGroup.h"
#include "archive/SerializeUtil.h"
#include "archive/tables/Tables.h"
#include "core/PanelPort.h"
#include "core/ProjectSetting.h"
#include "engine/system/Files.h"
#include "support/archive/GameTest.h"

using namespace Vantorel;

namespace {

using ArchiveStoreTest = test::GameTest;

TEST_F(ArchiveStoreTest, ANewPlayerLivesTodayBeforeAnybodyTellsTheTime) {
    Restart();
    EXPECT_EQ(GameUtil::Now().year, 2026);
    EXPECT_EQ(ArchiveUtil::PlayerData().CoinNumber, 1000);
    EXPECT_EQ(GameUtil::Now().year, 2026);
    ArchiveUtil::SetCoinNumber(7);
    Restart();
    EXPECT_EQ(ArchiveUtil::PlayerData().CoinNumber, 7);
}

TEST_F(ArchiveStoreTest, ARecordSurvivesARestartInItsOrder) {
    for (int id : {501, 502, 503}) ArchiveUtil::UpgradeCharaacterBuff({id, 0, 1});
    ArchiveUtil::PlayerData().CharacterBuffs.RemoveBuff({502, 0, 1});
    ArchiveUtil::UpgradeCharaacterBuff({511, 0, 1});
    ArchiveUtil::UnlockBuff(9);
    ArchiveUtil::InsertRecord("Combo", 5.5f, true);
    Restart();
    EXPECT_EQ(ProblemCount(), 0);
    std::vector<int> ids;
    for (const auto& [id, buff] : ArchiveUtil::PlayerData().CharacterBuffs) ids.push_back(id);
    EXPECT_EQ(ids, (std::vector{501, 503, 511}));
    EXPECT_EQ(ArchiveUtil::Record().Query("Combo").Query(RecTime::Global, RecVal::Sum), 5.5f);
}

// Checks levels, items, equipment, sign-ins, tasks, offers and tutorials after a restart, and in a copy from the server.
TEST_F(ArchiveStoreTest, WhatThePlayerHasStaysHis) {
    const cfg::Task::TaskEntry task = *Tb::Inst().TaskTb.Get(TaskType::Daily, 0).front(),
                               done = *Tb::Inst().TaskTb.Get(TaskType::Achievement, 0).front();
    auto offersLeft = [] { return Tb::Inst().ShopItemTb.SelectFinalItem(DisplayAreaType::DaliyShop5)->ArchiveData().limit; };
    ArchiveUtil::SetMaxLevel(2, 3);
    ArchiveUtil::LevelStars(LevelType::Challenge, "Challenge_1_1", 2);
    ArchiveUtil::SubstractVitality(7);
    ArchiveUtil::AddItem(ItemType::RareEgg, 4);
    ArchiveUtil::Chip().UpgradeOrGetNewChip(1001);
    ArchiveUtil::Chip().EquipOrReplace(EquipPos::Left2, 1001);
    ArchiveUtil::CircuitBoard().UnlockNode(101);
    ArchiveUtil::UpgradeAbility(UpgrageType::Normal);
    ArchiveUtil::UnlockSkin(CharacterSkin::FemaleDeath);
    ArchiveUtil::SwitchSkin(CharacterSkin::FemaleDeath);
    ArchiveUtil::Skill().UnlockSkill(CharacterSkill::ElementWind);
    ArchiveUtil::Skill().SelectSkill(CharacterSkill::ElementWind);
    ArchiveUtil::Signin(3, false);
    ArchiveUtil::ActivitySignin();
    ArchiveUtil::SetBActivityData("RookieTaskBox1", true);
    ArchiveUtil::UpdateActivityUnlock("RookieTask", ArchiveUtil::NOW);
    for (const auto& one : {task, done}) ArchiveUtil::InsertRecord(one.Complete.Query, one.Complete.Target, true);
    ArchiveUtil::Task().UpdateTasks();
    ASSERT_TRUE(ArchiveUtil::Task().CompleteTask(task.Id));
    int left = offersLeft();
    Tb::Inst().ShopItemTb.SelectFinalItem(DisplayAreaType::DaliyShop5)->UpdateArchiveAfterBuy();
    ArchiveUtil::FinishGuide("Chest");
    ArchiveUtil::UnlockSystemData().Unlock(ExternalSystem::Shop);

    auto check = [&](const char* where) {
        SCOPED_TRACE(where);
        const PlayerData& player = ArchiveUtil::PlayerData();
        EXPECT_EQ(std::pair(player.MaxMajorLevel, player.MaxSubLevel), std::pair(2, 3));
        EXPECT_EQ(ArchiveUtil::LevelStarsCount("Challenge_1_1"), 2);
        EXPECT_EQ(player.vitality.vit, 23);
        EXPECT_EQ(ItemUtil::Count(ItemType::RareEgg), 4);
        EXPECT_EQ(ArchiveUtil::Chip().equippedChips.Get(EquipPos::Left2), 1001);
        EXPECT_TRUE(ArchiveUtil::CircuitBoard().IsUnlocked(101));
        EXPECT_EQ(ArchiveUtil::AbilityLevel(UpgrageType::Normal), 1);
        EXPECT_EQ(player.character.skin.selectedSkin, CharacterSkin::FemaleDeath);
        EXPECT_EQ(ArchiveUtil::Skill().currentSelect, CharacterSkill::ElementWind);
        EXPECT_EQ(player.signin.days, 3);
        EXPECT_FALSE(ArchiveUtil::CanSignin().canNormalSignin || ArchiveUtil::CanActivitySignin()) << "claimed today";
        EXPECT_TRUE(ArchiveUtil::HasBActivityData("RookieTaskBox1"));
        EXPECT_EQ(ArchiveUtil::RookieTaskUnlockDay(), 1);
        ArchiveUtil::Task().UpdateTasks();
        EXPECT_EQ(ArchiveUtil::Task().allTasks.Find(task.Id)->curState, TaskState::Complete);
        EXPECT_EQ(ArchiveUtil::Task().allTasks.Find(done.Id)->curState, TaskState::Success);
        EXPECT_TRUE(ArchiveUtil::UnlockSystemData().IsUnlock(ExternalSystem::Shop));
        EXPECT_EQ(offersLeft(), left - 1);
        EXPECT_TRUE(ArchiveUtil::HasGuideFinished("Chest"));
    };
    check("before");
    Restart();
    SetTime(START + 60);
    check("after a restart");
    PlayerData copy;
    copy.LoadFromJson(ArchiveUtil::PlayerData().ToJson());
    ArchiveUtil::ReplaceLocalSaving(copy);
    check("from the server");
}

TEST_F(ArchiveStoreTest, ADamagedFileIsKeptAndTheLastGoodOneGoesOn) {
    auto damage = [](std::string from, std::string to) {
        std::string text = engine::ReadFile(engine::FileRoot::Data, "playerdata").value();
        size_t at = text.find(from);
        ASSERT_NE(at, std::string::npos);
        ASSERT_TRUE(engine::WriteSafely("playerdata", text.replace(at, from.size(), to)));
    };
    ArchiveUtil::SetCoinNumber(123456);
    Restart();
    EXPECT_EQ(ArchiveUtil::PlayerData().CoinNumber, 123456);
    for (int time : {1, 2}) {
        ArchiveUtil::SetCoinNumber(777);
        damage("777", "977");
        Restart();
        ExpectLog("checksum");
        EXPECT_EQ(ArchiveUtil::PlayerData().CoinNumber, 123456) << "not the newest, but not a new player either";
        EXPECT_TRUE(engine::FileExists(engine::FileRoot::Data, "playerdata.bad" + std::to_string(time)));
        ASSERT_TRUE(engine::WriteSafely("playerdata", engine::ReadFile(engine::FileRoot::Data, "playerdata.last").value()));
    }

    damage(",\"checksum\":", ",\"before\":");  // files of older versions have no checksum
    Restart();
    EXPECT_EQ(ArchiveUtil::PlayerData().CoinNumber, 123456);
    ArchiveUtil::SaveLocally(true);
    damage("123456", "923456");
    damage(",\"checksum\":", ",\"before\":");
    Restart();
    ExpectLog("Hash");
    EXPECT_EQ(ArchiveUtil::PlayerData().CoinNumber, 123456);
}

TEST_F(ArchiveStoreTest, ADeveloperMayEditHisRecord) {
    ArchiveUtil::SetCoinNumber(777);
    std::string text = engine::ReadFile(engine::FileRoot::Data, "playerdata").value();
    ASSERT_TRUE(engine::WriteSafely("playerdata", text.replace(text.find("777"), 3, "977")));
    Restart();
    ProjectSetting::Get().offline = true;
    EXPECT_EQ(ArchiveUtil::PlayerData().CoinNumber, 977);
}

TEST_F(ArchiveStoreTest, AFileThatCannotBeReadNowIsNoNewPlayer) {
    ArchiveUtil::SetCoinNumber(5);
    std::filesystem::path file = engine::FilePath(engine::FileRoot::Data, "playerdata"), away = file.string() + ".away";
    std::filesystem::rename(file, away);
    std::filesystem::create_symlink("/proc/self/mem", file);  // a file that exists but cannot be read
    Restart();
    EXPECT_THROW(ArchiveUtil::PlayerData(), std::runtime_error);
    std::filesystem::rename(away, file);
    EXPECT_EQ(ArchiveUtil::PlayerData().CoinNumber, 5);
}

TEST_F(ArchiveStoreTest, APlayerHearsThatNothingIsSaved) {
    struct Hints : PanelPort {
        Hints() { Install(this); }
        ~Hints() override { Install(nullptr); }
        void OpenFlyHint(std::string_view content, bool, float) override { heard.emplace_back(content); }
        std::vector<std::string> heard;
    } hints;
    std::filesystem::create_directories(engine::FilePath(engine::FileRoot::Data, "playerdata.new") + "/in the way");
    for (size_t minute = 1; minute <= 2; ++minute) {
        for (const char* line : {"cannot write", "cannot be written", "cannot write", "cannot be written"}) ExpectLog(line);
        ArchiveUtil::SetCoinNumber(5), ArchiveUtil::SetCoinNumber(6);
        EXPECT_EQ(hints.heard, std::vector<std::string>(minute, "not_saved"));
        Step(1, 61);
    }
}

// Opening a pipe waits until somebody writes to it: a slow disk.
TEST_F(ArchiveStoreTest, OnlyWhoLeavesWaitsForASlowDisk) {
    ArchiveUtil::SetCoinNumber(5);
    const std::string file = engine::FilePath(engine::FileRoot::Data, "playerdata");
    std::filesystem::remove(file);
    ASSERT_EQ(mkfifo(file.c_str(), 0600), 0);
    std::promise<void> playing;
    std::atomic<bool> isWritten = false;
    auto disk = std::async(std::launch::async, [&] {
        const bool isPlaying = playing.get_future().wait_for(std::chrono::seconds(10)) == std::future_status::ready;
        usleep(20'000);
        isWritten = true;
        return std::pair(isPlaying, open(file.c_str(), O_RDWR | O_CLOEXEC));
    });
    Step(1, 1);
    ArchiveUtil::SyncToDisk(ArchiveUtil::DiskSync::WhenDue);
    playing.set_value();
    ArchiveUtil::SyncToDisk(ArchiveUtil::DiskSync::Now);
    EXPECT_TRUE(isWritten);
    const auto [isPlaying, end] = disk.get();
    EXPECT_TRUE(isPlaying);
    close(end);
}

TEST_F(ArchiveStoreTest, SavesAndHashesOutliveANewField) {
    struct Later : MetaData {
        int skips = 3;
        void ListFields(engine::FieldList& list) {
            MetaData::ListFields(list);
            list.Add("skips", skips);
            list.OmitDefault("skips");
        }
    };
    MetaData today;
    today.rareEggCnt = 2;
    today.levelVictory.Add("MainLine_1_1", 1);
    Later later;
    engine::ReadJsonText(today.PlainText(), later, engine::ReadRules::REPLACE, "");
    EXPECT_EQ(later.PlainText(engine::FieldsOf<Later>()), today.PlainText()) << "the same text, so the same hash";
    later.skips = 4;
    MetaData back;
    engine::ReadJsonText(later.PlainText(engine::FieldsOf<Later>()), back, engine::ReadRules::REPLACE, "");
    EXPECT_EQ(back.PlainText(), today.PlainText());
}

TEST_F(ArchiveStoreTest, ARewardIsSavedOnce) {
    auto saves = [] { return ArchiveUtil::PlayerData().metaData.history.saves.begin()->second; };
    ArchiveUtil::SetCoinNumber(1);
    const int before = saves();
    ItemGroup::LoadFromString(std::to_string(static_cast<int>(ItemType::Coin)) + ":5").Get(false, "");
    EXPECT_EQ(saves(), before + 1);
}

// The game may be killed at any moment. Then the next start must load either the old record or the new one.
TEST_F(ArchiveStoreTest, AHundredKillsWhileSaving) {
    ArchiveUtil::SetCoinNumber(1);
    int reached = 1;
    for (int kill = 0; kill < 100; ++kill) {
        int saved[2];
        ASSERT_EQ(pipe(saved), 0);
        pid_t child = fork();
        if (child == 0) {
            ArchiveUtil::SetCoinNumber(reached + 1);
            if (write(saved[1], "s", 1) != 1) _exit(1);
            for (int coins = reached + 1;;) ArchiveUtil::SetCoinNumber(++coins);
        }
        close(saved[1]);
        char sign;
        ASSERT_EQ(read(saved[0], &sign, 1), 1);  // waits until the child saves, however busy the machine is
        close(saved[0]);
        usleep(static_cast<useconds_t>(37 * kill));
        ::kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        Restart();
        int found = ArchiveUtil::PlayerData().CoinNumber;
        ASSERT_GT(found, reached);
        ASSERT_EQ(ProblemCount(), 0) << "after kill " << kill;
        reached = found;
    }
}

TEST_F(ArchiveStoreTest, ARecordKeepsItsMeaningAndItsHashForEver) {
    EXPECT_EQ(HashText("MainLine_1_1 äöü 123"), 689702499);
    PlayerData record;
    engine::ReadJsonText(R"({"sync_timestamp":1767600000,"MaxMajorLevel":2,"CoinNumber":1000,"CharacterBuffs":{"buffs":[[501,{"id":501,"count":1}]]},
        "UnlockSkills":[4],"UnlockBuffs":[9],"ViewedBuffs":[9],"vitality":{"vit":23,"timestamp":1767600000},"signin":{"days":3},
        "items":{"Dict":[[500202,4]]},"shop":{"ItemInfo":[[10005,[1767600000,0,10005,0]]]},"abilities":{"Dict":[[1,1]]},"metaData":{
        "levelVictory":{"MainLine_1_1":1},"finishedGuide":["Chest"],"afkData":{"limit":1},"history":{"saves":{"0a2043f8":25}}},"character":{
        "chip":{"allChips":[[1001,{"id":1001,"level":2}]],"equippedChips":[[3,1001]]},"circuitBoard":{"allNodes":[101]},
        "skill":{"currentAllSkill":[1],"currentSelect":4},"skin":{"unlockedSkins":[2],"viewedSkins":[2],"selectedSkin":3}},"task":{
        "allTasks":[[200005,{"id":200005,"curState":4}]]},"firstLoginTimestamp":1767600000,"lastLoginTimestamp":1767600000})",
                         record, engine::ReadRules::REPLACE, "");
    // Records hold the numbers of enumerators. A new one between others would swap what players own.
    EXPECT_EQ(record.UnlockSkills[0], PropsType::FinalSkill);
    EXPECT_EQ(record.character.skill.currentSelect, CharacterSkill::ElementThunder);
    EXPECT_EQ(record.character.skin.selectedSkin, CharacterSkin::FemaleDeath);
    EXPECT_EQ(record.GetHash(), 2084764185) << "all players would lose their records. Add new fields to `MetaData`, with `OmitDefault`";
}

TEST_F(ArchiveStoreTest, TheServerFormComesBack) {
    ArchiveUtil::Chip().UpgradeOrGetNewChip(1001);
    ArchiveUtil::AddItem(ItemType::Diamond, 3);
    ArchiveUtil::LevelVictory("MainLine_1_1");
    ArchiveUtil::UpgradeAbility(UpgrageType::Rare);
    ArchiveUtil::Task().UpdateTasks();
    engine::Json json = ArchiveUtil::PlayerData().ToJson();
    EXPECT_EQ(json.begin().key(), "sync_timestamp");
    EXPECT_TRUE(json["FirstLogin"].is_string());
    PlayerData copy;
    copy.LoadFromJson(json);
    EXPECT_EQ(engine::JsonText(copy.ToJson()), engine::JsonText(json));
    json.erase("Shop");
    EXPECT_ANY_THROW(copy.LoadFromJson(json));
}

/// Sets all numbers of a record to `value`, and its flags, and adds something to each of its lists and maps.
void Fill(const engine::FieldType& type, void* at, int value) {
    if (auto* record = dynamic_cast<const engine::RecordType*>(&type)) {
        for (const engine::Field& field : record->Table().Fields())
            if (field.name != "id") Fill(*field.type, field.In(at), value);  // an id is the same number as its key
    } else if (auto* map = dynamic_cast<const engine::MapType*>(&type)) {
        EXPECT_TRUE(map->Insert(at, [&](void*, void* entry) { return Fill(map->Value(), entry, value), true; }));
    } else if (auto* list = dynamic_cast<const engine::SequenceType*>(&type)) {
        static_cast<void>(list->Append(at, [](void*) { return true; }));  // false for a fixed array
    } else if (auto* number = dynamic_cast<const engine::IntegerType*>(&type)) {
        EXPECT_TRUE(number->Set(at, value));
    } else if (auto* kind = dynamic_cast<const engine::EnumerationType*>(&type)) {
        kind->Set(at, kind->Get(at) + 1);
    } else if (type.kind == engine::FieldKind::Boolean) {
        engine::BooleanType::Value(at) = true;
    }
}

TEST_F(ArchiveStoreTest, TheServerKeepsEverything) {
    PlayerData player, copy;
    Fill(engine::FieldTypeOf<PlayerData>(), &player, 7);
    player.task.weekTimestamp = player.task.timestamp;  // the only number that isn't sent
    copy.LoadFromJson(player.ToJson());
    for (const engine::Field& field : engine::FieldsOf<PlayerData>().Fields())
        EXPECT_EQ(engine::JsonText(engine::WriteField(*field.type, field.In(&copy))),
                  engine::JsonText(engine::WriteField(*field.type, field.In(&player))))
            << field.name << ": a part isn't in the server's form. Add new fields to `MetaData`, which the server keeps as a whole";
}

TEST_F(ArchiveStoreTest, NoMomentStaysInTheFuture) {
    PlayerData player;
    Fill(engine::FieldTypeOf<PlayerData>(), &player, START + DAY);
    player.Complemented();
    static const std::regex MOMENTS(R"re("(\w*[tT]imestamp)":(\d+))re");
    const std::string text = engine::WriteJsonText(player);
    for (std::sregex_iterator moment(text.begin(), text.end(), MOMENTS), end; moment != end; ++moment)
        EXPECT_LE(std::stoi((*moment)[2]), START) << (*moment)[1] << ": `PlayerData::HealMoments` doesn't know it";
}

TEST_F(ArchiveStoreTest, ADamagedCopyGivesWayToTheShippedOne) {
    auto shipped = [](std::string text) { engine::SetFileText(engine::FileRoot::Content, "box", SerializeUtil::CompressString(text)); };
    shipped(R"({"diamondCnt":2})");
    for (std::string copy :
         {std::string("no gzip"), SerializeUtil::CompressString("{"), SerializeUtil::CompressString(R"({"level":9,"diamondCnt":"many"})")}) {
        ASSERT_TRUE(engine::WriteSafely("box", copy));
        MoneyBoxData box{1, 1, 1};
        ExpectLog("box");
        EXPECT_TRUE(SerializeUtil::TryLoadZipObject("box", box));
        EXPECT_EQ(std::vector({box.level, box.diamondCnt, box.successTimestamp}), (std::vector{1, 2, 1}));
    }
    ASSERT_TRUE(SerializeUtil::SaveZip("box", MoneyBoxData{3, 3, 3}));
    MoneyBoxData box;
    EXPECT_TRUE(SerializeUtil::TryLoadZipObject("box", box));
    EXPECT_EQ(box.level, 3);
}

TEST_F(ArchiveStoreTest, TextsOfTheCharacter) {
    EXPECT_EQ(CharacterArchive().ToString(), "1|1&||&&2;2;2");
    EXPECT_EQ(SkillArchive::LoadFromString("3|0").ToString(), "1;3|1");
    EXPECT_EQ(SkinData::LoadFromString("3;3;3").ToString(), "2:3;3;2:3");
    EXPECT_EQ(ChipArchive::LoadFromString("3:3000;3:3002|1:3;2:0|3;4").ToString(), "3:3000|1:3;2:0|3;4");
    EXPECT_EQ(ItemGroup::LoadFromString("500001:5;500001:7").ToString(), "500001:12");
    EXPECT_ANY_THROW(static_cast<void>(ItemGroup::LoadFromString("500001:5;")));
}

TEST_F(ArchiveStoreTest, TheBoardOpensFromNodeToNode) {
    CircuitBoardArchive& board = ArchiveUtil::CircuitBoard();
    EXPECT_TRUE(board.CheckUnlockable(101));
    EXPECT_FALSE(board.CheckUnlockable(102));
    board.UnlockNode(101);
    for (int node : {102, 103, 105}) EXPECT_TRUE(board.CheckUnlockable(node));
    EXPECT_FALSE(board.CheckUnlockable(201));
    board.UnlockNode(103);
    EXPECT_TRUE(board.CheckUnlockable(201));
    ExpectLog("Already Unlock Node 101");
    board.UnlockNode(101);
}

TEST_F(ArchiveStoreTest, TheCollectionHoldsWhatTheBoardGives) {
    constexpr int NODE = 305, MELT = 203;
    EXPECT_FALSE(ArchiveUtil::HasBuffUnlocked(MELT));
    ArchiveUtil::CircuitBoard().UnlockNode(NODE);
    EXPECT_TRUE(ArchiveUtil::HasBuffUnlocked(MELT));
}

}  // namespace

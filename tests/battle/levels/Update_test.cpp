// Fetches newer levels from the content server: the game uses them only if all have arrived.

#include <map>

#include "archive/SceneController.h"
#include "archive/SerializeUtil.h"
#include "battle/GameManager.h"
#include "battle/levels/LevelUpdate.h"
#include "core/HttpConst.h"
#include "core/PlatformPort.h"
#include "support/archive/GameTest.h"

using namespace Vantorel;

namespace {

/// Stands in for the content server. `files`: the files that it offers, by their paths.
struct Server : PlatformPort {
    std::map<std::string, std::string> files;
    std::string slowFile;  ///< downloads of this file end only when the test calls `late`
    std::vector<std::function<void()>> late;
    void Download(std::string url, std::string path, std::function<void(std::string, std::string)> onComplete,
                  std::function<void()> onFailure) override {
        auto file = files.find(url.substr(HttpConst::contentUrl("").size()));
        if (file != files.end() && file->first == slowFile) {
            ASSERT_TRUE(engine::WriteSafely(path, file->second));
            return late.push_back([=] { onComplete("/" + path, path); });
        }
        if (file == files.end()) return onFailure();
        ASSERT_TRUE(engine::WriteSafely(path, file->second));
        onComplete("/" + path, path);
    }
    template <class T>
    void Put(const std::string& path, const T& object) {
        files[path] = engine::Pack(engine::WriteJsonText(object));
    }
};

class Update : public test::GameTest {
protected:
    Update() {
        PlatformPort::Install(&server);
        before = SceneController::LoadPath();
        SubLevel::PlanSelectConfig plans;
        plans.timestamp = 100;
        plans.allPaths = {{"Next", 1, 0}};
        server.Put("ConfigDatas/RuntimeLoad/PlanConfig", plans);
        levels.timestamp = 100;
        levels.mainLine = {LevelNumber(1, 1, LevelType::MainLine, 100), LevelNumber(1, 2, LevelType::MainLine, 100)};
    }
    ~Update() override { PlatformPort::Install(nullptr); }
    Server server;
    SubLevel::RuntimeLoadConfig levels;
    std::string before;
    static constexpr const char* NEXT = "ConfigDatas/RuntimeLoad/Next";
};

}  // namespace

TEST_F(Update, ANewPlanIsPlayedOnlyWhenAllItsLevelsAreThere) {
    server.Put(std::string(NEXT) + "/RuntimeLoadConfig", levels);
    server.Put(std::string(NEXT) + "/MainLine_1_1", SubLevel::PlanInfo());
    LevelUpdate::TryUpdatePlan();
    EXPECT_FALSE(LevelUpdate::isUpdating());
    EXPECT_EQ(SceneController::LoadPath(), before) << "the second level is missing";
    EXPECT_GT(SceneController::GetLevels(LevelType::MainLine).size(), 2u);

    server.Put(std::string(NEXT) + "/MainLine_1_2", SubLevel::PlanInfo());
    LevelUpdate::TryUpdatePlan();
    EXPECT_EQ(SceneController::LoadPath(), NEXT);
    EXPECT_EQ(SceneController::GetLevels(LevelType::MainLine).size(), 2u);
}

TEST_F(Update, ChallengesEndlessAndGoldRushesComeToo) {
    std::vector<std::string> names = {"MainLine_1_1", "MainLine_1_2"};
    for (auto [list, type] :
         {std::pair(&levels.challenge, LevelType::Challenge), {&levels.endless, LevelType::Endless}, {&levels.bonus, LevelType::Bonus}})
        names.push_back(list->emplace_back(1, 1, type, 100).name);
    server.Put(std::string(NEXT) + "/RuntimeLoadConfig", levels);
    for (const std::string& name : names) server.Put(std::string(NEXT) + "/" + name, SubLevel::PlanInfo());
    LevelUpdate::TryUpdatePlan();
    EXPECT_EQ(SceneController::LoadPath(), NEXT);
    for (const std::string& name : names) EXPECT_TRUE(engine::FileExists(engine::FileRoot::Data, std::string(NEXT) + "/" + name)) << name;
}

TEST_F(Update, ARunningBattleKeepsItsLevel) {
    server.Put(std::string(NEXT) + "/RuntimeLoadConfig", levels);
    for (const LevelNumber& level : levels.mainLine) server.Put(std::string(NEXT) + "/" + level.name, SubLevel::PlanInfo());
    SceneController::SelectLevel(5);
    const std::string level = SceneController::CurrentLevel().name;
    engine::MakeObject("Battle").Add<GameManager>();
    LevelUpdate::TryUpdatePlan();
    EXPECT_EQ(SceneController::CurrentLevel().name, level);
    Restart();
    EXPECT_EQ(SceneController::LoadPath(), NEXT);
}

TEST_F(Update, ABrokenFileLeavesTheOldPlanWhole) {
    for (const char* broken : {"/MainLine_1_2", "/RuntimeLoadConfig"}) {
        server.Put(std::string(NEXT) + "/RuntimeLoadConfig", levels);
        server.Put(std::string(NEXT) + "/MainLine_1_1", SubLevel::PlanInfo());
        server.files[std::string(NEXT) + broken] = "<html>";
        ExpectLog(broken);
        ExpectLog("Try Load Error");
        LevelUpdate::TryUpdatePlan();
        EXPECT_FALSE(LevelUpdate::isUpdating());
        EXPECT_EQ(SceneController::LoadPath(), before);
        EXPECT_FALSE(engine::FileExists(engine::FileRoot::Data, std::string(NEXT) + "/MainLine_1_1"));
    }
}

TEST_F(Update, AListWithoutLevelsLeavesTheOldPlan) {
    levels.mainLine.clear();
    for (int version : {0, 100}) {
        levels.timestamp = version;
        server.Put(std::string(NEXT) + "/RuntimeLoadConfig", levels);
        LevelUpdate::TryUpdatePlan();
        EXPECT_FALSE(LevelUpdate::isUpdating());
        EXPECT_EQ(SceneController::LoadPath(), before);
        Restart();
        PlatformPort::Install(&server);
        EXPECT_GT(SceneController::GetLevels(LevelType::MainLine).size(), 2u);
    }
}

TEST_F(Update, AnAnswerToAnEndedUpdateMeansNothingToTheNext) {
    server.Put(std::string(NEXT) + "/RuntimeLoadConfig", levels);
    server.Put(std::string(NEXT) + "/MainLine_1_1", SubLevel::PlanInfo());
    server.slowFile = std::string(NEXT) + "/MainLine_1_1";
    for (int attempt = 0; attempt < 20; ++attempt) LevelUpdate::TryUpdatePlan();
    EXPECT_FALSE(LevelUpdate::isUpdating()) << "the second level is missing";

    server.Put(std::string(NEXT) + "/MainLine_1_2", SubLevel::PlanInfo());
    LevelUpdate::TryUpdatePlan();
    auto answer = server.late.back();
    server.late.pop_back();
    for (auto& late : server.late) late();
    EXPECT_TRUE(LevelUpdate::isUpdating());
    answer();
    EXPECT_EQ(SceneController::LoadPath(), NEXT);
}

TEST_F(Update, NamesThatLeadElsewhereEndIt) {
    levels.mainLine[1].name = "../../playerdata";
    server.Put(std::string(NEXT) + "/RuntimeLoadConfig", levels);
    ExpectLog("refused");
    LevelUpdate::TryUpdatePlan();
    EXPECT_FALSE(LevelUpdate::isUpdating());
    EXPECT_EQ(SceneController::LoadPath(), before);
}

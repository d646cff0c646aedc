// Battles that the automatic player plays by a plan: which levels, how often, and the tables of results.

#include "battle/levels/TestPlan.h"

#include <fmt/core.h>
#include <gmock/gmock.h>
#include <zip.h>

#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/base/Json.h"
#include "support/battle/BattleTest.h"

using namespace Vantorel;
using testing::HasSubstr;
namespace fs = std::filesystem;

namespace {

class Plan : public test::BattleTest {
protected:
    Plan() : home_(fs::current_path()) {
        fs::create_directories(Settings().dataFolder);
        fs::current_path(Settings().dataFolder);  // results are written to the working directory
    }
    ~Plan() override { fs::current_path(home_); }

    /// Writes a workbook with one sheet, and returns its name. `cells` are names such as "B2" with their texts.
    static std::string Workbook(const std::vector<std::pair<std::string, std::string>>& cells) {
        std::string rows;
        for (const auto& [place, text] : cells)
            rows += fmt::format(R"(<row r="{}"><c r="{}" t="inlineStr"><is><t>{}</t></is></c></row>)", place.substr(1), place, text);
        const std::pair<const char*, std::string> parts[] = {
            {"xl/workbook.xml", R"(<workbook><sheets><sheet name="Tests" r:id="r1"/></sheets></workbook>)"},
            {"xl/_rels/workbook.xml.rels", R"(<R><Relationship Id="r1" Target="worksheets/1.xml"/></R>)"},
            {"xl/worksheets/1.xml", "<w><sheetData>" + rows + "</sheetData></w>"},
        };
        fs::remove("plan.xlsx");
        zip_t* archive = zip_open("plan.xlsx", ZIP_CREATE, nullptr);
        for (const auto& [name, text] : parts) zip_file_add(archive, name, zip_source_buffer(archive, text.data(), text.size(), 0), 0);
        zip_close(archive);
        return "plan.xlsx";
    }
    /// Returns the texts of all result tables.
    static std::vector<std::string> Tables() {
        std::vector<std::string> texts;
        for (const auto& file : fs::directory_iterator(fs::path(AUTO_PLAY_FOLDER))) {
            std::ostringstream text;
            text << std::ifstream(file.path()).rdbuf();
            texts.push_back(text.str());
        }
        return texts;
    }

private:
    fs::path home_;
};

}  // namespace

TEST_F(Plan, PlaysEachLevelAsOftenAsTheWorkbookSaysAndWritesATableForEachTest) {
    TestPlan plan = TestPlan::Read(Workbook({{"B1", "7,2"},
                                             {"B4", "2"},
                                             {"C4", "0"},
                                             {"E4", "1"},
                                             {"I4", "0"},
                                             {"J4", "1"},
                                             {"B5", "7"},
                                             {"C5", "3, 5"},
                                             {"E5", "2,1"},
                                             {"I5", "5"},
                                             {"J5", "2"},
                                             {"B6", "9"}}));
    std::vector<int> played;
    while (plan.Next()) {
        played.push_back(plan.Level());
        AutoPlayLog& run = plan.CurrentLog(plan.Level());
        run.endRound = 10;
        run.totalDamage = played.size() == 1 ? 100 : 300;
        run.victory = played.size() == 1;
        EXPECT_EQ(plan.Test().aimMode, played.size() < 4 ? AutoTestGame::Aim::BestOfSweep : AutoTestGame::Aim::Up);
        if (played.size() != 3) continue;
        ASSERT_EQ(Tables().size(), 1u) << "after the first level";
        EXPECT_THAT(Tables()[0], HasSubstr("关卡id_测试次数,MainLine_1_4_1,MainLine_1_4_2\n"));
        EXPECT_THAT(Tables()[0], HasSubstr("最终结果,True,False\n"));
        EXPECT_THAT(Tables()[0], HasSubstr("平均胜率,0.5\n"));
        EXPECT_THAT(Tables()[0], HasSubstr("总伤害的平均数,200\n总伤害的方差,10000\n"));
    }
    EXPECT_EQ(played, (std::vector<int>{3, 3, 5, 0}));
    std::vector<std::string> tables = Tables();
    ASSERT_EQ(tables.size(), 2u);
    const std::string& first = tables[tables[0].find("MainLine_1_4") == std::string::npos];
    EXPECT_THAT(first, HasSubstr("关卡id,MainLine_1_4\n")) << "it holds all levels of the test";
    EXPECT_THAT(first, HasSubstr("关卡id,MainLine_1_6\n"));
}

TEST_F(Plan, AWrongCellIsNamed) {
    struct {
        std::vector<std::pair<std::string, std::string>> cells;
        const char* problem;
    } cases[] = {{{{"B1", "1"}}, "cell B1: there is no row with the id 1"},
                 {{{"B1", "one"}}, "cell B1: expected whole numbers"},
                 {{{"B1", "1"}, {"B4", "1"}, {"C4", "99"}, {"E4", "1"}, {"I4", "5"}, {"J4", "2"}}, "cell C4: expected numbers of levels from 0"},
                 {{{"B1", "1"}, {"B4", "1"}, {"C4", "1,2"}, {"E4", "1"}, {"I4", "5"}, {"J4", "2"}}, "cell E4: expected one number for each level"}};
    for (const auto& c : cases) {
        try {
            static_cast<void>(TestPlan::Read(Workbook(c.cells)));
            ADD_FAILURE() << c.problem;
        } catch (const engine::DataError& problem) {
            EXPECT_THAT(problem.what(), HasSubstr(c.problem));
        }
    }
}

TEST_F(Plan, WhoCannotBeHurtCountsWhatWouldHave) {
    AutoPlayGame::AutoPlay(true);
    Put(BrickType::SimpleBrick, BrickManager::ROWS, 2);
    Put(BrickType::SimpleBrick, 3, 5);
    int health = Character::Instance()->PlayerHealth();
    SettleOnce();
    EXPECT_EQ(Character::Instance()->PlayerHealth(), health);
    const auto& log = AutoPlayGame::CurrentLog();
    EXPECT_EQ(log.dieTime, 1);
    EXPECT_EQ(log.playRound, 1);
    EXPECT_EQ(log.totalBrickCnt, 1);
    EXPECT_EQ(log.lowBrickCnt, 0);
}

#include "battle/levels/TestPlan.h"

#include <fmt/core.h>

#include <algorithm>
#include <cmath>

#include "archive/SceneController.h"
#include "engine/base/Json.h"
#include "engine/base/Text.h"
#include "engine/system/Spreadsheet.h"

namespace Vantorel {

// --- The workbook ---

namespace {

/// One sheet, its numbers checked.
class Sheet {
public:
    Sheet(const std::string& file, const std::string& name) : file_(file), name_(name), cells_(engine::Spreadsheet::Read(file, name)) {}

    int Rows() const { return cells_.Rows(); }
    bool IsEmpty(int row, int column) const { return cells_.Cell(row, column).empty(); }
    std::vector<int> Numbers(int row, int column) const {
        std::vector<int> numbers;
        for (std::string text : engine::Split(cells_.Cell(row, column), ',')) {
            std::erase(text, ' ');
            auto number = engine::ParseInteger(text);
            if (!number) Fail(row, column, "expected whole numbers, separated by commas, not \"" + cells_.Cell(row, column) + "\"");
            numbers.push_back(engine::ToInt(static_cast<double>(*number)));
        }
        return numbers;
    }
    int Number(int row, int column) const { return Numbers(row, column).front(); }
    [[noreturn]] void Fail(int row, int column, const std::string& problem) const {
        throw engine::DataError(file_, fmt::format("{}, cell {}{}", name_, static_cast<char>('A' + column), row + 1), problem);
    }

private:
    std::string file_, name_;
    engine::Spreadsheet cells_;
};

constexpr int ID = 1, LEVELS = 2, RUNS = 4, AIM = 8, PICK = 9;

AutoTestData ReadTest(const Sheet& sheet, int row) {
    AutoTestData test{.levelList = sheet.Numbers(row, LEVELS),
                      .testCount = sheet.Numbers(row, RUNS),
                      .aimMode = static_cast<AutoTestGame::Aim>(sheet.Number(row, AIM)),
                      .chooseMode = static_cast<AutoTestGame::Choice>(sheet.Number(row, PICK))};
    int known = static_cast<int>(SceneController::GetLevels(LevelType::MainLine).size());
    if (std::ranges::any_of(test.levelList, [known](int level) { return level < 0 || level >= known; }))
        sheet.Fail(row, LEVELS, fmt::format("expected numbers of levels from 0 to {}", known - 1));
    if (test.testCount.size() != test.levelList.size()) sheet.Fail(row, RUNS, "expected one number for each level");
    return test;
}

}  // namespace

TestPlan TestPlan::Read(const std::string& file) {
    constexpr int FIRST_TEST = 3;
    TestPlan plan;
    for (const std::string& name : engine::Spreadsheet::SheetNames(file)) {
        Sheet sheet(file, name);
        plan.testIDList_ = sheet.Numbers(0, ID);
        plan.autoTestDataMap_.clear();
        for (int row = FIRST_TEST; row < sheet.Rows(); ++row) {
            if (sheet.IsEmpty(row, ID)) continue;
            int id = sheet.Number(row, ID);
            if (std::ranges::find(plan.testIDList_, id) != plan.testIDList_.end()) plan.autoTestDataMap_[id] = ReadTest(sheet, row);
        }
        for (int id : plan.testIDList_)
            if (!plan.autoTestDataMap_.contains(id)) sheet.Fail(0, ID, fmt::format("there is no row with the id {}", id));
    }
    plan.testIDIndex_ = plan.testLevelIndex_ = plan.testCount_ = -1;
    return plan;
}

// --- One battle after the other ---

bool TestPlan::Next() {
    ++testCount_;
    bool isLevelDone = testLevelIndex_ == -1 || testCount_ >= Test().testCount[static_cast<size_t>(testLevelIndex_)];
    if (!isLevelDone) return true;
    WriteLevelLog();
    ++testLevelIndex_;
    testCount_ = 0;
    if (testIDIndex_ != -1 && testLevelIndex_ < static_cast<int>(Test().levelList.size())) return true;

    ++testIDIndex_;
    testLevelIndex_ = 0;
    logMap_.Clear();
    if (testIDIndex_ >= static_cast<int>(testIDList_.size())) return false;
    fileName_ = fmt::format("{}_{}.csv", AutoPlayTime(), testIDList_[static_cast<size_t>(testIDIndex_)]);
    return true;
}

AutoPlayLog& TestPlan::CurrentLog(int level) {
    auto& runs = logMap_[level];
    if (testCount_ >= static_cast<int>(runs.size())) runs.resize(static_cast<size_t>(testCount_) + 1);
    return runs[static_cast<size_t>(testCount_)];
}

// --- The table ---

namespace {

/// Returns a line of the table, with one value for each battle.
template <class F>
std::string Line(const char* header, const std::vector<AutoPlayLog>& runs, F&& value) {
    std::string line = header;
    for (const AutoPlayLog& run : runs) line += fmt::format(",{}", value(run));
    return line + "\n";
}

template <class F>
double Average(const std::vector<AutoPlayLog>& runs, F&& value) {
    double sum = 0;
    for (const AutoPlayLog& run : runs) sum += static_cast<double>(value(run));
    return sum / static_cast<double>(runs.size());
}

template <class F>
double Variance(const std::vector<AutoPlayLog>& runs, F&& value) {
    double average = Average(runs, value);
    return Average(runs, [&](const AutoPlayLog& run) { return std::pow(static_cast<double>(value(run)) - average, 2); });
}

std::string Table(const std::string& level, const std::vector<AutoPlayLog>& runs) {
    auto damage = [](const AutoPlayLog& run) { return run.totalDamage; };
    auto mostBricks = [](const AutoPlayLog& run) { return run.maxBrickCnt; };
    std::string text = Line("关卡id_测试次数", runs, [&, i = 0](const AutoPlayLog&) mutable { return fmt::format("{}_{}", level, ++i); });
    text += Line("死亡次数", runs, [](const AutoPlayLog& run) { return run.dieTime; });
    text += Line("最终结果", runs, [](const AutoPlayLog& run) { return run.victory ? "True" : "False"; });
    text += Line("结束时的buff状态", runs, [](const AutoPlayLog& run) { return run.endBuffs; });
    text += Line("结束时的回合数", runs, [](const AutoPlayLog& run) { return run.endRound; });
    text += Line("结束时造成的总伤害", runs, damage);
    text += Line("结束时球撞击砖块的次数", runs, [](const AutoPlayLog& run) { return run.totalCombo; });
    text += Line("伤害最高的一回合的伤害", runs, [](const AutoPlayLog& run) { return run.maxDamage; });
    text += Line("伤害最高的一回合的撞击次数", runs, [](const AutoPlayLog& run) { return run.maxCombo; });
    text += Line("每回合平均砖块数量", runs, [](const AutoPlayLog& run) { return run.totalBrickCnt / static_cast<float>(run.endRound); });
    text += Line("最大砖块数量", runs, mostBricks) + "\n";

    text += fmt::format("关卡id,{}\n", level);
    text += fmt::format("平均死亡次数,{}\n", Average(runs, [](const AutoPlayLog& run) { return run.dieTime; }));
    text += fmt::format("平均胜率,{}\n", Average(runs, [](const AutoPlayLog& run) { return run.victory; }));
    text += fmt::format("平均结束回合数,{}\n", Average(runs, [](const AutoPlayLog& run) { return run.endRound; }));
    text += fmt::format("总伤害的平均数,{}\n总伤害的方差,{}\n", Average(runs, damage), Variance(runs, damage));
    text += fmt::format("最大砖块数量的平均数,{}\n最大砖块数量的方差,{}\n", Average(runs, mostBricks), Variance(runs, mostBricks));
    return text + std::string(57, '-') + "\n";
}

}  // namespace

void TestPlan::WriteLevelLog() const {
    if (fileName_.empty()) return;
    std::string text;
    for (const auto& [level, runs] : logMap_) text += Table(SceneController::GetLevels(LevelType::MainLine)[static_cast<size_t>(level)].name, runs);
    WriteAutoPlayFile(fileName_, text);
}

}  // namespace Vantorel

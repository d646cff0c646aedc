// A plan of tests for the automatic player (`AutoTestGame`), read from a workbook. It writes a table with the results of each test.
//
// Rows and columns count from 0. Row 0, column 1 lists the ids of the tests ("1,2"). Each row from row 3 on describes one test:
//
//     column 1   its id
//     column 2   its levels, by their indices in the main line: "3,5"
//     column 4   how often each level is played: "2,1"
//     column 8   how the player aims: a number of `AutoTestGame::Aim`
//     column 9   how he picks buffs: a number of `AutoTestGame::Choice`
//
// If there are several sheets, only the last one counts.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "battle/levels/AutoPlay.h"
#include "engine/base/Collections.h"

namespace Vantorel {

struct AutoTestData {
    std::vector<int> levelList, testCount;
    AutoTestGame::Aim aimMode = AutoTestGame::Aim::Up;
    AutoTestGame::Choice chooseMode = AutoTestGame::Choice::ByHand;
};

class TestPlan {
public:
    /// Reads a plan. Throws `DataError`, which names the cell that is wrong.
    static TestPlan Read(const std::string& file);
    bool IsEmpty() const { return testIDList_.empty(); }

    /// Goes on to the next battle of the plan; the first call leads to the first battle. When a level has been played as often as planned, this
    /// writes the test's table of results. Returns false if no battle is left.
    [[nodiscard]] bool Next();
    const AutoTestData& Test() const { return autoTestDataMap_.at(testIDList_[static_cast<size_t>(testIDIndex_)]); }
    int Level() const { return Test().levelList[static_cast<size_t>(testLevelIndex_)]; }
    /// Returns the results of the running battle, for the caller to fill in. `level`: index of the battle's level in the main line.
    AutoPlayLog& CurrentLog(int level);

private:
    void WriteLevelLog() const;

    std::vector<int> testIDList_;
    std::map<int, AutoTestData> autoTestDataMap_;
    int testIDIndex_ = 0, testLevelIndex_ = 0, testCount_ = 0;
    engine::OrderedMap<int, std::vector<AutoPlayLog>> logMap_;  ///< results of the current test, by level
    std::string fileName_;
};

}  // namespace Vantorel

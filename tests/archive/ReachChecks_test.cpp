#include "archive/tables/ReachChecks.h"

#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "engine/system/Files.h"
#include "support/archive/GameTest.h"

using namespace Vantorel;

namespace {

struct ReachChecksTest : test::GameTest {
    /// Runs the checks with one table changed by `change`.
    void CheckWith(const std::string& table, const std::function<void(engine::Json&)>& change) {
        std::string file = "ConfigDatas/GenDatas/json/" + table + ".json";
        auto text = engine::ReadFile(engine::FileRoot::Content, file).value();
        engine::Json json = engine::ParseJson(text, file, engine::Comments::Allowed);
        change(json);
        engine::SetFileText(engine::FileRoot::Content, file, engine::JsonText(json));
        Restart();
        CheckReach();
        engine::SetFileText(engine::FileRoot::Content, file, text);
    }
};

engine::Json& Row(engine::Json& table, const char* key, int value) {
    return *std::ranges::find_if(table, [&](const engine::Json& row) { return row[key] == value; });
}

TEST_F(ReachChecksTest, WhatNoPlayerCanHaveIsNamed) {
    CheckWith("task_tasktb", [](engine::Json&) {});  // the game's own tables are fine

    struct {
        const char* table;
        std::function<void(engine::Json&)> change;
        const char* expected;
    } cases[] = {
        {"item_shopitemtb", [](auto& rows) { Row(rows, "id", 10021)["items"]["new_price"] = {{500601, 1}}; },
         "offer 10021: costs AdFree, but players can't get"},
        {"item_shopitemtb", [](auto& rows) { Row(rows, "id", 10021)["items"]["new_price"] = {{500001, 1}, {500002, 1}}; },
         "offer 10021: expected a price in one kind"},
        {"buff_upgradetb", [](auto& rows) { rows[0]["cost"] = {{500701, 1}}; }, "Normal, step 1: costs SevenDayPoint"},
        {"buff_circuitboardtb", [](auto& rows) { Row(rows, "id", 105)["cost"] = {{500001, 1}, {500301, 1}}; },
         "node 105: expected a price in one kind"},
        {"buff_circuitboardtb", [](auto& rows) { rows.push_back(rows.back()), rows.back()["id"] = rows.back()["id"].template get<int>() + 1; },
         "node 1002 is not shown"},
        {"level_mainlinetb", [](auto& rows) { rows[2]["first_victory"]["items"] = engine::Json::array(); },
         "skill ElementIce: no reward or offer gives"},
        {"level_mainlinetb", [](auto& rows) { std::swap(rows[4], rows[5]); }, "MainLine_1_5 is listed after MainLine_1_6: expected rising numbers"},
        {"level_mainlinetb", [](auto& rows) { rows[5]["victory"]["items"] = engine::Json::array(); },
         "MainLine_1_7 is listed after MainLine_1_6, whose goal is \"closing\""},
        {"external_systemunlockentrytb", [](auto& rows) { Row(rows, "type", 4002)["unlock_condition"]["query"] = "ItemGet_SevenDayPoint"; },
         "EndlessMode: \"after\" can come true only during the rookie tasks"},
        {"external_systemunlockentrytb", [](auto& rows) { Row(rows, "type", 4002)["unlock_condition"]["query"] = "TaskComplete_400010"; },
         "EndlessMode: \"after\" can come true only during the rookie tasks"},
        {"task_tasktb", [](auto& rows) { Row(rows, "id", 100013)["type"] = 4001; }, "skinInfo.FemaleDeath: no reward or offer gives"},
        {"task_tasktb", [](auto& rows) { Row(rows, "id", 400010)["award"]["buffs"] = {1001}; }, "task 400010: pays 2 kinds"},
        {"task_tasktb", [](auto& rows) { Row(rows, "id", 400010)["link"] = "FubenPanel"; },
         "task 400010: links to FubenPanel, which may still be locked"},
        {"task_tasktb", [](auto& rows) { Row(rows, "id", 200001)["link"] = "SkinPanel"; },
         "task 200001: links to SkinPanel, which may still be locked"},
        {"task_tasktb",
         [](auto& rows) {
             for (auto& task : rows)
                 if (task["type"] == 1001) task["link"] = "ChoosePanel";
         },
         "expected an Achievement that links to TalentPanel"},
    };
    for (const auto& broken : cases) {
        SCOPED_TRACE(broken.expected);
        int before = ProblemCount();
        ExpectLog(broken.expected);
        CheckWith(broken.table, broken.change);
        EXPECT_GT(ProblemCount(), before);
    }
}

}  // namespace

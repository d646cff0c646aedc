#include "support/archive/GameTest.h"

#include <nlohmann/json.hpp>

#include "engine/base/Json.h"
#include "engine/scene/Time.h"
#include "engine/system/Files.h"

namespace test {

namespace {

/// Test programs without the battle don't know the records that say what buffs do. For them, these records are left out of the table.
void LeaveOutUnknownBuffs() {
    if (engine::FindRecordClass("GloabalBuffInst")) return;
    constexpr const char* FILE = "ConfigDatas/Export/Data/BuffEntityTable";
    static const std::string TABLE = [] {
        engine::Json table = engine::ParseJson(engine::ReadFile(engine::FileRoot::Content, FILE).value(), FILE, engine::Comments::Allowed);
        for (auto& entry : table["buffs"]) entry[1].erase("buff");
        return engine::JsonText(table);
    }();
    engine::SetFileText(engine::FileRoot::Content, FILE, TABLE);
}

}  // namespace

GameTest::GameTest(const engine::EngineSettings& settings) : EngineTest(settings) {
    engine::ResetStatics();
    LeaveOutUnknownBuffs();
    SetTime(START);
}

GameTest::~GameTest() { engine::ResetStatics(); }

void GameTest::SetTime(int utc) {
    engine::Clock::SetDeviceUtc(utc);
    Vantorel::GameUtil::SetServerTime(utc);
}

void GameTest::Restart() { engine::ResetStatics(); }

}  // namespace test

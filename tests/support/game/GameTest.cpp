#include "support/game/GameTest.h"

#include "engine/scene/Time.h"
#include "engine/system/Preferences.h"

namespace test {

GameTest::GameTest() {
    engine::ResetStatics();
    SetTime(START);
}

GameTest::~GameTest() { engine::ResetStatics(); }

void GameTest::SetTime(int utc) {
    engine::Clock::SetDeviceUtc(utc);
    Vantorel::GameUtil::SetServerTime(utc);
}

void GameTest::Restart() { engine::ResetStatics(); }

}  // namespace test

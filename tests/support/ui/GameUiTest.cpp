#include "support/ui/GameUiTest.h"

#include "archive/SaveUtil.h"
#include "engine/scene/Assets.h"

namespace test {

void MakeInterface() { engine::Copy(*engine::Load<engine::Template>("core/interface")); }

HomeUiTest::HomeUiTest() {
    engine::MakeObject("SceneController").Add<Vantorel::SceneController>().agree = true;
    engine::Copy(*engine::Load<engine::Template>("core/guides"));
    engine::LoadScene("MenuScene");
    Step(3);
}

BattleUiTest::BattleUiTest() {
    Vantorel::SaveUtil::OnAgreePrivacy();  // else the terms lie over the battle
    MakeInterface();
    Step();
}

}  // namespace test

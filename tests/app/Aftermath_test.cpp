// What a battle leaves behind, by what the player does on its screens.

#include "app/BattleScreen.h"
#include "support/game/BattleTest.h"

using namespace Vantorel;

namespace {

class Aftermath : public test::BattleTest {
protected:
    Aftermath() {
        screen_.ballCount = Character::Instance()->GetObject().FindChild("Balls/Count")->Get<engine::TextRenderer>();
        Step();
    }

    /// As soon as it is there.
    void Press(engine::Button& button) {
        UntilTrue([&] { return button.GetObject().IsActive(); }, 5);
        button.onClick();
        Step();
    }
    BattleScreen& screen_ = *engine::Copy(*engine::Load<engine::Template>("battle/screen")).Get<BattleScreen>();
};

}  // namespace

TEST_F(Aftermath, BallsComeBackOnceTheButtonShows) {
    for (int col = 1; col <= 7; ++col) Put(BrickType::SimpleBrick, 7, col, 9999);
    Shoot(40, 40);
    Run(0.3f);
    EXPECT_FALSE(screen_.recall->GetObject().IsActive());
    screen_.recall->onClick();
    Run(0.3f);
    EXPECT_FALSE(Balls().Balls().empty()) << "not yet";
    Press(*screen_.recall);
    Until(StateName::Idle, 5);
}

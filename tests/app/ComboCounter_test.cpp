// The combo over the field, as the player sees it.

#include "app/BattleScreen.h"
#include "support/game/BattleTest.h"

using namespace Vantorel;

namespace {
class Combo : public test::BattleTest {
protected:
    Combo() {
        screen_.ballCount = Character::Instance()->GetObject().FindChild("Balls/Count")->Get<engine::TextRenderer>();
        Step();
    }
    void Reach(int combo) {
        if (State() != StateName::Shooting) Shoot(1);
        Game().SetCurrentCombo(combo);
        Step();
    }
    BattleScreen& screen_ = *engine::Copy(*engine::Load<engine::Template>("battle/screen")).Get<BattleScreen>();
    ComboCounter& counter_ = *screen_.combo;
};
}  // namespace

TEST_F(Combo, ABattleThatStartsAnewCountsFromTheFirstLevel) {
    Reach(100);
    EXPECT_EQ(counter_.number->style.color, counter_.levels.at(2).color);
    Game().InitAllInstance();
    Step();
    EXPECT_FALSE(counter_.number->GetObject().IsActive());
    Until(StateName::Idle);
    Reach(30);
    EXPECT_EQ(counter_.number->style.color, counter_.levels.at(1).color);
}

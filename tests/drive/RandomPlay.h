// Somebody who plays in no order at all, and is disturbed all the time: shoots, presses whatever can be pressed, looks away, closes the game in
// the middle of a volley and goes on. Finds dead ends, turns that never end, and errors.
#pragma once

#include <deque>
#include <functional>
#include <string>

#include "engine/base/Math.h"
#include "engine/base/Random.h"
#include "engine/system/Input.h"

class RandomPlayer {
public:
    /// How it moves the game on.
    struct Hands {
        std::function<void(engine::TouchPhase, engine::Vector2)> touch;  ///< takes a frame
        std::function<void(float seconds)> wait;
        std::function<void()> restart;  ///< the program is killed and started again
    };
    RandomPlayer(Hands hands, int seed);
    ~RandomPlayer();
    RandomPlayer(const RandomPlayer&) = delete;

    /// False, with the last things that it did on the console, at the first fault.
    [[nodiscard]] bool Play(float minutes);

private:
    void Act();
    void BeginBattle();
    void Shoot();
    void Press();
    void LookAway();
    void Restart();
    void FillPurse();
    void Wait(float seconds);
    void Touch(engine::TouchPhase phase, engine::Vector2 place);
    void Note(std::string act);
    bool Comes(float chance) { return random_.Value() < chance; }
    /// A turn was played, or a battle begun, not too long ago.
    bool GoesOn();

    Hands hands_;
    const int seed_;
    engine::RandomGenerator random_;
    std::deque<std::string> last_;  ///< what it did
    std::string turn_;  ///< the round; empty at home
    int listener_, errors_ = 0, starts_ = 0, turns_ = 0;
    float now_ = 0, progressAt_ = 0;
};

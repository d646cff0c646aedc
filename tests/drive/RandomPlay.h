// Plays the game at random for the `random` command of drive/main.cpp: shoots, presses whatever can be pressed, looks away, kills the game in the
// middle of a volley and goes on. Finds dead ends, turns that never end, and errors.
#pragma once

#include <deque>
#include <functional>
#include <string>

#include "engine/base/Math.h"
#include "engine/base/Random.h"
#include "engine/system/Input.h"

class RandomPlayer {
public:
    /// Callbacks by which the player acts on the running game.
    struct Hands {
        std::function<void(engine::TouchPhase, engine::Vector2)> touch;  ///< feeds a touch and runs one frame
        std::function<void(float seconds)> wait;
        std::function<void()> restart;  ///< the program is killed and started again
    };
    RandomPlayer(Hands hands, int seed);
    ~RandomPlayer();
    RandomPlayer(const RandomPlayer&) = delete;

    /// Plays for so many minutes of the game's time. At the first error in the log, or if the game makes no progress, prints the player's last
    /// actions and returns false.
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
    /// Returns false if the round has not changed for too long. Also counts the turns.
    bool GoesOn();

    Hands hands_;
    const int seed_;
    engine::RandomGenerator random_;
    std::deque<std::string> last_;  ///< the latest actions, each with its time and place
    std::string turn_;  ///< the round at the last look; empty at home
    int listener_, errors_ = 0, starts_ = 0, turns_ = 0;
    float now_ = 0, progressAt_ = 0;
};

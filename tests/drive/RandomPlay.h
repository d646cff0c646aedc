// Plays the game at random, for the command `random` of tests/drive/main.cpp: shoots, presses any button, switches to another app, or kills the game
// in the middle of a volley and starts it again. That finds errors, turns that never end, and panels that can't be left.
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
        std::function<void(engine::TouchPhase, engine::Vector2)> touch;  ///< touches the screen at a point in pixels, and runs a frame
        std::function<void(float seconds)> wait;
        std::function<void()> restart;  ///< kills the game and starts it again
    };
    RandomPlayer(Hands hands, int seed);
    ~RandomPlayer();
    RandomPlayer(const RandomPlayer&) = delete;

    /// Plays for this many minutes of the game's time. At the first error in the log, or if the game gets stuck, prints the player's last actions and
    /// returns false.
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
    /// Returns false if the game is stuck: if no new round has started for too long. Also counts the rounds.
    bool GoesOn();

    Hands hands_;
    const int seed_;
    engine::RandomGenerator random_;
    std::deque<std::string> last_;  ///< the player's last actions, each with the time, the panel and the round
    std::string turn_;  ///< the round at the last call of `GoesOn`; empty at home
    int listener_, errors_ = 0, starts_ = 0, turns_ = 0;
    float now_ = 0, progressAt_ = 0;
};

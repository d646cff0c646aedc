// Chapter 4, the end of the game. Each shot clears the field of bricks, and a board with a farewell appears. After the last board the screen turns
// white, a film plays, and the menu opens. Nothing hurts the player here, and there are no rewards.
#pragma once

#include <vector>

#include "levels/BaseLevel.h"

namespace Vantorel {

class Level4 final : public BaseLevel {
public:
    static constexpr int LAYERS = 7;

    std::vector<engine::Ref<engine::Object>> nameList;  ///< the boards with farewells, one for each layer of bricks
    engine::Ref<engine::SpriteRenderer> dawn;           ///< the sky, which grows lighter with each board
    engine::Ref<engine::Object> blackScreen;
    float timer = 2;  ///< seconds that a board takes to appear

    void nextLayer(int curLayer);
    /// Restores the board and the sky when a battle is continued. Also hides the hit points of the bricks, as always in this chapter.
    void Restore(const LevelRecord& record) override;
    bool IsClosing() const { return isClosing_; }

    void OnCreated() override;
    void OnDestroyed() override;
    void OnFirstFrame() override;
    void OnFrame() override;

    FIELDS_AND(BaseLevel, nameList, dawn, blackScreen, timer)

private:
    void StartShoot();
    static void Show(const engine::Object& board, float alpha);
    engine::Routine Opening();
    engine::Routine Closing();

    bool isClosing_ = false;
    engine::Ref<engine::Object> board_;  ///< the board of the current layer
    float fadeTime_ = 0;                 ///< seconds since `board_` began to appear; below 0: it hasn't begun yet
};

}  // namespace Vantorel

// Chapter 4, the end of the game. Each shot clears the field of bricks, and a sign appears that says good night to one kind of bricks. After the last
// sign the screen turns white, a film plays, and the menu opens. Nothing hurts the player here, and there are no rewards.
#pragma once

#include <vector>

#include "battle/levels/BaseLevel.h"

namespace Vantorel {

class Level4 final : public BaseLevel {
public:
    static constexpr int LAYERS = 7;

    std::vector<engine::Ref<engine::Object>> nameList;  ///< the good-night signs, which appear one after the other, such as "Good night, slimes!"
    engine::Ref<engine::SpriteRenderer> dawn;  ///< the morning sky: transparent at first, it fades in a bit more after each shot
    engine::Ref<engine::Object> blackScreen;
    float timer = 2;  ///< seconds in which a sign such as "Good night, slimes!" appears, or the morning sky fades in a bit more

    void nextLayer(int curLayer);
    /// Restores the current sign, such as "Good night, slimes!", and the sky when a battle is continued. Also hides the hit points of the bricks, as
    /// always in this chapter.
    void Restore(const LevelRecord& record) override;
    bool IsClosing() const { return isClosing_; }

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;

    FIELDS_AND(BaseLevel, nameList, dawn, blackScreen, timer)

private:
    void StartShoot();
    static void Show(const engine::Object& board, float alpha);
    engine::Routine Opening();
    engine::Routine Closing();

    bool isClosing_ = false;
    engine::Ref<engine::Object> board_;  ///< the current one of the good-night signs (`nameList`)
    float fadeTime_ = 0;  ///< seconds since the good-night sign began to appear; below 0: it hasn't begun yet
};

}  // namespace Vantorel

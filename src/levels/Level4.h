// Chapter 4, the closing: each shot puts the whole field to sleep and brings a board that says good night. Behind the last one the screen
// turns white, a film plays, and the menu comes. Nothing here can hurt, and nothing is won.
#pragma once

#include <vector>

#include "levels/BaseLevel.h"

namespace Vantorel {

class Level4 final : public BaseLevel {
public:
    static constexpr int LAYERS = 7;

    std::vector<engine::Ref<engine::Object>> nameList;  ///< the boards, one for each layer
    engine::Ref<engine::SpriteRenderer> dawn;           ///< the sky grows lighter with each
    engine::Ref<engine::Object> blackScreen;
    float timer = 2;  ///< seconds in which a board appears

    void nextLayer(int curLayer);
    /// Board, sky and fields as they were; the fields show no numbers.
    void GoOn(const LevelRecord& record) override;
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
    engine::Ref<engine::Object> board_;  ///< of this layer
    float fadeTime_ = 0;                 ///< since it began to appear
};

}  // namespace Vantorel

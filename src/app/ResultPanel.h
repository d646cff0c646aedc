// How a battle ended: stars, card, rewards, and the ways on. The same card serves as the pause menu.
#pragma once

#include <string>
#include <vector>

#include "engine/canvas/Widgets.h"
#include "engine/scene/Object.h"

namespace Vantorel {

class ResultPanel final : public engine::Component {
public:
    struct Look {
        std::string title, button;
        engine::AssetRef<engine::Sprite> ribbon, tovik, brick, slime;
        FIELDS(title, button, ribbon, tovik, brick, slime)
    };
    std::vector<Look> looks;  ///< by mode
    engine::Ref<engine::CanvasText> title, level, mainText;
    engine::Ref<engine::CanvasImage> ribbon, tovik, brick, slime;
    std::vector<engine::Ref<engine::CanvasImage>> stars;
    engine::Ref<engine::Object> card;                  ///< holds the rewards; away when there are none
    std::vector<engine::Ref<engine::Object>> rewards;  ///< cells with Icon and Count
    engine::Ref<engine::Object> confetti;
    engine::Ref<engine::Object> buttons;               ///< take the card's place then
    engine::Ref<engine::Button> mainButton, retry, home;

    enum class Mode { Victory, Fail, Pause };
    void Open(Mode mode);
    void Close() { GetObject().SetActive(false); }

    void OnCreated() override;

    FIELDS(looks, title, level, mainText, ribbon, tovik, brick, slime, confetti, stars, card, rewards, buttons, mainButton, retry, home)

private:
    void ShowStars(int count);
    void ShowRewards();
    void GoOn();
    void Retry();
    void Home();

    Mode mode_ = Mode::Victory;
};

}  // namespace Vantorel

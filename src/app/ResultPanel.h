// How a battle ended: stars, card, rewards, and the ways on. The same card serves as the pause menu.
#pragma once

#include <vector>

#include "engine/canvas/Widgets.h"
#include "engine/scene/Object.h"

namespace Vantorel {

class ResultPanel final : public engine::Component {
public:
    engine::Ref<engine::CanvasText> title, level, mainText;
    engine::Ref<engine::CanvasImage> ribbon;
    std::vector<engine::Ref<engine::CanvasImage>> stars;
    engine::Ref<engine::Object> card;                  ///< holds the rewards; away when there are none
    std::vector<engine::Ref<engine::Object>> rewards;  ///< cells with Icon and Count
    engine::Ref<engine::Button> mainButton, retry, home;

    enum class Mode { Victory, Fail, Pause };
    void Open(Mode mode);
    void Close() { GetObject().SetActive(false); }

    void OnCreated() override;

    FIELDS(title, level, mainText, ribbon, stars, card, rewards, mainButton, retry, home)

private:
    void ShowStars(int count);
    void ShowRewards();
    void GoOn();
    void Retry();
    void Home();

    Mode mode_ = Mode::Victory;
};

}  // namespace Vantorel

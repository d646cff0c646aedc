// A card that stands for everything that the publisher's kits would show: pages, adverts, the account. It covers the game and takes every touch.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/canvas/Widgets.h"
#include "engine/scene/Routine.h"

namespace Vantorel {

class PublisherCard final : public engine::Component {
public:
    struct Content {
        std::string title, text;
        std::string picture;               ///< path of a sprite to show above the text; empty: none
        std::vector<std::string> buttons;  ///< titles of the buttons, two at most
        int seconds = 0;                   ///< the card closes after a countdown of so many seconds; 0: it stays open
    };
    enum class End { FirstButton, SecondButton, Closed, TimeUp };
    /// Opens a card; if another one is open, closes that first. Calls `onEnd` when the card closes, and tells it why.
    static void Open(const Content& content, std::function<void(End)> onEnd = {});

    engine::Ref<engine::CanvasText> title, text, counter;
    engine::Ref<engine::CanvasImage> picture;
    engine::Ref<engine::Button> close;
    std::vector<engine::Ref<engine::Button>> buttons;

    FIELDS(title, text, counter, picture, close, buttons)

private:
    void Show(const Content& content);
    engine::Routine CountDown(int seconds);
    void Finish(End end);

    std::function<void(End)> onEnd_;
};

}  // namespace Vantorel

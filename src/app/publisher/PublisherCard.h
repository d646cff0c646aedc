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
        std::string picture;               ///< a sprite above the text; empty: the text has all the room
        std::vector<std::string> buttons;  ///< two at most
        int seconds = 0;                   ///< the card counts them down and then closes; 0: it stays
    };
    enum class End { FirstButton, SecondButton, Closed, TimeUp };
    /// Opens a card. Another one that is open closes first. `onEnd` is told how the card has closed.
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

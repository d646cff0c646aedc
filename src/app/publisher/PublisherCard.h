// A card that is shown in place of everything that the publisher's SDK would show: web pages, adverts, the account. It covers the game and takes all
// touches.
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
        std::vector<std::string> buttons;  ///< titles of the buttons; at most two
        int seconds = 0;                   ///< countdown after which the card closes by itself; 0: none
    };
    enum class End { FirstButton, SecondButton, Closed, TimeUp };
    /// Opens a card, after closing the one that is open. `onEnd`: called with the reason when the new card closes.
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

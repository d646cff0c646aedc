// A card that is shown in place of everything that the publisher's SDK would show: web pages, adverts, the account. It covers the game and takes all
// touches.
#pragma once

#include <functional>
#include <string>

#include "engine/canvas/Widgets.h"
#include "engine/scene/Routine.h"

namespace Vantorel {

class PublisherCard final : public engine::Component {
public:
    struct Content {
        std::string title, text;
        std::string picture;  ///< path of a sprite to show above the text; empty: none
        int seconds = 0;      ///< countdown after which the card closes by itself; 0: none, but a button that leads back to the game
    };
    /// Opens a card, after closing the one that is open. `onTimeUp`: called at the end of the countdown, if the player hasn't closed the card before.
    static void Open(const Content& content, std::function<void()> onTimeUp = {});

    engine::Ref<engine::CanvasText> title, text, counter;
    engine::Ref<engine::CanvasImage> picture;
    engine::Ref<engine::Button> close, back;

    FIELDS(title, text, counter, picture, close, back)

private:
    void Show(const Content& content);
    engine::Routine CountDown(int seconds, std::function<void()> onTimeUp);
    void Close();
};

}  // namespace Vantorel

#include "app/publisher/PublisherCard.h"

#include <utility>

#include "engine/canvas/RectTransform.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"

namespace Vantorel {

REGISTER_COMPONENT(PublisherCard)

void PublisherCard::Open(const Content& content, std::function<void(End)> onEnd) {
    static engine::Ref<PublisherCard> open;
    if (open) open->Finish(End::Closed);
    engine::Object& object = engine::Copy(*engine::Load<engine::Template>("publisher/card"));
    object.KeepThroughSceneChanges();
    open = object.Get<PublisherCard>();
    open->onEnd_ = std::move(onEnd);
    open->Show(content);
}

void PublisherCard::Show(const Content& content) {
    title->SetText(content.title);
    text->SetText(content.text);
    bool hasPicture = !content.picture.empty();
    picture->GetObject().SetActive(hasPicture);
    if (hasPicture) {
        picture->SetSprite(engine::Load<engine::Sprite>(content.picture));
        auto& place = static_cast<engine::RectTransform&>(text->GetTransform());
        place.SetAnchoredPosition({0, -220});
        place.SetSizeDelta({776, 360});
        text->style.size = 44;
    }
    for (size_t i = 0; i < buttons.size(); ++i) {
        engine::Object& button = buttons[i]->GetObject();
        button.SetActive(i < content.buttons.size());
        if (i >= content.buttons.size()) continue;
        button.FindChild("Title")->Get<engine::CanvasText>()->SetText(content.buttons[i]);
        buttons[i]->onClick.Add([this, i] { Finish(static_cast<End>(i)); });
        if (content.buttons.size() == 2)
            static_cast<engine::RectTransform&>(button.GetTransform()).SetAnchoredPosition({i == 0 ? -200.0f : 200.0f, 120});
    }
    close->onClick.Add([this] { Finish(End::Closed); });
    counter->GetObject().SetActive(content.seconds > 0);
    if (content.seconds > 0) Start(CountDown(content.seconds));
}

engine::Routine PublisherCard::CountDown(int seconds) {
    for (; seconds > 0; --seconds) {
        counter->SetText(std::to_string(seconds));
        co_await engine::RealSeconds(1);  // the game below may be paused
    }
    Finish(End::TimeUp);
}

void PublisherCard::Finish(End end) {
    engine::Destroy(&GetObject());
    if (auto told = std::exchange(onEnd_, nullptr)) told(end);
}

}  // namespace Vantorel

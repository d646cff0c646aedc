#include "app/publisher/PublisherCard.h"

#include <utility>

#include "engine/canvas/RectTransform.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"

namespace Vantorel {

REGISTER_COMPONENT(PublisherCard)

void PublisherCard::Open(const Content& content, std::function<void()> onTimeUp) {
    static engine::Ref<PublisherCard> open;
    if (open) open->Close();
    engine::Object& object = engine::Copy(*engine::Load<engine::Template>("publisher/card"));
    object.KeepThroughSceneChanges();
    open = object.Get<PublisherCard>();
    open->Show(content);
    if (content.seconds > 0) open->Start(open->CountDown(content.seconds, std::move(onTimeUp)));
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
    for (const auto& button : {close, back}) button->onClick.Add(this, &PublisherCard::Close);
    counter->GetObject().SetActive(content.seconds > 0);
    back->GetObject().SetActive(content.seconds == 0);
}

engine::Routine PublisherCard::CountDown(int seconds, std::function<void()> onTimeUp) {
    for (; seconds > 0; --seconds) {
        counter->SetText(std::to_string(seconds));
        co_await engine::RealSeconds(1);  // the game below may be paused
    }
    Close();
    if (onTimeUp) onTimeUp();
}

void PublisherCard::Close() { engine::Destroy(&GetObject()); }

}  // namespace Vantorel

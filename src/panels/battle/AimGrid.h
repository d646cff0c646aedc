// The caption above the bar of the level's progress: the current round, or that a boss is on the field. In spite of the class's name, it has nothing
// to do with aiming.
#pragma once

#include <functional>
#include <string>

#include "engine/scene/Component.h"
#include "ui/controls/UComponent.h"
#include "ui/drawables/UText.h"

namespace Vantorel {

class AimGrid final : public engine::Component {
public:
    engine::Ref<Lumora::UComponent> self;
    engine::Ref<Lumora::UText> text;

    /// Shows the current round. `round`: the text behind the word "Round", such as "3/20".
    void SetRound(const std::string& round);
    void SetBoss();
    void SetEndless(const std::string& level, const std::string& round);

    void OnCreated() override;
    FIELDS(text)

private:
    enum Page { ROUND, BOSS };
    void Show(Page page, std::function<std::string()> words);
};

}  // namespace Vantorel

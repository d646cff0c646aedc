// The caption over the field's progress: which round it is, or that a boss is there.
#pragma once

#include <functional>
#include <string>

#include "engine/scene/Component.h"
#include "ui/framework/controls/UComponent.h"
#include "ui/framework/drawables/UText.h"

namespace Vantorel {

class AimGrid final : public engine::Component {
public:
    engine::Ref<Lumora::UComponent> self;
    engine::Ref<Lumora::UText> text;

    /// "3/20"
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

// The words of a bubble: what an item, a buff, a chip or a bundle is good for. A component of tooltips.
//
//     CommonBubble::ShowAt(button, ItemType::Coin);   // the button's tooltip tells of coins
#pragma once

#include <string>
#include <vector>

#include "core/GameTypes.h"
#include "engine/base/Collections.h"
#include "engine/scene/Component.h"
#include "engine/scene/Object.h"
#include "ui/framework/controls/UButton.h"

namespace cfg::Item {
struct ItemBuffGroup;
}

namespace Lumora {
class UText;
}

namespace Vantorel {

struct ChipData;

class CommonBubble final : public engine::Component {
public:
    void SetItems(ItemType type);
    void SetItems(int buff);
    void SetItems(const ChipData& chip);
    // Of these the first thing; an empty one changes nothing.
    void SetItems(const cfg::Item::ItemBuffGroup& bundle);
    void SetItems(const engine::OrderedMap<ItemType, int>& items);
    void SetItems(const std::vector<int>& buffs);
    /// Words that say it all.
    void Show(const std::string& text);

    /// From now on the button's tooltip shows this, in place of what it showed before.
    template <class What>
    static void ShowAt(Lumora::UButton& button, const What& what) {
        button.Tooltip().onRenderTooltip.SetListener(
            engine::Callback<Lumora::UButton*, Lumora::UComponent*>([what](Lumora::UButton*, Lumora::UComponent* popup) {
                if (auto* bubble = popup->GetObject().Get<CommonBubble>()) bubble->SetItems(what);
            }));
    }

    void OnCreated() override;
    FIELDS()

private:
    engine::Ref<Lumora::UText> title_;
};

}  // namespace Vantorel

// The text of a tooltip that explains an item, a buff or a chip; of a bundle only the first item. The component belongs on the root of the tooltip's
// template, which needs a `UText` named "Title".
//
//     CommonBubble::ShowAt(button, ItemType::Coin);   // the button's tooltip explains coins
#pragma once

#include <string>
#include <vector>

#include "core/GameTypes.h"
#include "engine/base/Collections.h"
#include "engine/scene/Component.h"
#include "engine/scene/Object.h"
#include "ui/controls/UButton.h"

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
    /// Makes the tooltip explain the first item of a bundle or, if it has no items, its first chip. Of a chip that the player already has, it tells
    /// by how much the bundle raises its effects. An empty bundle leaves the text as it is.
    void SetItems(const cfg::Item::ItemBuffGroup& bundle);
    void SetItems(const engine::OrderedMap<ItemType, int>& items);
    void SetItems(const std::vector<int>& buffs);
    /// Sets the text of the tooltip, without opening the tooltip. `text` must already be in the player's language.
    void Show(const std::string& text);

    /// Sets what the button's tooltip will explain when the player opens it: an item, a buff or a chip. If `what` is a collection, the tooltip
    /// explains only the first one.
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

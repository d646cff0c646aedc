// The choice of a buff: three cards, one to take.
#pragma once

#include <vector>

#include "core/data/BuffData.h"
#include "engine/canvas/Widgets.h"
#include "engine/scene/Object.h"

namespace Vantorel {

class PickPanel final : public engine::Component {
public:
    std::vector<engine::Ref<engine::Object>> cards;  ///< each with Icon, Name, Rarity, Text, Pips; hidden when the offer is shorter

    /// False when there is nothing to offer.
    bool Open();
    void Close();

    void OnCreated() override;

    FIELDS(cards)

private:
    bool ShowOffer();
    static void ShowCard(engine::Object& card, const BuffData& buff);
    void Take(size_t index);

    std::vector<BuffData> offer_;
};

}  // namespace Vantorel

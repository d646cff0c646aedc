// Small cells for prices and for goods. Each part is null if the cell's template doesn't have it.
#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "archive/tables/ItemBuffGroup.h"
#include "core/GameTypes.h"
#include "engine/scene/Component.h"
#include "ui/framework/drawables/UImage.h"
#include "ui/framework/drawables/UText.h"

namespace Vantorel {

class SmallItem final : public engine::Component {
public:
    enum class DisplayType { NumberOnly, NumberWithX, NumberInBrackets, NumberDivNumber, Free };

    engine::Ref<Lumora::UWidget> self;
    engine::Ref<Lumora::UImage> icon;
    engine::Ref<Lumora::UText> title, num;

    /// Shows a price, red if the player has too little. Coins, gems and stamina show only the price; most other items show "owned/price".
    void InitPrice(ItemType type, int val);
    /// `left` and `right` are written before and behind the number.
    void InitItem(const std::pair<ItemType, int>& pair, std::string_view left, std::string_view right);
    // These show bundles of exactly one thing; other bundles log an error.
    void InitItem(const engine::OrderedMap<ItemType, int>& items, std::string_view left, std::string_view right);
    void InitItemBuff(const ItemBuffGroup& group, std::string_view left, std::string_view right);
    /// A chip: its picture and name.
    void InitBuff(int id);

    static std::string GetString(int num1, int num2, DisplayType type);

    FIELDS(self, icon, title, num)

private:
    void Show(engine::Sprite* sprite, const std::string& nameKey);
    void ShowItem(ItemType type);
};

/// A bundle as a row of small cells.
class SmallItemGroup final : public engine::Component {
public:
    engine::Ref<Lumora::UWidget> self;  ///< the cells' parent
    engine::Ref<SmallItem> cell;        ///< copied for each thing

    /// Replaces the cells by those of `group`. `bind` is written before each number.
    void InitItemBuff(const ItemBuffGroup& group, std::string_view bind);
    const std::vector<engine::Ref<SmallItem>>& Cells() const { return cells_; }

    FIELDS(self, cell)

private:
    std::vector<engine::Ref<SmallItem>> cells_;
};

}  // namespace Vantorel

// Small cells for goods and prices. A cell shows an item with its count, a chip, or a price such as 500 coins. `icon`, `title` and `num` are null if
// a cell's template doesn't have them.
#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "archive/tables/ItemBuffGroup.h"
#include "core/GameTypes.h"
#include "engine/scene/Component.h"
#include "ui/drawables/UImage.h"
#include "ui/drawables/UText.h"

namespace Vantorel {

class SmallItem final : public engine::Component {
public:
    enum class DisplayType { NumberOnly, NumberWithX, NumberInBrackets, NumberDivNumber, Free };

    engine::Ref<Lumora::UWidget> self;
    engine::Ref<Lumora::UImage> icon;
    engine::Ref<Lumora::UText> title, num;

    /// Shows a price: `val` items of this type, red if the player has fewer. For items such as power-ups and chests, also shows how many he has:
    /// "2/5".
    void InitPrice(ItemType type, int val);
    /// Shows an item, and its count between the texts `left` and `right`.
    void InitItem(const std::pair<ItemType, int>& pair, std::string_view left, std::string_view right);
    /// Shows the only item in `items`, and its count between the texts `left` and `right`. Logs an error unless `items` contains exactly one.
    void InitItem(const engine::OrderedMap<ItemType, int>& items, std::string_view left, std::string_view right);
    /// Shows the only item or chip in a bundle. An item's count stands between the texts `left` and `right`. Logs an error unless the bundle contains
    /// exactly one item or chip.
    void InitItemBuff(const ItemBuffGroup& group, std::string_view left, std::string_view right);
    /// Shows the icon and the name of the chip with this id.
    void InitBuff(int id);

    static std::string GetString(int num1, int num2, DisplayType type);

    FIELDS(self, icon, title, num)

private:
    void Show(engine::Sprite* sprite, const std::string& nameKey);
    void ShowItem(ItemType type);
};

/// A row of small cells that shows a bundle: one cell for each item and each chip.
class SmallItemGroup final : public engine::Component {
public:
    engine::Ref<Lumora::UWidget> self;  ///< the row itself, to which the cells are added
    engine::Ref<SmallItem> cell;  ///< the hidden cell of which all shown cells are copies

    /// Replaces all cells: shows the items and chips of `group`. `bind` is a text before each item's count, such as "x".
    void InitItemBuff(const ItemBuffGroup& group, std::string_view bind);
    const std::vector<engine::Ref<SmallItem>>& Cells() const { return cells_; }

    FIELDS(self, cell)

private:
    std::vector<engine::Ref<SmallItem>> cells_;
};

}  // namespace Vantorel

// Small cells for prices and for what a price buys. Each has only the parts that its template gives it.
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

    /// What something costs: red when the player has too little. Of what is collected for it, it shows how many are there.
    void InitPrice(ItemType type, int val);
    /// `left` and `right` stand around the number.
    void InitItem(const std::pair<ItemType, int>& pair, std::string_view left, std::string_view right);
    // These show bundles of exactly one thing; others are an error in the log.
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
    engine::Ref<Lumora::UWidget> self;  ///< where the cells stand
    engine::Ref<SmallItem> cell;        ///< what is copied

    /// In place of what it showed before. `bind` stands before each number.
    void InitItemBuff(const ItemBuffGroup& group, std::string_view bind);
    const std::vector<engine::Ref<SmallItem>>& Cells() const { return cells_; }

    FIELDS(self, cell)

private:
    std::vector<engine::Ref<SmallItem>> cells_;
};

}  // namespace Vantorel

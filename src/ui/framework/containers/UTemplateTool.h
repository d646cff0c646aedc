// The buttons that a container copies its items from.
#pragma once

#include <vector>

#include "engine/base/Math.h"
#include "ui/framework/core/FWidgetTemplate.h"
#include "ui/framework/widgets/WidgetCheck.h"

namespace Lumora {

class UButton;

class UTemplateTool {
public:
    std::vector<FWidgetTemplate> rawItems;  ///< buttons; others don't count
    FIELDS(rawItems)
    void FindMistakes(const ICheckedWidget::Report& report) const;

    void Init();
    bool IsValid() const { return !items_.empty(); }
    int Count() const { return static_cast<int>(items_.size()); }
    /// By the index that records carry.
    UButton* GetItem(int index) const;
    /// As it was at the beginning.
    engine::Vector2 GetSize(int index) const { return items_[static_cast<size_t>(index)].size; }

private:
    struct Item {
        FWidgetTemplate source;
        engine::Vector2 size;
    };
    std::vector<Item> items_;
};

}  // namespace Lumora

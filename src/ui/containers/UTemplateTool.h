// The templates from which a container copies its items. For a table, these are its cells and the buttons of its header. All of them are buttons.
#pragma once

#include <vector>

#include "engine/base/Math.h"
#include "ui/core/FWidgetTemplate.h"
#include "ui/widgets/WidgetCheck.h"

namespace Lumora {

class UButton;

class UTemplateTool {
public:
    std::vector<FWidgetTemplate> rawItems;  ///< templates of the items, as set in the container's own template; those that aren't buttons are ignored
    FIELDS(rawItems)
    void FindMistakes(const ICheckedWidget::Report& report) const;

    void Init();
    bool IsValid() const { return !items_.empty(); }
    int Count() const { return static_cast<int>(items_.size()); }
    /// Returns the template with this index. A record of a list or tree chooses its template by such an index, `IBaseItem::tIndex`.
    UButton* GetItem(int index) const;
    /// The size that the template had when the container was initialised.
    engine::Vector2 GetSize(int index) const { return items_[static_cast<size_t>(index)].size; }

private:
    struct Item {
        FWidgetTemplate source;
        engine::Vector2 size;
    };
    std::vector<Item> items_;
};

}  // namespace Lumora

// The records that lists, trees and tables show. A panel makes and fills them, and shares their ownership with the container.
//
// To give a record more data, derive a type from the one that the container takes: `IListItem`, `ITreeItem` or `ITableItem`.
#pragma once

#include <string>

#include "engine/base/Fields.h"

namespace Lumora {

class UTableRow;

/// The data that every record of a list or tree has. The item that shows the record is a copy of one of the container's templates.
struct IBaseItem : engine::PolymorphicRecord {
    int tIndex = 0;  ///< index of the template from which the record's item is copied
    /// Identifies the record for the panel that made it. If the container has a `redKey` or `guideKey`, the id is also the end of the keys of the
    /// button's notification badge and tutorial guide. A record without an id then has neither.
    std::string id;
    std::string label;
    float size = 0;  ///< the item's length along the list, in units; -1: as in the template, 0: not measured yet
    /// True: the next button that shows the record calls the methods that its template binds to `EInvokeTime::Custom6`, such as an animation.
    bool animTrigger = false;

    FIELDS(tIndex, id, label, size, animTrigger)
};

struct IListItem : IBaseItem {
    bool selected = false;
    bool disabled = false;

    FIELDS_AND(IBaseItem, selected, disabled)
};

/// A node of a tree. The nodes inside it are the records that follow it in the same vector, up to the next one whose `depth` isn't greater.
struct ITreeItem : IBaseItem {
    int depth = 0;
    bool unfoldable = false;  ///< true: the node is always open, and can't be pressed
    bool expanded = false;
    bool selected = false;
    bool disabled = false;  ///< true: the node can't be pressed, and the nodes inside it are hidden

    FIELDS_AND(IBaseItem, depth, unfoldable, expanded, selected, disabled)
};

struct ITableItem : engine::PolymorphicRecord {
    int _index = 0;  ///< position of the record in `UTable::itemData`
    /// Position of the record among the sorted records that pass all filters of the table. -1 if it doesn't pass, or before the table first shows it.
    int _sortIndex = -1;
    engine::Ref<UTableRow> _item;  ///< the widget that shows the record as a row; null if none does
};

// --- Default records ---

/// The interface of controls whose template can contain sample records, which they show as soon as they are initialised.
class ISupportDefaultData {
public:
    virtual ~ISupportDefaultData() = default;
    virtual bool UseDefaultData() const = 0;
};

}  // namespace Lumora

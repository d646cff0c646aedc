// The records that lists, trees and tables show. A screen makes and fills them, and shares their ownership with the container.
//
// To give a record more data, derive a type from the one that the container takes.
#pragma once

#include <string>

#include "engine/base/Fields.h"

namespace Lumora {

class UTableRow;

/// The data that every record of a list or tree has. The item that shows the record is a copy of one of the container's templates.
struct IBaseItem : engine::PolymorphicRecord {
    int tIndex = 0;  ///< index of the template from which the record's item is copied
    std::string id;  ///< completes the keys of the notification badge and of the guide on the record's button; empty: the button has neither
    std::string label;
    float size = 0;  ///< the item's length along the list, in units; -1: as in the template, 0: not measured yet
    bool animTrigger = false;  ///< true: the callbacks bound to "Custom6" are invoked once, when a button next shows the record

    FIELDS(tIndex, id, label, size, animTrigger)
};

struct IListItem : IBaseItem {
    bool selected = false;
    bool disabled = false;

    FIELDS_AND(IBaseItem, selected, disabled)
};

/// A node of a tree. The children of a node are the records after it in the same vector that have a greater `depth`.
struct ITreeItem : IBaseItem {
    int depth = 0;
    bool unfoldable = false;  ///< true: the node is always open
    bool expanded = false;
    bool selected = false;
    bool disabled = false;  ///< true: the node can't be pressed, and its children are hidden

    FIELDS_AND(IBaseItem, depth, unfoldable, expanded, selected, disabled)
};

struct ITableItem : engine::PolymorphicRecord {
    int _index = 0;  ///< position of the record in `UTable::itemData`
    int _sortIndex = -1;  ///< the row's position among the rows that passed all filters; -1 if this one didn't, or wasn't shown yet
    engine::Ref<UTableRow> _item;  ///< the row that shows the record; null if none does
};

// --- Default records ---

/// The interface of controls whose template can contain sample records, which they show as soon as they are initialised.
class ISupportDefaultData {
public:
    virtual ~ISupportDefaultData() = default;
    virtual bool UseDefaultData() const = 0;
};

}  // namespace Lumora

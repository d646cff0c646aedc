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
    /// Lets the panel recognise the record. Also part of the keys for the notification badge and the tutorial guide on the record's button: see
    /// `ButtonContainer::redKey`.
    std::string id;
    std::string label;
    /// With "enabledDynamicVirtual", the item's length along the list, in units. -1: as in the template; 0: still to be measured.
    float size = 0;
    /// True: the item raises its event `EInvokeTime::Custom6` once, when it next shows the record. The template can play an animation at this event.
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
    /// Position of the record's row in the table, after filtering and sorting. -1 if a filter hides the record, or before the table first shows it.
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

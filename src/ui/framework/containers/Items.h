// The records that lists, trees and tables show. A screen makes and fills them, and shares their ownership with the container.
//
// To give a record more data, derive a type from the one that the container takes.
#pragma once

#include <string>

#include "engine/base/Fields.h"

namespace Lumora {

class UTableRow;

struct IBaseItem : engine::PolymorphicRecord {
    int tIndex = 0;  ///< index of the container's template that shows the record
    std::string id;  ///< ends the keys of its badge and of its guide; empty: it has neither
    std::string label;
    float size = 0;            ///< along the list, in units; -1: the template's, 0: not measured yet
    bool animTrigger = false;  ///< once: the record's button invokes the callbacks bound to "Custom6" when it next shows the record

    FIELDS(tIndex, id, label, size, animTrigger)
};

struct IListItem : IBaseItem {
    bool selected = false;
    bool disabled = false;

    FIELDS_AND(IBaseItem, selected, disabled)
};

/// In the vector of records, the children of a node follow it and have a greater depth.
struct ITreeItem : IBaseItem {
    int depth = 0;
    bool unfoldable = false;  ///< always open
    bool expanded = false;
    bool selected = false;
    bool disabled = false;  ///< can't be pressed, and counts as closed

    FIELDS_AND(IBaseItem, depth, unfoldable, expanded, selected, disabled)
};

struct ITableItem : engine::PolymorphicRecord {
    int _index = 0;       ///< in `UTable::itemData`
    int _sortIndex = -1;  ///< position among the rows that passed all filters; -1 if this one didn't, or isn't shown yet
    engine::Ref<UTableRow> _item;  ///< the row that shows the record; null if none does
};

// --- Default records ---

/// The interface of controls that can show records from their own template as soon as they are initialised.
class ISupportDefaultData {
public:
    virtual ~ISupportDefaultData() = default;
    virtual bool UseDefaultData() const = 0;
};

}  // namespace Lumora

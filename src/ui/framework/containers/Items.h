// What containers show: records that a screen makes and fills, and keeps together with the container.
//
// A screen may show records of its own: derive from the kind that the container takes, and add what the rows need.
#pragma once

#include <string>

#include "engine/base/Fields.h"

namespace Lumora {

class UTableRow;

struct IBaseItem : engine::PolymorphicRecord {
    int tIndex = 0;  ///< which of the container's templates shows it
    std::string id;  ///< ends the keys of its badge and of its guide; empty: it has none
    std::string label;
    float size = 0;            ///< along the list: -1 the template's own, 0 not measured yet
    bool animTrigger = false;  ///< once: its button plays "Custom6" when the record is drawn next

    FIELDS(tIndex, id, label, size, animTrigger)
};

struct IListItem : IBaseItem {
    bool selected = false;
    bool disabled = false;

    FIELDS_AND(IBaseItem, selected, disabled)
};

/// The children of a node follow it with a greater depth.
struct ITreeItem : IBaseItem {
    int depth = 0;
    bool unfoldable = false;  ///< always open
    bool expanded = false;
    bool selected = false;
    bool disabled = false;  ///< and counts as folded

    FIELDS_AND(IBaseItem, depth, unfoldable, expanded, selected, disabled)
};

struct ITableItem : engine::PolymorphicRecord {
    int _index = 0;       ///< in the data as it was set
    int _sortIndex = -1;  ///< after sorting and filtering; -1 before
    engine::Ref<UTableRow> _item;  ///< null until shown
};

// --- How others drive a container without knowing its class ---

/// Fills itself from its template's records when it begins.
class ISupportDefaultData {
public:
    virtual ~ISupportDefaultData() = default;
    virtual bool UseDefaultData() const = 0;
};

}  // namespace Lumora

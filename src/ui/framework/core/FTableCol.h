// A column of a table, with how its rows are filtered and compared.
#pragma once

#include <functional>
#include <string>

#include "ui/framework/containers/Items.h"

namespace Lumora {

class UButton;
class UComponent;
class UList;

struct FTableCol {
    enum class EColType { Default, Sort, Filter };
    enum class ESortMode { None, Forward, Reverse };

    std::string id, title;
    float width = 1;  ///< above 1: width in units; up to 1: the column's part of the width that columns with a width in units leave
    /// Indices of the table's templates that are copied for the column's button in the header (`colTemplateIndex`) and for its cells. -1 for none.
    int colTemplateIndex = 0, elementTemplateIndex = 0;
    EColType colType = EColType::Default;

    // --- Run-time ---
    int index = 0;
    engine::Ref<UButton> colButton;  ///< the column's button in the header
    float pixelWidth = 0;
    ESortMode sortMode = ESortMode::None;
    std::string filterKey;
    std::function<void(FTableCol&, UComponent& popup, UList&)> onRenderFilterPopup;
    /// Returns whether a row passes the column's filter; otherwise it is hidden. Called while `filterKey` is set.
    std::function<bool(const FTableCol&, const ITableItem&)> onValidateRow;
    /// Compares two rows for sorting by this column. Returns less than 0 if the first one comes first.
    std::function<int(const ITableItem&, const ITableItem&, const FTableCol&)> onSortRow;

    bool IsValidFilter() const { return !filterKey.empty(); }
    bool IsReverseMode() const { return sortMode == ESortMode::Reverse; }
    void Dispose() {
        colButton = nullptr;
        onValidateRow = nullptr;
        onSortRow = nullptr;
        onRenderFilterPopup = nullptr;
    }

    FIELDS(id, title, width, colTemplateIndex, elementTemplateIndex, colType)
};
ENUM_NAMES(FTableCol::EColType, Default, Sort, Filter)
ENUM_NAMES(FTableCol::ESortMode, None, Forward, Reverse)

}  // namespace Lumora

// A column of a `UTable`, with how its rows are filtered and sorted.
#pragma once

#include <functional>
#include <string>

#include "ui/containers/Items.h"

namespace Lumora {

class UButton;
class UComponent;
class UList;

struct FTableCol {
    enum class EColType { Default, Sort, Filter };
    enum class ESortMode { None, Forward, Reverse };

    std::string id, title;
    float width = 1;  ///< above 1: width in units; up to 1: weight for sharing the width that is left, so two columns with 1 get half each
    /// Which of the table's templates are copied: `colTemplateIndex` for the column's button in the header, `elementTemplateIndex` for the cells of
    /// the column. -1 for none.
    int colTemplateIndex = 0, elementTemplateIndex = 0;
    EColType colType = EColType::Default;

    // --- Run-time ---
    int index = 0;
    engine::Ref<UButton> colButton;  ///< the column's button in the header
    float pixelWidth = 0;
    ESortMode sortMode = ESortMode::None;
    std::string filterKey;
    std::function<void(FTableCol&, UComponent& popup, UList&)> onRenderFilterPopup;
    /// Returns whether a row passes the column's filter; otherwise the row is hidden. Called only while `filterKey` isn't empty.
    std::function<bool(const FTableCol&, const ITableItem&)> onValidateRow;
    /// Compares two rows for sorting by this column. Returns less than 0 if the first row belongs above the second. The function itself has to
    /// reverse its result if `IsReverseMode` is true for the column.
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

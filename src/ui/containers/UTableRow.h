// A row of a table: a button over its whole width, and a cell for each column.
#pragma once

#include <memory>
#include <vector>

#include "ui/containers/Items.h"
#include "ui/controls/UButton.h"

namespace Lumora {

class UTable;

class UTableRow final : public UWidget {
public:
    Ref<UButton> rowButton;
    std::vector<Ref<UComponent>> rowElements;  ///< the row's cells, one for each column; null for a column without cells

    /// The record that the row shows; null while the row is unused and waits in the pool.
    ITableItem* Record() const { return record_.get(); }

    // --- Called by the table ---
    void Show(std::shared_ptr<ITableItem> record);
    void SetLayout(const UTable& table);

    FIELDS_AND(UWidget, rowButton, rowElements)

private:
    std::shared_ptr<ITableItem> record_;
};

}  // namespace Lumora

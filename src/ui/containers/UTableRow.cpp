#include "ui/containers/UTableRow.h"

#include "engine/scene/ClassRegistry.h"
#include "ui/containers/UTable.h"
#include "ui/core/ExtensionMethod.h"

namespace Lumora {

REGISTER_COMPONENT(UTableRow)

void UTableRow::Show(std::shared_ptr<ITableItem> record) {
    if (record_ && record_->_item == this) record_->_item = nullptr;
    record_ = std::move(record);
    if (record_) record_->_item = this;
}

void UTableRow::SetLayout(const UTable& table) {
    if (rowButton) ExtensionMethod::AnchorFill(*rowButton->GetRectTransform());
    if (rowElements.size() == table.Header().GetColumns().size())
        table.Header().PlaceInColumns(0, static_cast<float>(table.RowHeight()), [this](size_t i) { return rowElements[i].Get(); });
}

}  // namespace Lumora

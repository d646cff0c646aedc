#include "ui/core/FListItem.h"

namespace Lumora {

REGISTER_RECORD(FListItem)
REGISTER_RECORD(FTreeItem)

}  // namespace Lumora

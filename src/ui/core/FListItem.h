// Ready-made records for the items of lists, trees and tables that need no data of their own. For more data, derive a record from one of the types in
// containers/Items.h.
#pragma once

#include "engine/render/Sprite.h"
#include "ui/containers/Items.h"

namespace Lumora {

struct FListItem final : IListItem {
    engine::AssetRef<engine::Sprite> icon, background;
    FIELDS_AND(IListItem, icon, background)
};

struct FTreeItem final : ITreeItem {
    engine::AssetRef<engine::Sprite> icon, background;
    FIELDS_AND(ITreeItem, icon, background)
};

struct FTableItem : ITableItem {};

}  // namespace Lumora

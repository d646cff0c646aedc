// Ready-made items for lists, trees and tables, for rows that need no data of their own. Their base types are in containers/Items.h.
#pragma once

#include "engine/render/Sprite.h"
#include "ui/framework/containers/Items.h"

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

// The plain records of lists, trees and tables; copy one to get a new one.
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

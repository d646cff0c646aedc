#include "ui/core/FEmojiData.h"

#include "ui/core/UIConfig.h"

namespace Lumora {

bool FEmojiData::AbsoluteSize() const { return size.y >= static_cast<float>(UIConfig::Instance().absoluteSizeThreshold); }

void FEmojiData::SetUvRectList(const std::vector<engine::Rect>& pixelRects, engine::Vector2 textureSize) {
    uvRectList.clear();
    for (const engine::Rect& rect : pixelRects)
        uvRectList.push_back({rect.x / textureSize.x, (textureSize.y - rect.y - rect.height) / textureSize.y, rect.width / textureSize.x,
                              rect.height / textureSize.y});
}

}  // namespace Lumora

// Emoji and icons within texts.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Math.h"

namespace Lumora {

class FEmojiData {
public:
    std::string id;
    std::string url;  ///< of its picture
    engine::Vector2 size;
    float aspectRatio = 1;
    std::vector<engine::Rect> uvRectList;  ///< its frames, as shares of the texture; one for a still picture
    float scale = 1;
    engine::Vector2 offsetRatio{0, 0.1f};

    /// Drawn in its own size instead of the letters'.
    bool AbsoluteSize() const;
    /// From pixels, counted from the texture's upper left corner.
    void SetUvRectList(const std::vector<engine::Rect>& pixelRects, engine::Vector2 textureSize);

    FIELDS(id, url, size, aspectRatio, uvRectList, scale, offsetRatio)
};

/// The plain text that stands for an emoji.
struct FEmojiToText {
    std::string id, text;
    FIELDS(id, text)
};

}  // namespace Lumora

// An emoji or icon that can stand in a text, as `UIConfig` lists them.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Math.h"

namespace Lumora {

class FEmojiData {
public:
    std::string id;
    std::string url;  ///< address of the emoji's picture
    engine::Vector2 size;
    float aspectRatio = 1;
    std::vector<engine::Rect> uvRectList;  ///< the emoji's frames as areas of its picture, in texture coordinates from 0 to 1; a still emoji has one
    float scale = 1;
    engine::Vector2 offsetRatio{0, 0.1f};  ///< moves the emoji right and down from its place in the text; 1 is the height of the letters

    /// True if the emoji has its own size instead of one that fits the font.
    bool AbsoluteSize() const;
    /// Sets `uvRectList` from frames in pixels, which are measured from the texture's upper left corner.
    void SetUvRectList(const std::vector<engine::Rect>& pixelRects, engine::Vector2 textureSize);

    FIELDS(id, url, size, aspectRatio, uvRectList, scale, offsetRatio)
};

/// The words that are shown in place of an emoji by texts without emoji (`UText::UseEmojiToText`).
struct FEmojiToText {
    std::string id, text;
    FIELDS(id, text)
};

}  // namespace Lumora

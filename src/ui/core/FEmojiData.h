// An emoji or icon that can stand in a text. `UIConfig` lists all of them.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Math.h"

namespace Lumora {

class FEmojiData {
public:
    std::string id;
    std::string url;  ///< URL of the sprite that contains the emoji's frames
    engine::Vector2 size;
    float aspectRatio = 1;
    std::vector<engine::Rect> uvRectList;  ///< the emoji's frames as areas of the sprite, from 0 to 1 across it; empty: the whole sprite
    float scale = 1;
    engine::Vector2 offsetRatio{0, 0.1f};  ///< moves the emoji right and down from its place in the text, in multiples of the font size

    /// True if the emoji keeps its own `size` in a text, because it is large. Smaller ones take the size of the letters around them.
    bool AbsoluteSize() const;
    /// Sets `uvRectList` from frames in pixels, which are measured from the sprite's upper left corner. `textureSize` is the size of the sprite.
    void SetUvRectList(const std::vector<engine::Rect>& pixelRects, engine::Vector2 textureSize);

    FIELDS(id, url, size, aspectRatio, uvRectList, scale, offsetRatio)
};

/// The words that a text shows in place of an emoji or icon if `UText::UseEmojiToText` is on.
struct FEmojiToText {
    std::string id, text;
    FIELDS(id, text)
};

}  // namespace Lumora

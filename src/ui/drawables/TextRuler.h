// Measures a line of text character by character, with the same glyph widths as the layout of a `UText`, but without rendering glyphs. Used to cut
// off texts and to split them into pages.
//
// All widths are in the pixels in which the text generator works. Divide them by `UText::PixelsPerUnit` to get units of the widget.
#pragma once

#include "engine/base/Characters.h"
#include "ui/drawables/UText.h"

namespace Lumora {

class TextRuler {
public:
    explicit TextRuler(const UText& text)
        : font_(*text.Font()), isBold_(text.FontStyle() == engine::FontStyle::Bold || text.FontStyle() == engine::FontStyle::BoldAndItalic),
          pixels_(static_cast<int>(std::lround(static_cast<float>(text.FontSize()) * text.PixelsPerUnit()))),
          width_(text.RectSize().x * text.PixelsPerUnit() + 0.01f) {}

    /// Adds a character to the line. Returns the new width of the line.
    float Add(char32_t character) {
        if (last_ && font_.Advance(character, pixels_) > 0) way_ += font_.Kerning(last_, character, pixels_);
        last_ = character;
        return way_ += font_.Advance(character, pixels_, isBold_);
    }
    void Restart() { way_ = 0, last_ = 0; }
    float Way() const { return way_; }  ///< width of the line so far, in the text generator's pixels
    float Width() const { return width_; }  ///< width of the text widget, in the text generator's pixels; the line should fit into it
    bool IsTooLong() const { return way_ > width_; }

private:
    engine::Font& font_;
    bool isBold_;
    int pixels_;
    float width_, way_ = 0;
    char32_t last_ = 0;
};

}  // namespace Lumora

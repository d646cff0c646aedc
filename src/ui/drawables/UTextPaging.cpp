// The part of `UText` that splits a long text into pages.
#include <optional>
#include <utility>

#include "engine/base/Text.h"
#include "ui/core/UIConfig.h"
#include "ui/drawables/TextRuler.h"
#include "ui/drawables/UText.h"

namespace Lumora {

namespace {

/// Splits one text. Interprets only the markup for colours and line breaks: a colour that is open at the end of a page continues on the next.
class Pager {
public:
    Pager(const UText& text, std::u16string_view source, const std::vector<int>& rows, bool keepRow, bool wordWrap)
        : theme_(text.RichTextTheme()), source_(source), rows_(rows), keepRow_(keepRow), wordWrap_(wordWrap), ruler_(text) {}

    std::vector<std::string> Split() {
        for (size_t i = 0; i < source_.size() && !isLastPage_;) i = source_[i] == u'#' && i + 1 < source_.size() ? ReadTag(i + 1) : Measure(i, i);
        if (start_ < source_.size()) pages_.push_back(engine::ToUtf8(page_ += source_.substr(start_)));
        return std::move(pages_);
    }

private:
    struct Place {
        size_t at;
        std::vector<std::u16string> colors;  ///< colours of the tags that are open there
    };

    /// Reads the tag whose first character behind the "#" is at `i`. Returns where to read on.
    size_t ReadTag(size_t i) {
        std::u16string_view rest = source_.substr(i);
        if (const auto* color = theme_.TryGetColor(engine::ToUtf8(rest.substr(0, 64)))) {
            colors_.push_back(engine::ToUtf16(color->colorString));
            return i + engine::Utf16Length(color->id);
        }
        switch (rest[0]) {
            case u'c':
            case u'C':
                if (!HasColorCode(rest.substr(1))) return i + 1;
                colors_.emplace_back(rest.substr(1, 6));
                return i + 7;
            case u'z':
            case u'Z':
                if (!colors_.empty()) colors_.pop_back();
                return i + 1;
            case u'n': colors_.clear(); return i + 1;
            case u'r':
                if (EndRow()) EndPage(i, i + 1);  // the page ends with the "#", which shows nothing
                return i + 1;
            default: return Measure(i, i - 1);
        }
    }

    /// Measures the character at `i`. Returns where to read on. If the character doesn't fit, the next row begins with its word, or, if that is the
    /// row's only word, at `from`: at the character itself, or at a "#" before it.
    size_t Measure(size_t i, size_t from) {
        size_t length = 0;
        char32_t character = engine::CharacterAt(source_, i, length);
        if (character == U'\n') {
            if (EndRow()) EndPage(i, i + 1);
            return i + 1;
        }
        if (character == U' ' && UIConfig::Instance().autoUseNonStopSpace) character = U'\u00A0';
        const bool isFirst = ruler_.Way() == 0;
        if (!isFirst && engine::TextGenerator::CanBreakBetween(last_, character)) wordStart_ = {from, colors_};
        last_ = character;
        ruler_.Add(character);
        if (!ruler_.IsTooLong() || isFirst || engine::IsWhiteSpace(character)) return i + length;
        return Wrap(wordStart_ ? *wordStart_ : Place{from, colors_});
    }

    /// Ends the row before the word that doesn't fit. That word is read again, as part of the next row. The layout of the text may end rows earlier,
    /// to balance them, but needs as many.
    size_t Wrap(Place next) {
        colors_ = std::move(next.colors);
        if (EndRow()) {
            EndPage(next.at, next.at);
        } else if (wordWrap_) {
            page_.append(source_.substr(start_, next.at - start_)) += u'\n';
            start_ = next.at;
        }
        return next.at;
    }

    /// Ends the row. Returns whether it was the last row of the page.
    bool EndRow() {
        ruler_.Restart();
        wordStart_.reset();
        return ++usedRows_ >= rows_[std::min(pages_.size(), rows_.size() - 1)];
    }

    void EndPage(size_t end, size_t next) {
        pages_.push_back(engine::ToUtf8(page_ += source_.substr(start_, end - start_)));
        page_.clear();
        if (!colors_.empty()) {
            page_ = u"#c" + colors_.back();
            colors_.pop_back();
        }
        start_ = next;
        usedRows_ = 0;
        isLastPage_ = pages_.size() >= rows_.size() && !keepRow_;
    }

    const FRichTextTheme& theme_;
    std::u16string_view source_;
    const std::vector<int>& rows_;
    bool keepRow_, wordWrap_;
    TextRuler ruler_;
    char32_t last_ = 0;
    std::optional<Place> wordStart_;  ///< beginning of the row's last word; empty if it is the only one

    std::vector<std::string> pages_;
    std::u16string page_;  ///< the finished part of the current page
    size_t start_ = 0;  ///< where the part of the source begins that isn't in `page_` yet
    std::vector<std::u16string> colors_;
    int usedRows_ = 0;
    bool isLastPage_ = false;
};

}  // namespace

std::vector<std::string> UText::PageText(const std::string& source, int rows, bool wordWrap) const {
    return PageText(source, std::vector{rows}, true, wordWrap);
}

std::vector<std::string> UText::PageText(const std::string& source, const std::vector<int>& rows, bool keepRow, bool wordWrap) const {
    if (source.empty() || !Font() || rows.empty()) return {source};
    std::u16string units = engine::ToUtf16(source);
    return Pager(*this, units, rows, keepRow, wordWrap).Split();
}

}  // namespace Lumora

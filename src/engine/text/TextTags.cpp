#include "engine/text/TextTags.h"

#include <algorithm>

#include "engine/base/Text.h"

namespace engine {

namespace {

constexpr size_t LONGEST_TAG = 64;

class TagReader {
public:
    TagReader(std::u16string_view text, const TextSettings& settings, float fontSize) : text_(text), settings_(settings), fontSize_(fontSize) {
        bold_ = settings.fontStyle == FontStyle::Bold || settings.fontStyle == FontStyle::BoldAndItalic;
        italic_ = settings.fontStyle == FontStyle::Italic || settings.fontStyle == FontStyle::BoldAndItalic;
    }

    TaggedText Read() {
        read_.items.reserve(text_.size());
        for (size_t i = 0, length = 0; i < text_.size(); i += length) {
            if (settings_.isRich && text_[i] == u'<' && ReadTag(i, length)) continue;
            Add(i, CharacterAt(text_, i, length), Size());
        }
        read_.endSize = Size();
        return std::move(read_);
    }

private:
    float Size() const { return sizes_.empty() ? 1 : sizes_.back(); }

    void Add(size_t unit, char32_t character, float size, float width = 0) {
        read_.items.push_back({static_cast<int>(unit), character, size, width, bold_ > 0, italic_ > 0, !colors_.empty(),
                               colors_.empty() ? Color::Bytes{} : colors_.back()});
    }

    bool ReadTag(size_t start, size_t& length) {
        size_t end = text_.substr(start, LONGEST_TAG).find(u'>');
        if (end == std::u16string_view::npos) return false;
        std::string tag;
        for (char16_t unit : text_.substr(start + 1, end - 1)) {
            if (unit >= 0x80 && unit != 0xA0) return false;
            tag += unit == 0xA0 ? ' ' : static_cast<char>(unit);
        }
        length = end + 1;
        if (tag.starts_with('/')) return Close(tag);
        if (tag.starts_with("quad ")) return AddPlaceholder(start, tag);
        if (!Open(tag)) return false;
        read_.openings.push_back({static_cast<int>(start), static_cast<int>(start + length), read_.items.size()});
        return true;
    }

    bool Open(std::string_view tag) {
        if (tag == "b") return ++bold_;
        if (tag == "i") return ++italic_;
        if (tag.starts_with("size=")) {
            auto size = ParseReal(tag.substr(5));
            if (!size || *size <= 0) return false;
            sizes_.push_back(static_cast<float>(*size) / fontSize_);
            return true;
        }
        Color color;
        if (!tag.starts_with("color=") || !FindColor(tag.substr(6), color)) return false;
        colors_.push_back(color.ToBytes());
        return true;
    }

    bool FindColor(std::string_view name, Color& color) const {
        if (settings_.colorNames)
            for (const auto& [known, value] : *settings_.colorNames)
                if (known == name) return color = value, true;
        return Color::FromText(name, color);
    }

    bool Close(std::string_view tag) {
        if (tag == "/b") bold_ = std::max(bold_ - 1, 0);
        else if (tag == "/i") italic_ = std::max(italic_ - 1, 0);
        else if (tag == "/size") sizes_.resize(sizes_.size() - !sizes_.empty());
        else if (tag == "/color") colors_.resize(colors_.size() - !colors_.empty());
        else return false;
        return true;
    }

    bool AddPlaceholder(size_t unit, const std::string& tag) {
        float width = 1, size = Size();
        for (const std::string& part : Split(std::string_view(tag).substr(5), ' ')) {
            if (part.empty()) continue;
            size_t equals = part.find('=');
            auto value = equals == std::string::npos ? std::nullopt : ParseReal(std::string_view(part).substr(equals + 1));
            if (!value || *value < 0) return false;
            if (part.starts_with("width=")) width = static_cast<float>(*value);
            else if (part.starts_with("size=")) size = static_cast<float>(*value) / fontSize_;
            else return false;
        }
        Add(unit, TextItem::PLACEHOLDER, size, width);
        return true;
    }

    std::u16string_view text_;
    const TextSettings& settings_;
    float fontSize_;
    TaggedText read_;
    int bold_, italic_;
    std::vector<float> sizes_;
    std::vector<Color::Bytes> colors_;
};

}  // namespace

TaggedText ReadTags(std::u16string_view text, const TextSettings& settings, float fontSize) { return TagReader(text, settings, fontSize).Read(); }

}  // namespace engine

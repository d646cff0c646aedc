#include "ui/drawables/TextMarkup.h"

#include <algorithm>

#include "engine/base/Regex.h"
#include "engine/base/Text.h"
#include "ui/core/UIConfig.h"

namespace Lumora {

using engine::Color;
using engine::Regex;
using engine::RegexMatch;
using engine::ToUtf16;
using engine::ToUtf8;

namespace {

constexpr char16_t MARK_CHAR = u'#';
constexpr size_t COLOR_DIGITS = 6;
constexpr size_t LONGEST_NAME = 64;
constexpr std::u16string_view TAG_ICON = u"Icon_", TAG_GRAY_ICON = u"GrayIcon_";

// These patterns are matched at a given position, never searched for. A span has at least one character and ends at the next closing mark.
const Regex& SizePattern() {
    static const Regex pattern(u"\\((.+?)\\)");
    return pattern;
}
const Regex& UnderlinePattern() {
    static const Regex pattern(u"u(.+?)#u");
    return pattern;
}
const Regex& StrikelinePattern() {
    static const Regex pattern(u"s(.+?)#s");
    return pattern;
}
const Regex& MarkPattern() {
    static const Regex pattern(u"m(.+?)#m");
    return pattern;
}
const Regex& MapPattern() {
    static const Regex pattern(u"M\\((\\S+?)\\)(.+?)#M");
    return pattern;
}
const Regex& HyperlinkPattern() {
    static const Regex pattern(u"L\\((\\S+?)\\)(.+?)#L");
    return pattern;
}

bool IsDigit(char16_t unit) { return unit >= u'0' && unit <= u'9'; }
bool IsHex(char16_t unit) { return IsDigit(unit) || (unit >= u'A' && unit <= u'F') || (unit >= u'a' && unit <= u'f'); }

/// Returns the beginning of a text, up to the maximum length of a name.
std::string Name(std::u16string_view text) { return ToUtf8(text.substr(0, LONGEST_NAME)); }

Color Opaque(std::u16string_view digits) {
    Color color;
    return Color::FromText("#" + ToUtf8(digits), color) ? color : Color();
}

class Interpreter {
public:
    Interpreter(const FMarkupSettings& settings, FInterpretedText& result) : settings_(settings), result_(result), out_(result.text) {}

    /// Appends the translation of a text. Tags that are opened in it are closed at its end.
    void Interpret(std::u16string_view source) {
        std::vector<char16_t> open;
        for (size_t i = 0; i < source.size(); ++i) {
            if (source[i] != MARK_CHAR) {
                out_ += source[i];
                continue;
            }
            std::u16string_view rest = source.substr(i + 1);
            if (rest.empty()) break;
            i += ReadTag(rest, open);
        }
        CloseAll(open);
    }

private:
    /// Translates a tag; `text` begins behind its "#". Returns the length of the tag in units; 0 if there is no tag.
    size_t ReadTag(std::u16string_view text, std::vector<char16_t>& open) {
        if (text[0] == MARK_CHAR) {
            out_ += MARK_CHAR;
            return 1;
        }
        if (size_t taken = ReadEmoji(text)) return taken;
        if (size_t taken = ReadIcon(text)) return taken;
        if (size_t taken = ReadLine(text)) return taken;
        if (size_t taken = ReadHyperlink(text)) return taken;
        if (const auto* color = settings_.theme.TryGetColor(Name(text))) {
            OpenColor(ToUtf16(color->colorString), open);
            return ToUtf16(color->id).size();
        }
        return ReadStyle(text, open);
    }

    // --- Colour, bold, italic, size, line break, and their ends ---

    size_t ReadStyle(std::u16string_view text, std::vector<char16_t>& open) {
        switch (text[0]) {
            case u'c':
            case u'C':
                if (!HasColorCode(text.substr(1))) return 0;
                OpenColor(text.substr(1, COLOR_DIGITS), open);
                return 1 + COLOR_DIGITS;
            case u'b': return Open(u'b', u"<b>", open);
            case u'i': return Open(u'i', u"<i>", open);
            case u'F': return ReadSize(text, open);
            case u'r': out_ += u'\n'; return 1;
            case u'z':
            case u'Z': Close(open); return 1;
            case u'n': CloseAll(open); return 1;
            default: return 0;
        }
    }

    size_t Open(char16_t tag, std::u16string_view written, std::vector<char16_t>& open) {
        out_ += written;
        open.push_back(tag);
        return 1;
    }

    void OpenColor(std::u16string_view digits, std::vector<char16_t>& open) {
        (out_ += u"<color=#").append(digits) += u'>';
        colors_.emplace_back(digits);
        open.push_back(u'c');
    }

    size_t ReadSize(std::u16string_view text, std::vector<char16_t>& open) {
        RegexMatch match;
        if (!SizePattern().MatchAt(text, 1, match)) return 0;
        const UIConfig& config = UIConfig::Instance();
        std::string value = ToUtf8(match.Text(text, 1));
        value.erase(0, value.find_first_not_of(" \t+"));
        value.erase(value.find_last_not_of(" \t") + 1);
        auto size = engine::ParseInteger(value);
        if (value == "small") size = config.smallFontSize;
        if (value == "normal") size = config.normalFontSize;
        if (value == "big") size = config.largeFontSize;
        if (!size) return 0;
        out_ += u"<size=" + ToUtf16(std::to_string(*size)) + u">";
        open.push_back(u'F');
        return match.End();
    }

    void Close(std::vector<char16_t>& open) {
        if (open.empty()) return;
        switch (open.back()) {
            case u'c':
                out_ += u"</color>";
                if (!colors_.empty()) colors_.pop_back();
                break;
            case u'b': out_ += u"</b>"; break;
            case u'i': out_ += u"</i>"; break;
            default: out_ += u"</size>"; break;
        }
        open.pop_back();
    }
    void CloseAll(std::vector<char16_t>& open) {
        while (!open.empty()) Close(open);
    }

    // --- Emoji and icons ---

    /// Reads the longest number of up to three digits that is the id of an emoji.
    size_t ReadEmoji(std::u16string_view text) {
        size_t digits = 0;
        while (digits < 3 && digits < text.size() && IsDigit(text[digits])) ++digits;
        for (; digits > 0; --digits)
            if (const FEmojiData* emoji = UIConfig::Instance().TryGetEmojiData(ToUtf8(text.substr(0, digits)))) {
                AddEmoji(*emoji, false, false);
                return digits;
            }
        return 0;
    }

    size_t ReadIcon(std::u16string_view text) {
        bool isGray = text.starts_with(TAG_GRAY_ICON);
        if (!isGray && !text.starts_with(TAG_ICON)) return 0;
        size_t prefix = isGray ? TAG_GRAY_ICON.size() : TAG_ICON.size();
        const FEmojiData* icon = UIConfig::Instance().TryGetIconData(Name(text.substr(prefix)));
        if (!icon) return 0;
        AddEmoji(*icon, true, isGray);
        return prefix + ToUtf16(icon->id).size();
    }

    void AddEmoji(const FEmojiData& emoji, bool isIcon, bool isGray) {
        const UIConfig& config = UIConfig::Instance();
        if (settings_.useEmojiToText) {
            std::string words = config.TryGetEmojiToTextData(emoji.id);
            const bool isDefault = words.empty() && settings_.useDefaultEmojiText;
            if (isDefault) {
                words = config.TryGetDefaultEmojiToTextData(emoji.id);
                if (words.empty()) words = config.defaultEmojiToText;
            }
            if (isDefault || !words.empty()) {
                out_ += ToUtf16(words);
                return;
            }
        }
        result_.emoji.push_back({static_cast<int>(out_.size()), emoji.id, isIcon, isGray});
        std::string placeholder = "<quad width=" + engine::ToText(emoji.aspectRatio * emoji.scale);
        if (emoji.AbsoluteSize()) placeholder += " size=" + engine::ToText(emoji.size.y);
        out_ += ToUtf16(placeholder + ">");
    }

    // --- Lines and links ---

    size_t ReadLine(std::u16string_view text) {
        const Regex* pattern = nullptr;
        FUnderlineInfo line;
        switch (text[0]) {
            case u'u': pattern = &UnderlinePattern(); break;
            case u's': pattern = &StrikelinePattern(), line.type = ELineType::Strikeline; break;
            case u'm': pattern = &MarkPattern(), line.type = ELineType::Mark; break;
            case u'M': pattern = &MapPattern(), line.type = ELineType::Icon; break;
            default: return 0;
        }
        RegexMatch match;
        if (!pattern->MatchAt(text, 0, match)) return 0;
        if (line.type == ELineType::Mark) {
            line.color = UIConfig::Instance().markColor.WithAlpha(UIConfig::Instance().markOpacity);
        } else if (line.type == ELineType::Icon) {
            line.data = ToUtf8(match.Text(text, 1));
        } else if (!colors_.empty()) {
            // The colour is removed from the list, so a second line within the same colour tag gets that of the tag around it.
            line.color = Opaque(colors_.back());
            colors_.pop_back();
        }
        line.first = static_cast<int>(out_.size());
        Interpret(match.Text(text, match.groups.size() - 1));
        line.end = static_cast<int>(out_.size());
        result_.lines.push_back(std::move(line));
        return match.Length();
    }

    size_t ReadHyperlink(std::u16string_view text) {
        RegexMatch match;
        if (text[0] != u'L' || !HyperlinkPattern().MatchAt(text, 0, match)) return 0;
        std::u16string_view words = match.Text(text, 2);
        out_ += u"<color=#" + ToUtf16(settings_.theme.linkColorString) + u">";
        FHyperlinkInfo link;
        link.first = static_cast<int>(out_.size());
        Interpret(words);
        link.end = static_cast<int>(out_.size());
        out_ += u"</color>";
        link.text = ToUtf8(words);
        link.action = ToUtf8(match.Text(text, 1));
        if (settings_.enabledHyperline) result_.lines.push_back({link.first, link.end, ELineType::Underline, LinkColor(words), {}});
        result_.links.push_back(std::move(link));
        return match.Length();
    }

    /// Returns the colour of a link's underline: that of the colour tag with which the link's words begin, or else the theme's colour of links.
    Color LinkColor(std::u16string_view words) const {
        if (words[0] == MARK_CHAR) {
            if (words.size() > 2 && (words[1] == u'c' || words[1] == u'C') && HasColorCode(words.substr(2)))
                return Opaque(words.substr(2, COLOR_DIGITS));
            if (const auto* color = settings_.theme.TryGetColor(Name(words.substr(1)))) return color->color.WithAlpha(1);
        }
        return settings_.theme.linkColor.WithAlpha(1);
    }

    const FMarkupSettings& settings_;
    FInterpretedText& result_;
    std::u16string& out_;
    std::vector<std::u16string> colors_;  ///< colours of the open tags; underlines take theirs from here
};

}  // namespace

bool HasColorCode(std::u16string_view text) { return text.size() >= COLOR_DIGITS && std::all_of(text.begin(), text.begin() + COLOR_DIGITS, IsHex); }

FInterpretedText InterpretMarkup(std::u16string_view source, const FMarkupSettings& settings) {
    FInterpretedText result;
    Interpreter(settings, result).Interpret(source);
    return result;
}

}  // namespace Lumora

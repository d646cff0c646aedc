// The markup of texts: "#" and a short tag. `InterpretMarkup` translates it to the tags of the text generator. Icons, underlines and links
// are returned apart from the text, with their positions in UTF-16 units.
//
//     ##                    a "#"                          #r               a new line
//     #12  #Icon_Coin       an emoji, an icon              #b  #i           bold, italic
//     #GrayIcon_Coin        the icon in grey               #F(40) #F(big)   size
//     #uSale#u              underlined                     #cFF8800 #gold   colour: a code, or a name of the text's theme
//     #sSale#s              struck through                 #z  #n           ends the newest style, all styles
//     #mSale#m              highlighted                    #L(shop)Open the shop#L     a link with its action, which has no spaces
//     #M(Coin)Sale#M        covered by an icon of the same size
//
// If no tag follows a "#", the "#" is left out. Emoji, icons and colours are listed in the configuration, Lumora/Config/UIConfig.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Math.h"

namespace Lumora {

class FRichTextTheme;

/// An emoji or icon in a text. The text has a placeholder for it at the index `unit`, in UTF-16 units.
struct FEmojiInfo {
    int unit = 0;
    std::string id;
    bool isIcon = false;
    bool grayed = false;
};

enum class ELineType { Underline, Strikeline, Mark, Icon };

/// An underline, strike-through, highlight or icon that is drawn over a part of a text: from the UTF-16 unit `first` up to, but not including, `end`.
struct FUnderlineInfo {
    int first = 0, end = 0;
    ELineType type = ELineType::Underline;
    std::optional<engine::Color> color;  ///< colour of the underline, strike-through or highlight; empty: the text widget's own colour
    std::string data;  ///< for `ELineType::Icon`: id of the icon
};

struct FHyperlinkInfo {
    int first = 0, end = 0;
    std::string text;  ///< the words of the link as they were written, markup included
    std::string action;
    std::vector<engine::Rect> bounds;  ///< the areas that can be tapped, one for each line that the link covers; set by `UText` after the layout
};

struct FMarkupSettings {
    const FRichTextTheme& theme;
    bool useEmojiToText = false;  ///< shows emoji and icons as words, if the configuration has words for them
    /// With `useEmojiToText`: shows default words for emoji and icons that have none of their own, and nothing if the default is empty, too.
    bool useDefaultEmojiText = false;
    bool enabledHyperline = true;  ///< links are underlined
};

struct FInterpretedText {
    std::u16string text;
    std::vector<FEmojiInfo> emoji;
    std::vector<FUnderlineInfo> lines;
    std::vector<FHyperlinkInfo> links;
};

FInterpretedText InterpretMarkup(std::u16string_view source, const FMarkupSettings& settings);

/// Returns whether a text begins with a colour code: six hexadecimal digits.
bool HasColorCode(std::u16string_view text);

}  // namespace Lumora

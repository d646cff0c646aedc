// The markup of texts: "#" and a short tag. It becomes the tags of the text generator; icons, lines and links, which are more than
// letters, are noted with the units of the result that they belong to.
//
//     ##                    a "#"                          #r               a new line
//     #12  #Icon_Coin       an emoji, an icon              #b  #i           bold, italic
//     #GrayIcon_Coin        the icon in grey               #F(40) #F(big)   size
//     #uSale#u              underlined                     #cFF8800 #gold   colour: a code, or a name of the text's theme
//     #sSale#s              struck through                 #z  #n           ends the newest of these, or all
//     #mSale#m              marked                         #L(shop)Open the shop#L     a link with its action, which has no spaces
//     #M(Coin)Sale#M        under an icon as wide as it
//
// What is none of these loses its "#" and is shown. Emoji, icons and colours are listed in the configuration, Lumora/Config/UIConfig.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Math.h"

namespace Lumora {

class FRichTextTheme;

/// An emoji or icon in the place of one unit.
struct FEmojiInfo {
    int unit = 0;
    std::string id;
    bool isIcon = false;
    bool grayed = false;
};

enum class ELineType { Underline, Strikeline, Mark, Icon };

/// Something drawn along the units from `first` to before `end`.
struct FUnderlineInfo {
    int first = 0, end = 0;
    ELineType type = ELineType::Underline;
    std::optional<engine::Color> color;  ///< none: the text's own
    std::string data;  ///< the icon's id
};

struct FHyperlinkInfo {
    int first = 0, end = 0;
    std::string text;  ///< as it was written, markup included
    std::string action;
    std::vector<engine::Rect> bounds;  ///< one for each line that it reaches into; from the layout
};

struct FMarkupSettings {
    const FRichTextTheme& theme;
    bool useEmojiToText = false;        ///< words in place of emoji and icons that have some
    bool useDefaultEmojiText = false;   ///< and for all others the default ones
    bool enabledHyperline = true;       ///< links are underlined
};

struct FInterpretedText {
    std::u16string text;
    std::vector<FEmojiInfo> emoji;
    std::vector<FUnderlineInfo> lines;
    std::vector<FHyperlinkInfo> links;
};

FInterpretedText InterpretMarkup(std::u16string_view source, const FMarkupSettings& settings);

/// Whether this text begins with a colour of six digits.
bool HasColorCode(std::u16string_view text);

}  // namespace Lumora

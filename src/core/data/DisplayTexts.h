// Descriptions for screens: an icon, a name, and a text with up to five numbers; and how numbers are written.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/GameTypes.h"
#include "engine/render/Sprite.h"

namespace Vantorel {

/// A description whose texts are ready to be shown, in the selected language.
struct FinalDesc {
    engine::AssetRef<engine::Sprite> Icon;
    std::string Name, Description;
    Vantorel::Rarity Rarity = Vantorel::Rarity::Normal;
    bool operator==(const FinalDesc&) const = default;
};

/// Returns the short form of a number, such as "9999", "12.3K" or "1.2M".
std::string ShortNumber(float number);
float ShownHitPoints(float hitPoints);  ///< returns the number that screens show for hit points or damage, which is larger than the rules' own

/// A number in a text, and how it is written.
struct FormatInfo {
    enum class Type : int32_t {
        MulAtk = 0,  ///< the number is multiplied by the character's attack, then written like damage (`ShownHitPoints`)
        Percent = 1,
        Const = 2,
        ConstWithFix = 3,  ///< the number is written like damage (`ShownHitPoints`)
    };
    float number = 0;
    FormatInfo::Type type = FormatInfo::Type::MulAtk;

    std::string ToString() const;
    std::string ToRich(std::string_view color) const;
    FIELDS(number, type)
};
ENUM_NAMES(FormatInfo::Type, MulAtk, Percent, Const, ConstWithFix)

/// The keys of an icon and its texts. The icon's key is the path of its sprite.
struct IconTextKey {
    std::string IconKey, NameKey, DetailKey;

    engine::AssetRef<engine::Sprite> Icon() const;
    std::string Name() const;
    /// Returns the detail text with its gaps "{0}" to "{4}" filled. Gaps without a value become empty.
    std::string FormartDetail(std::vector<std::string> format = {}) const;
    FIELDS(IconKey, NameKey, DetailKey)
};

struct IconText {
    IconTextKey key;
    std::vector<FormatInfo> formats;  ///< numbers for the gaps in the detail text; only the first five are shown

    engine::AssetRef<engine::Sprite> Icon() const { return key.Icon(); }
    std::string Name() const { return key.Name(); }
    std::string Detail() const;
    std::string GetRichDetail(std::string_view color) const;
    std::string RichDetail() const { return GetRichDetail("lime"); }
    FIELDS(key, formats)
};

/// How screens show an item, a feature or an ability.
struct ItemConfig {
    engine::AssetRef<engine::Sprite> Icon;
    std::string NameKey, DescriptionKey;
    Vantorel::Rarity rarity = Vantorel::Rarity::Normal;

    std::string Name() const;
    std::string Description() const;
    FinalDesc GetFinal() const { return {Icon, Name(), Description(), rarity}; }
    FIELDS(Icon, NameKey, DescriptionKey, rarity)
};

struct CharacterSkillConfig : ItemConfig {
    engine::AssetRef<engine::Sprite> IconInGame;
    FIELDS_AND(ItemConfig, IconInGame)
};

}  // namespace Vantorel

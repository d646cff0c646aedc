// Descriptions of items, buffs and the like for the UI: an icon, a name, and a text with up to five numbers. Also formats numbers for the UI.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/GameTypes.h"
#include "engine/render/Sprite.h"

namespace Vantorel {

/// A description of an item, buff or the like whose texts are already in the selected language.
struct FinalDesc {
    engine::AssetRef<engine::Sprite> Icon;
    std::string Name, Description;
    Vantorel::Rarity Rarity = Vantorel::Rarity::Normal;
    bool operator==(const FinalDesc&) const = default;
};

/// Returns a number in a short form, such as "9999", "12.3K" or "1.2M".
std::string ShortNumber(float number);
/// Converts hit points or damage of the battle to the number that the UI shows: multiplies them by `GlobalConfig::damageShowRate`.
float ShownHitPoints(float hitPoints);

/// A number in a text, and how it is formatted.
struct FormatInfo {
    enum class Type : int32_t {
        MulAtk = 0,  ///< `number` is a multiple of the character's attack; the text shows the damage that this makes
        Percent = 1,
        Const = 2,
        ConstWithFix = 3,  ///< `number` is damage or hit points; the text shows it multiplied by `GlobalConfig::damageShowRate`
    };
    float number = 0;
    FormatInfo::Type type = FormatInfo::Type::MulAtk;

    std::string ToString() const;
    std::string ToRich(std::string_view color) const;
    FIELDS(number, type)
};
ENUM_NAMES(FormatInfo::Type, MulAtk, Percent, Const, ConstWithFix)

/// The keys of an icon, a name and a detail text. `IconKey` is the path of the sprite, the others are text keys.
struct IconTextKey {
    std::string IconKey, NameKey, DetailKey;

    engine::AssetRef<engine::Sprite> Icon() const;
    std::string Name() const;
    /// Returns the detail text with its placeholders "{0}" to "{4}" replaced by the values. Placeholders without a value disappear.
    std::string FormartDetail(std::vector<std::string> format = {}) const;
    FIELDS(IconKey, NameKey, DetailKey)
};

struct IconText {
    IconTextKey key;
    std::vector<FormatInfo> formats;  ///< numbers for the placeholders in the detail text, at most five

    engine::AssetRef<engine::Sprite> Icon() const { return key.Icon(); }
    std::string Name() const { return key.Name(); }
    std::string Detail() const;
    std::string GetRichDetail(std::string_view color) const;
    std::string RichDetail() const { return GetRichDetail("lime"); }
    FIELDS(key, formats)
};

/// The icon, texts and rarity with which the UI shows an item, a feature or an ability.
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

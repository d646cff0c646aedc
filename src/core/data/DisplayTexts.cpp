#include "core/data/DisplayTexts.h"

#include <fmt/core.h>

#include <cmath>

#include "core/Language.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalConfig.h"
#include "core/data/GlobalGroup.h"
#include "engine/base/Text.h"
#include "engine/scene/Assets.h"

namespace Vantorel {

namespace {
constexpr size_t MOST_NUMBERS = 5;
}

std::string ShortNumber(float number) {
    if (number >= 1000000) return Language::Number(engine::ToFixed(number / 1000000, 1, true)) + "M";
    if (number >= 10000) return Language::Number(engine::ToFixed(number / 1000, 1, true)) + "K";
    return engine::ToFixed(std::ceil(number), 0);
}

float ShownHitPoints(float hitPoints) { return hitPoints * DataManager::global().damageShowRate; }

std::string FormatInfo::ToString() const {
    switch (type) {
        case FormatInfo::Type::MulAtk: return ShortNumber(ShownHitPoints(number * (DataManager::buffRT ? DataManager::buffRT->atk : 1)));
        case FormatInfo::Type::Percent: return Language::Number(engine::ToFixed(number * 100, 1)) + "%";
        case FormatInfo::Type::ConstWithFix: return ShortNumber(ShownHitPoints(number));
        default: return Language::Number(engine::ToText(number));
    }
}

std::string FormatInfo::ToRich(std::string_view color) const { return fmt::format("<color={}>{}</color>", color, ToString()); }

engine::AssetRef<engine::Sprite> IconTextKey::Icon() const {
    if (IconKey.empty()) return nullptr;
    if (engine::HasAsset(typeid(engine::Sprite), IconKey)) return engine::Load<engine::Sprite>(IconKey);
    engine::LogInfo("Sprites Not Find : {}", IconKey);
    return nullptr;
}

std::string IconTextKey::Name() const { return Language::GetTextByKey(NameKey); }

std::string IconTextKey::FormartDetail(std::vector<std::string> format) const {
    format.resize(MOST_NUMBERS);
    return Language::Texts().Format(DetailKey, {format.begin(), format.end()});
}

std::string IconText::Detail() const {
    std::vector<std::string> numbers;
    for (const FormatInfo& info : formats) numbers.push_back(info.ToString());
    return key.FormartDetail(numbers);
}

std::string IconText::GetRichDetail(std::string_view color) const {
    std::vector<std::string> numbers;
    for (const FormatInfo& info : formats) numbers.push_back(info.ToRich(color));
    return key.FormartDetail(numbers);
}

std::string ItemConfig::Name() const { return Language::GetTextByKey(NameKey); }
std::string ItemConfig::Description() const { return Language::GetTextByKey(DescriptionKey); }

}  // namespace Vantorel

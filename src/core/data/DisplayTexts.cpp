#include "core/data/DisplayTexts.h"

#include <fmt/core.h>

#include "combat/GlobalGroup.h"
#include "core/Constants.h"
#include "core/SceneController.h"
#include "core/data/DataManager.h"
#include "engine/base/Text.h"
#include "engine/scene/Assets.h"

namespace Vantorel {

namespace {
constexpr size_t MOST_NUMBERS = 5;
}

std::string FormatInfo::ToString() const {
    switch (type) {
        case FormatInfo::Type::MulAtk: return SceneController::FixedHp(number * (DataManager::buffRT ? DataManager::buffRT->atk : 1));
        case FormatInfo::Type::Percent: return engine::ToFixed(number * 100, 1) + "%";
        case FormatInfo::Type::ConstWithFix: return SceneController::FixedHp(number);
        default: return engine::ToText(number);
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

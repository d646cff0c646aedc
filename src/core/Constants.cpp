#include "core/Constants.h"

#include <fmt/core.h>

#include <algorithm>
#include <memory>
#include <nlohmann/json.hpp>

#include "core/ServiceSettings.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Statics.h"
#include "engine/system/Files.h"
#include "engine/system/Http.h"

namespace Vantorel {

namespace {

ProjectSetting setting;
std::unique_ptr<engine::LocalTexts> texts;
AT_START = engine::RegisterReset([] {
    setting = ProjectSetting();
    HttpConst::ip.clear();
    texts.reset();
});

/// content/texts/<locale>.json: one flat object of keys and texts.
std::unique_ptr<engine::LocalTexts> LoadTexts() {
    auto loaded = std::make_unique<engine::LocalTexts>();
    std::vector<std::string> files = engine::ListFiles(engine::FileRoot::Content, "texts");
    std::erase_if(files, [](const std::string& file) { return !file.ends_with(".json"); });
    auto english = std::find(files.begin(), files.end(), "en.json");
    std::rotate(files.begin(), english, english == files.end() ? english : english + 1);
    for (const std::string& file : files) {
        engine::OrderedMap<std::string, std::string> read;
        try {
            std::string source = "texts/" + file;
            engine::ReadJson(engine::ParseJson(*engine::ReadFile(engine::FileRoot::Content, source), source, engine::Comments::Allowed), read,
                             engine::ReadRules::STRICT, source);
        } catch (const engine::DataError& problem) {
            engine::LogError("{}", problem.what());
        }
        loaded->AddLocale(file.substr(0, file.find('.')), std::move(read));
    }
    return loaded;
}

}  // namespace

ProjectSetting& ProjectSetting::Get() { return setting; }

std::string Language::Number(const std::string& english) {
    if (english.find_first_of(".,") == std::string::npos) return english;
    const std::string signs = GetTextByKey("number_signs");
    std::string number;
    for (char c : english) number += c == '.' ? signs.substr(0, 1) : c == ',' ? signs.substr(1) : std::string(1, c);
    return number;
}

engine::LocalTexts& Language::Texts() {
    if (!texts) texts = LoadTexts();
    return *texts;
}

int HttpConst::GetRandomPort() { return engine::LooksRandom().Range(52000, 52040); }  // no rule of the game may depend on it
int HttpConst::GetServerId() { return ServiceSettings::Get().serverId; }
const std::string& HttpConst::GetServerName() { return ServiceSettings::Get().serverName; }
std::string HttpConst::Url(std::string_view path, int port) {
    return fmt::format("{}://{}:{}/{}", engine::IsThisMachine(ip) ? "http" : "https", ip, port, path);
}

ItemType ElementConst::ItemOf(ElementType element) {
    switch (element) {
        case ElementType::Fire: return ItemType::CharacterSkillFire;
        case ElementType::Ice: return ItemType::CharacterSkillIce;
        case ElementType::Wind: return ItemType::CharacterSkillWind;
        case ElementType::Thunder: return ItemType::CharacterSkillThunder;
        default: return ItemType(0);
    }
}

}  // namespace Vantorel

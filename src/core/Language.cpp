#include "core/Language.h"

#include <algorithm>
#include <memory>
#include <nlohmann/json.hpp>

#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/base/Statics.h"
#include "engine/system/Files.h"

namespace Vantorel {

namespace {

std::unique_ptr<engine::LocalTexts> texts;
AT_START = engine::RegisterReset([] { texts.reset(); });

/// Loads content/texts/<locale>.json for all locales. Each file is a flat object of keys and texts.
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

}  // namespace Vantorel

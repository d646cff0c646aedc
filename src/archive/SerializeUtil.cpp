#include "archive/SerializeUtil.h"

#include <nlohmann/json.hpp>

#include "engine/base/Log.h"

namespace Vantorel {

std::string SerializeUtil::LoadJson(engine::FileRoot root, std::string_view path, float timeout) {
    if (timeout <= 0) {
        engine::LogError("Load Time Out");
        return {};
    }
    auto text = engine::ReadFile(root, path);
    if (!text) engine::LogError("Load Error {}", path);
    return text.value_or("");
}

bool SerializeUtil::TryCopies(std::string_view file, Form form, const std::function<void(std::string_view text)>& read) {
    for (engine::FileRoot root : {engine::FileRoot::Data, engine::FileRoot::Content}) {
        if (!engine::FileExists(root, file)) continue;
        try {
            std::string text = LoadJson(root, file);
            if (form == Form::Packed) text = engine::Unpack(text, file);
            read(text);
            return true;
        } catch (const std::exception& problem) {
            engine::LogError("{}", problem.what());
        }
    }
    engine::LogError("Try Load Error: {}", file);
    return false;
}

void SerializeUtil::Decode(std::string_view text, char separator, const std::function<void(const std::string&)>& add) {
    for (const std::string& piece : engine::Split(text, separator))
        if (!piece.empty()) add(piece);
}

void SerializeUtil::Decode(std::string_view text, char pairSeparator, char entrySeparator,
                           const std::function<void(const std::string&, const std::string&)>& add) {
    Decode(text, entrySeparator, [&](const std::string& piece) {
        std::vector<std::string> parts = engine::Split(piece, pairSeparator);
        if (parts.size() >= 2 && !parts[0].empty() && !parts[1].empty()) add(parts[0], parts[1]);
    });
}

int SerializeUtil::ToNumber(const std::string& text) {
    auto number = engine::ParseInteger(text);
    if (!number || !std::in_range<int>(*number)) throw engine::DataError("saved text", "", "expected a whole number, found \"" + text + "\"");
    return static_cast<int>(*number);
}

}  // namespace Vantorel

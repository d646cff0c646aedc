// Stands in for an object of the publisher's kit in Java, and records each call as a text, such as "setParam(project, qv7ro)". 64-bit integers end
// in "L" and floating-point numbers in "D": "setOnceUnixtime(id, 5L)".
#pragma once

#include <fmt/core.h>
#include <fmt/format.h>

#include <map>
#include <string>
#include <utility>
#include <vector>

#include "engine/system/JavaBridge.h"

namespace test {

class JavaRecorder : public engine::JavaObject {
public:
    /// `calls`: list to which the recorder adds the text of each call. Several recorders can share it.
    explicit JavaRecorder(std::vector<std::string>& calls) : calls_(calls) {}

    /// Return values of calls. A key is the text of a call, such as "getPropStr(UDID)", or only a method's name. Other calls return null.
    std::map<std::string, engine::JavaValue, std::less<>> results;

    static std::string Text(const engine::JavaValue& value) {
        struct Writer {
            std::string operator()(std::monostate) const { return "null"; }
            std::string operator()(bool value) const { return value ? "true" : "false"; }
            std::string operator()(int32_t value) const { return std::to_string(value); }
            std::string operator()(int64_t value) const { return std::to_string(value) + "L"; }
            std::string operator()(double value) const { return fmt::format("{}D", value); }
            std::string operator()(const std::string& value) const { return value; }
            std::string operator()(const engine::JavaHandle& value) const { return value ? "object" : "null"; }
            std::string operator()(const std::vector<engine::JavaHandle>& value) const { return fmt::format("{} objects", value.size()); }
            std::string operator()(const void* value) const { return value ? "data" : "null"; }
        };
        return std::visit(Writer(), value);
    }
    template <class... Arguments>
    static std::string Call(std::string_view method, const Arguments&... arguments) {
        return Line(method, {engine::ToJava(arguments)...});
    }

private:
    static std::string Line(std::string_view method, const std::vector<engine::JavaValue>& arguments) {
        std::vector<std::string> texts;
        for (const auto& argument : arguments) texts.push_back(Text(argument));
        return fmt::format("{}({})", method, fmt::join(texts, ", "));
    }
    engine::JavaValue Call(std::string_view method, const std::vector<engine::JavaValue>& arguments) override {
        calls_.push_back(Line(method, arguments));
        auto found = results.find(calls_.back());
        if (found == results.end()) found = results.find(method);
        return found == results.end() ? engine::JavaValue() : found->second;
    }
    std::vector<std::string>& calls_;
};

}  // namespace test

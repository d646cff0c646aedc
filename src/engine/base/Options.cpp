#include "engine/base/Options.h"

#include <fmt/core.h>

#include <algorithm>
#include <utility>

#include "engine/base/Text.h"

namespace engine {

void Options::Add(std::string usage, bool& isGiven, std::string help) {
    options_.push_back({std::move(usage), std::move(help), [&isGiven](std::string_view) { return isGiven = true; }});
}

void Options::Add(std::string usage, int& number, std::string help) {
    options_.push_back({std::move(usage), std::move(help), [&number](std::string_view value) {
                            auto read = ParseInteger(value);
                            if (!read || !std::in_range<int>(*read)) return false;
                            number = static_cast<int>(*read);
                            return true;
                        }});
}

void Options::Add(std::string usage, std::string& text, std::string help) {
    options_.push_back({std::move(usage), std::move(help), [&text](std::string_view value) {
                            text = value;
                            return true;
                        }});
}

void Options::Add(std::string usage, std::vector<std::string>& texts, std::string help) {
    options_.push_back({std::move(usage), std::move(help), [&texts](std::string_view value) {
                            texts.emplace_back(value);
                            return true;
                        }});
}

void Options::Add(std::string usage, std::optional<std::string>& text, std::string help) {
    options_.push_back({std::move(usage), std::move(help), [&text](std::string_view value) {
                            text = value;
                            return true;
                        }});
}

Options::Option* Options::FindNamed(std::string_view name) {
    auto found = std::ranges::find_if(options_, [name](const Option& option) { return option.IsNamed() && option.Name() == name; });
    return found == options_.end() ? nullptr : &*found;
}

Options::Option* Options::NextPlace() {
    auto found = std::ranges::find_if(options_, [](const Option& option) { return !option.IsNamed() && (!option.isGiven || option.IsList()); });
    return found == options_.end() ? nullptr : &*found;
}

std::optional<int> Options::Read(int count, const char* const* arguments) {
    const std::vector<std::string_view> given(arguments + std::min(count, 1), arguments + count);
    if (std::ranges::find(given, "--help") != given.end()) {
        ShowHelp();
        return 0;
    }
    for (size_t i = 0; i < given.size(); ++i) {
        bool isNamed = given[i].starts_with('-') && given[i].size() > 1;
        Option* option = isNamed ? FindNamed(given[i]) : NextPlace();
        if (!option) return Refuse(isNamed ? fmt::format("unknown option {}", given[i]) : fmt::format("unexpected argument \"{}\"", given[i]));
        std::string_view value = given[i];
        if (isNamed && option->TakesValue()) {
            bool hasValue = i + 1 < given.size() && !given[i + 1].starts_with("--");
            if (!hasValue && !option->MayStandAlone()) return Refuse(fmt::format("{} needs a value", option->Name()));
            value = hasValue ? given[++i] : "";
        }
        if (!option->take(value)) return Refuse(fmt::format("{}: expected a whole number, not \"{}\"", option->usage, value));
        option->isGiven = true;
    }
    for (const Option& option : options_)
        if (option.IsNeeded() && !option.isGiven) return Refuse(fmt::format("the argument {} is missing", option.usage));
    return std::nullopt;
}

int Options::Refuse(std::string_view problem) const {
    fmt::print(stderr, "{}: {}; see --help\n", program_, problem);
    return 2;
}

void Options::ShowHelp() const {
    fmt::print("{}", program_);
    for (const Option& option : options_)
        if (!option.IsNamed()) fmt::print(" {}", option.usage);
    fmt::print("\n{}\n\n", purpose_);
    size_t width = std::string_view("--help").size();
    for (const Option& option : options_) width = std::max(width, option.usage.size());
    for (const Option& option : options_) fmt::print("  {:{}}  {}\n", option.usage, width, option.help);
    fmt::print("  {:{}}  shows this help\n", "--help", width);
}

}  // namespace engine

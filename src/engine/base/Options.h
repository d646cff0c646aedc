// What a program can be told on its command line: listed once, each with a line of help.
//
//     int frames = -1;
//     bool showsFrameRate = false;
//     Options options("vantorel", "Opens the game's window.");
//     options.Add("--frames N", frames, "ends after so many frames");
//     options.Add("--fps", showsFrameRate, "shows the frame rate");
//     if (auto result = options.Read(count, arguments)) return *result;
//
// The first words also say what kind it is: "--name" is on or off, "--name X" takes a value, "--name [X]" may, "<x>" has to be there, "[x]" may be
// left out, and "[x...]" takes whatever is left. `--help` is always there.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Options {
public:
    Options(std::string program, std::string purpose) : program_(std::move(program)), purpose_(std::move(purpose)) {}

    void Add(std::string usage, bool& isGiven, std::string help);
    void Add(std::string usage, int& number, std::string help);
    void Add(std::string usage, std::string& text, std::string help);
    void Add(std::string usage, std::vector<std::string>& texts, std::string help);
    /// "--name [X]": the text is empty when the name stands alone.
    void Add(std::string usage, std::optional<std::string>& text, std::string help);

    /// With what the program shall end at once: 0 after the help was shown, 2 after something was wrong. Empty: it can go on.
    [[nodiscard]] std::optional<int> Read(int count, const char* const* arguments);
    /// Says what is wrong with what was given, and answers 2.
    [[nodiscard]] int Refuse(std::string_view problem) const;

private:
    struct Option {
        std::string usage, help;
        std::function<bool(std::string_view value)> take;  ///< false: not understood
        bool isGiven = false;

        std::string Name() const { return usage.substr(0, usage.find(' ')); }
        bool IsNamed() const { return usage.starts_with("--"); }
        bool TakesValue() const { return !IsNamed() || usage.find(' ') != std::string::npos; }
        bool MayStandAlone() const { return IsNamed() && usage.ends_with(']'); }
        bool IsNeeded() const { return usage.starts_with('<'); }
        bool IsList() const { return usage.ends_with("...]"); }
    };
    Option* FindNamed(std::string_view name);
    Option* NextPlace();
    void ShowHelp() const;

    std::string program_, purpose_;
    std::vector<Option> options_;
};

}  // namespace engine

// Options: reads the command line of a program into variables, and prints the help.
//
//     int frames = -1;
//     bool showsFrameRate = false;
//     Options options("vantorel", "Opens the game's window.");
//     options.Add("--frames N", frames, "ends after so many frames");
//     options.Add("--fps", showsFrameRate, "shows the frame rate");
//     if (auto result = options.Read(count, arguments)) return *result;
//
// The first text of `Add` is shown in the help, and also says what kind of option it is: "--name" has no value, "--name X" has one, "--name [X]" may
// have one. "<x>" is an argument without a name that must be given, "[x]" one that may be left out, and "[x...]" takes all remaining ones. `--help`
// is always there.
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
    /// Adds an option whose value may be left out: "--name [X]". `text` becomes empty if the option is given without a value, and stays std::nullopt
    /// if the option isn't given.
    void Add(std::string usage, std::optional<std::string>& text, std::string help);

    /// Reads the arguments of main() into the variables that were passed to `Add`. If the program has to end, returns the exit code: 0 after
    /// `--help`, 2 after an error. Otherwise returns std::nullopt.
    [[nodiscard]] std::optional<int> Read(int count, const char* const* arguments);
    /// Prints a problem that the program itself has found in the arguments, and returns the exit code 2.
    [[nodiscard]] int Refuse(std::string_view problem) const;

private:
    struct Option {
        std::string usage, help;
        std::function<bool(std::string_view value)> take;  ///< writes the value to the caller's variable; false if it isn't valid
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

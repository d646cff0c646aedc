// Regular expressions for UTF-16 text. They are case-sensitive, "." also matches line breaks, and classes such as "\s" follow Unicode.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct RegexMatch {
    struct Group {
        size_t start = 0, length = 0;
        bool took = false;  ///< false if the group took no part in the match, like "(b)" when "a|(b)" matches "a"
    };
    std::vector<Group> groups;  ///< [0] is the whole match, [1] the first group in parentheses

    size_t Start() const { return groups[0].start; }
    size_t Length() const { return groups[0].length; }
    size_t End() const { return Start() + Length(); }
    std::u16string_view Text(std::u16string_view source, size_t group = 0) const { return source.substr(groups[group].start, groups[group].length); }
};

class Regex {
public:
    /// Compiles the pattern. If it isn't valid, logs an error, and the expression never matches.
    explicit Regex(std::u16string_view pattern);
    ~Regex();
    Regex(const Regex&) = delete;
    Regex& operator=(const Regex&) = delete;

    bool IsValid() const { return code_ != nullptr; }
    /// Returns whether a pattern is valid. Logs nothing, so that callers can report an error in their own way.
    static bool IsPattern(std::u16string_view pattern);

    /// Finds the first match that begins at `from` or later. Returns false if there is none.
    [[nodiscard]] bool Find(std::u16string_view text, RegexMatch& match, size_t from = 0) const;
    /// Finds a match only if it begins exactly at `place`.
    [[nodiscard]] bool MatchAt(std::u16string_view text, size_t place, RegexMatch& match) const;
    /// Returns the text with every match replaced. In `replacement`, $0 stands for the whole match, $1 for its first group, and $$ for "$".
    std::u16string Replace(std::u16string_view text, std::u16string_view replacement) const;

private:
    void* code_ = nullptr;
};

}  // namespace engine

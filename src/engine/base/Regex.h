// Patterns over 16-bit text. Line breaks are matched by ".", white space is what Unicode calls so, and letters differ by case.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct RegexMatch {
    struct Group {
        size_t start = 0, length = 0;
        bool took = false;  ///< part in the match
    };
    std::vector<Group> groups;  ///< 0 is the whole match

    size_t Start() const { return groups[0].start; }
    size_t Length() const { return groups[0].length; }
    size_t End() const { return Start() + Length(); }
    std::u16string_view Text(std::u16string_view source, size_t group = 0) const { return source.substr(groups[group].start, groups[group].length); }
};

class Regex {
public:
    /// A pattern that can't be read is an error in the log, and matches nothing.
    explicit Regex(std::u16string_view pattern);
    ~Regex();
    Regex(const Regex&) = delete;
    Regex& operator=(const Regex&) = delete;

    bool IsValid() const { return code_ != nullptr; }
    /// For patterns that others write: says so without a word in the log.
    static bool IsPattern(std::u16string_view pattern);

    /// The first match that begins at `from` or behind it.
    [[nodiscard]] bool Find(std::u16string_view text, RegexMatch& match, size_t from = 0) const;
    /// Only a match that begins exactly there.
    [[nodiscard]] bool MatchAt(std::u16string_view text, size_t place, RegexMatch& match) const;
    /// Every match gives way to `replacement`, in which $1 stands for the first group, $0 for all of it and $$ for a "$".
    std::u16string Replace(std::u16string_view text, std::u16string_view replacement) const;

private:
    void* code_ = nullptr;
};

}  // namespace engine

#include "engine/base/Regex.h"

#define PCRE2_CODE_UNIT_WIDTH 16
#include <pcre2.h>

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace engine {

namespace {

PCRE2_SPTR Units(std::u16string_view text) { return reinterpret_cast<PCRE2_SPTR>(text.data()); }

bool Match(const void* code, std::u16string_view text, size_t from, uint32_t options, RegexMatch& match) {
    if (!code || from > text.size()) return false;
    const auto* pattern = static_cast<const pcre2_code*>(code);
    pcre2_match_data* data = pcre2_match_data_create_from_pattern(pattern, nullptr);
    int found = pcre2_match(pattern, Units(text), text.size(), from, options, data, nullptr);
    if (found > 0) {
        const PCRE2_SIZE* places = pcre2_get_ovector_pointer(data);
        match.groups.assign(pcre2_get_ovector_count(data), {});
        for (size_t i = 0; i < match.groups.size(); ++i)
            if (places[2 * i] != PCRE2_UNSET) match.groups[i] = {places[2 * i], places[2 * i + 1] - places[2 * i], true};
    }
    pcre2_match_data_free(data);
    return found > 0;
}

void AppendReplacement(std::u16string_view text, std::u16string_view replacement, const RegexMatch& match, std::u16string& result) {
    for (size_t i = 0; i < replacement.size(); ++i) {
        char16_t next = replacement[i] == u'$' && i + 1 < replacement.size() ? replacement[i + 1] : u'\0';
        bool isGroup = next >= u'0' && next <= u'9' && static_cast<size_t>(next - u'0') < match.groups.size();
        if (isGroup) result += match.Text(text, next - u'0');
        else result += replacement[i];
        if (isGroup || next == u'$') ++i;
    }
}

}  // namespace

namespace {
pcre2_code* Compile(std::u16string_view pattern, PCRE2_SIZE& badPlace) {
    int error = 0;
    // Without PCRE2_UTF, patterns match 16-bit units. So a text can be searched even if editing has cut a surrogate pair in two.
    return pcre2_compile(Units(pattern), pattern.size(), PCRE2_DOTALL | PCRE2_UCP, &error, &badPlace, nullptr);
}
}  // namespace

bool Regex::IsPattern(std::u16string_view pattern) {
    PCRE2_SIZE place = 0;
    pcre2_code* code = Compile(pattern, place);
    pcre2_code_free(code);
    return code != nullptr;
}

Regex::Regex(std::u16string_view pattern) {
    PCRE2_SIZE place = 0;
    code_ = Compile(pattern, place);
    if (!code_) LogError("the regular expression \"{}\" is invalid from character {} on", ToUtf8(pattern), place + 1);
}

Regex::~Regex() { pcre2_code_free(static_cast<pcre2_code*>(code_)); }

bool Regex::Find(std::u16string_view text, RegexMatch& match, size_t from) const { return Match(code_, text, from, 0, match); }

bool Regex::MatchAt(std::u16string_view text, size_t place, RegexMatch& match) const { return Match(code_, text, place, PCRE2_ANCHORED, match); }

std::u16string Regex::Replace(std::u16string_view text, std::u16string_view replacement) const {
    std::u16string result;
    size_t done = 0;
    RegexMatch match;
    for (size_t from = 0; Find(text, match, from);) {
        result += text.substr(done, match.Start() - done);
        AppendReplacement(text, replacement, match, result);
        done = match.End();
        from = std::max(done, match.Start() + 1);
        if (match.Length() == 0 && done < text.size()) result += text[done++];
    }
    return result += text.substr(std::min(done, text.size()));
}

}  // namespace engine

// Answers that go wrong on purpose, ordered by a test. One line of JSON orders how the next ones of a path look:
//
//     {"path": "query_server_time", "delay": 3.5}
//     {"path": "levels/plan.json", "cut": 100, "times": 3}
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Fields.h"

struct Fault {
    std::string path;
    int times = 1;            ///< so many answers
    float delay = 0;          ///< seconds
    bool isSilent = false;    ///< nothing ever comes, and the connection stays
    int64_t cut = -1;         ///< the connection ends after so many bytes, those of the head included
    int64_t bodyCut = -1;     ///< the same, counted from the body's first byte
    int status = 0;           ///< 0: the answer's own
    std::string location;     ///< of a redirect
    bool replacesText = false;
    std::string text;         ///< in place of the answer's, when `replacesText`
    int repeat = 1;           ///< the text so many times
    int64_t length = -1;      ///< announced in place of the true one
    bool ignoresRange = false;
    FIELDS(path, times, delay, isSilent, cut, bodyCut, status, location, replacesText, text, repeat, length, ignoresRange)
};

class Faults {
public:
    /// Throws `engine::DataError` when the line cannot be read.
    void Order(const std::string& line);
    /// The one that the next answer of this path has, if any.
    Fault Take(const std::string& path);

private:
    std::vector<Fault> ordered_;
};

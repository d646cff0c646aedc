// Answers of the server that go wrong on purpose, for tests. One line of JSON orders what goes wrong with the next answers for a path:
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
    int times = 1;            ///< for how many answers
    float delay = 0;          ///< seconds
    bool isSilent = false;    ///< no answer is sent, and the connection stays open
    int64_t cut = -1;         ///< the connection ends after so many bytes, including the header; -1 for never
    int64_t bodyCut = -1;     ///< the same, but counted from the first byte of the body
    int status = 0;           ///< HTTP status; 0 for the answer's own
    std::string location;     ///< address of a redirect
    bool replacesText = false;
    std::string text;           ///< sent instead of the answer's own text if `replacesText` is set
    int repeat = 1;             ///< how many times the text is sent
    int64_t length = -1;        ///< announced instead of the true length; -1 for the true one
    bool ignoresRange = false;  ///< sends the whole file although a part was asked for
    FIELDS(path, times, delay, isSilent, cut, bodyCut, status, location, replacesText, text, repeat, length, ignoresRange)
};

class Faults {
public:
    /// Throws `engine::DataError` when the line cannot be read.
    void Order(const std::string& line);
    /// Returns the fault for the next answer on this path, and counts it. If none was ordered, returns one that changes nothing.
    Fault Take(const std::string& path);

private:
    std::vector<Fault> ordered_;
};

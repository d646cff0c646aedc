// Faults that tests order from the server: its next answers for a path then go wrong. Each order is one line of JSON:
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
    int times = 1;            ///< number of answers that go wrong in this way
    float delay = 0;          ///< seconds until the answer is sent
    bool isSilent = false;    ///< no answer is sent, and the connection stays open
    int64_t cut = -1;         ///< number of bytes, header included, after which the connection ends; -1: no limit
    int64_t bodyCut = -1;     ///< number of bytes of the body after which the connection ends; -1: no limit
    int status = 0;           ///< HTTP status; 0: the answer's own
    std::string location;     ///< URL to which the client is redirected, with a `status` such as 302; empty: none
    bool replacesText = false;
    std::string text;           ///< sent instead of the answer's own text if `replacesText` is set
    int repeat = 1;             ///< how many times the answer contains the text
    int64_t length = -1;        ///< value of the header Content-Length; -1: the true length
    bool ignoresRange = false;  ///< sends the whole file even if the client has asked for a part of it
    FIELDS(path, times, delay, isSilent, cut, bodyCut, status, location, replacesText, text, repeat, length, ignoresRange)
};

class Faults {
public:
    /// Adds the fault that a line of JSON describes. Throws `engine::DataError` if the line can't be read.
    void Order(const std::string& line);
    /// Returns the fault for the next answer for this path, and uses up one of its `times`. If none was ordered, returns one that changes nothing.
    Fault Take(const std::string& path);

private:
    std::vector<Fault> ordered_;
};

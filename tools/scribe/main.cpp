// Turns the levels, tables and buffs of content/ into the files that the game reads. Writes them into the folder that the baker has filled.

#include <fmt/core.h>

#include <exception>
#include <string>

#include "Buffs.h"
#include "Levels.h"
#include "Tables.h"
#include "engine/base/Options.h"

int main(int count, char** arguments) {
    std::string authored, made;
    engine::Options options("scribe", "Turns the levels, tables and buffs of content/ into the files that the game reads.");
    options.Add("<content>", authored, "the folder of the sources: content");
    options.Add("<out>", made, "the folder that the game reads: build/dev/content");
    if (auto result = options.Read(count, arguments)) return *result;
    try {
        scribe::WriteTables(authored, made, scribe::WriteLevels(authored, made));
        scribe::WriteBuffs(authored, made);
    } catch (const std::exception& problem) {
        fmt::print(stderr, "content: {}\n", problem.what());
        return 1;
    }
}

// Writes the levels, tables and buffs of content/ in the form that the game reads, into the folder that the baker has filled.

#include <fmt/core.h>

#include <exception>
#include <string>

#include "Buffs.h"
#include "Levels.h"
#include "Tables.h"
#include "engine/base/Options.h"

int main(int count, char** arguments) {
    std::string authored, made;
    engine::Options options("scribe", "Writes levels, tables and buffs as the game reads them.");
    options.Add("<content>", authored, "the folder of what is authored");
    options.Add("<out>", made, "the folder that the game reads");
    if (auto result = options.Read(count, arguments)) return *result;
    try {
        scribe::WriteTables(authored, made, scribe::WriteLevels(authored, made));
        scribe::WriteBuffs(authored, made);
    } catch (const std::exception& problem) {
        fmt::print(stderr, "content: {}\n", problem.what());
        return 1;
    }
}

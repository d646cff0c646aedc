// Reads and writes whole files, for the tools that make the game's content.
#pragma once

#include <filesystem>
#include <fstream>
#include <sstream>
#include <stdexcept>
#include <string>
#include <string_view>

namespace tools {

/// Throws when the file cannot be read.
inline std::string ReadWhole(const std::filesystem::path& file) {
    std::ifstream stream(file, std::ios::binary);
    std::ostringstream content;
    content << stream.rdbuf();
    if (!stream) throw std::runtime_error("cannot read " + file.string());
    return std::move(content).str();
}

/// Writes the file only if its content changes. An equal file keeps its time stamp, so that later build steps needn't run again.
inline void WriteWhole(const std::filesystem::path& file, std::string_view content) {
    if (std::filesystem::exists(file) && ReadWhole(file) == content) return;
    std::filesystem::create_directories(file.parent_path());
    std::ofstream stream(file, std::ios::binary);
    stream << content;
    if (!stream.flush()) throw std::runtime_error("cannot write " + file.string());
}

}  // namespace tools

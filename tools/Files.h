// Functions that read and write whole files, for the tools that build the game's content.
#pragma once

#include <filesystem>
#include <fstream>
#include <sstream>
#include <stdexcept>
#include <string>
#include <string_view>

namespace tools {

/// Returns the content of a file. Throws if the file can't be read.
inline std::string ReadWhole(const std::filesystem::path& file) {
    std::ifstream stream(file, std::ios::binary);
    std::ostringstream content;
    content << stream.rdbuf();
    if (!stream) throw std::runtime_error("cannot read " + file.string());
    return std::move(content).str();
}

/// Writes a file, unless it has this content already: it then keeps its modification time, and later build steps needn't run again. Also creates
/// missing folders.
inline void WriteWhole(const std::filesystem::path& file, std::string_view content) {
    if (std::filesystem::exists(file) && ReadWhole(file) == content) return;
    std::filesystem::create_directories(file.parent_path());
    std::ofstream stream(file, std::ios::binary);
    stream << content;
    if (!stream.flush()) throw std::runtime_error("cannot write " + file.string());
}

}  // namespace tools

// Small things that all steps of the baker need.
#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace baker {

/// Throws when the file cannot be read.
std::string ReadWhole(const std::filesystem::path& file);
/// Writes only what changed, so that later steps see old times on equal files.
void WriteWhole(const std::filesystem::path& file, std::string_view content);
/// Without a shell. Throws with the command when it fails.
void Run(const std::vector<std::string>& command);
std::string HashText(std::string_view text);
/// Calls `work` for 0 .. count - 1 on all cores; throws the first problem.
void InParallel(size_t count, const std::function<void(size_t)>& work);

}  // namespace baker

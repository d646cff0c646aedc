// Small things that all steps of the baker need.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "../Files.h"

namespace baker {

using tools::ReadWhole, tools::WriteWhole;

/// Without a shell. Throws with the command when it fails.
void Run(const std::vector<std::string>& command);
std::string HashText(std::string_view text);
/// Makes what the cache lacks, under another name first: a build that is stopped leaves no half of it.
void MakeOnce(const std::filesystem::path& file, const std::function<void(const std::filesystem::path& fresh)>& make);
/// Calls `work` for 0 .. count - 1 on all cores; throws the first problem.
void InParallel(size_t count, const std::function<void(size_t)>& work);

}  // namespace baker

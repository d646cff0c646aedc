// Small things that all steps of the baker need.
#pragma once

#include <atomic>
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

/// Pictures and sounds of earlier runs, each named by what it is made of. One run at a time uses it: the build sees to that.
class Cache {
public:
    /// Throws away what a run that was stopped has left unfinished.
    explicit Cache(std::filesystem::path folder);
    /// Makes what is missing; only what is whole gets its name.
    std::filesystem::path Get(const std::string& name, const std::function<void(const std::filesystem::path& fresh)>& make);

private:
    static constexpr const char* UNFINISHED = "unfinished";

    std::filesystem::path folder_;
    std::atomic<int> made_ = 0;  ///< two equal drawings may be made at once
};

/// Calls `work` for 0 .. count - 1 on all cores; throws the first problem.
void InParallel(size_t count, const std::function<void(size_t)>& work);

}  // namespace baker

// What all steps of the baker need: running programs, a cache, and work on all cores.
#pragma once

#include <atomic>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "../Files.h"

namespace baker {

using tools::ReadWhole, tools::WriteWhole;

/// Runs a program without a shell and waits for its end. If it fails, throws an error that names the command.
void Run(const std::vector<std::string>& command);
std::string HashText(std::string_view text);

/// A folder with pictures and sounds of earlier runs. The name of each file is a hash of what it was made from. Only one run at a time can use
/// the folder; the build takes care of that.
class Cache {
public:
    /// Deletes files that a stopped run has left unfinished.
    explicit Cache(std::filesystem::path folder);
    /// Returns the path of the file `name`. If it is missing, `make` has to write it to `fresh`; it gets its name only when it is complete.
    std::filesystem::path Get(const std::string& name, const std::function<void(const std::filesystem::path& fresh)>& make);

private:
    static constexpr const char* UNFINISHED = "unfinished";

    std::filesystem::path folder_;
    std::atomic<int> made_ = 0;  ///< numbers the unfinished files, because two equal drawings may be made at the same time
};

/// Calls `work` with 0 to `count` - 1, on all cores. Throws the first exception when all calls have ended.
void InParallel(size_t count, const std::function<void(size_t)>& work);

}  // namespace baker

// What several steps of the baker need: to run programs, to cache results, and to work on all cores.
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

/// A folder with the pictures and sounds that earlier runs have made. The name of each file contains a hash of what it was made from. Only one
/// process at a time may use the folder; the build ensures that.
class Cache {
public:
    /// Creates the folder if it is missing, and deletes the unfinished files of an earlier run that was stopped.
    explicit Cache(std::filesystem::path folder);
    /// Returns the path of the cached file `name`. If it doesn't exist, first calls `make`, which has to write the file to the path `fresh`. Can be
    /// called from several threads.
    std::filesystem::path Get(const std::string& name, const std::function<void(const std::filesystem::path& fresh)>& make);

private:
    static constexpr const char* UNFINISHED = "unfinished";

    std::filesystem::path folder_;
    std::atomic<int> made_ = 0;  ///< number of the last unfinished file; in its name, so that no two threads write the same file
};

/// Calls `work` with each number from 0 to `count` - 1, on all cores, and waits for all calls. If calls have thrown, throws the first exception.
void InParallel(size_t count, const std::function<void(size_t)>& work);

}  // namespace baker

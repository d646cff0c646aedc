// A new folder for files that are needed only for a while. Other users of this machine can't foresee its name, so they can't lay files or links there
// in advance, and they can't open it.
#pragma once

#include <cstdlib>
#include <filesystem>
#include <stdexcept>
#include <string>
#include <system_error>

namespace engine {

class TemporaryFolder {
public:
    TemporaryFolder() {
        if (!mkdtemp(path_.data())) throw std::runtime_error("cannot make the folder " + path_);
    }
    /// Deletes the folder with its files.
    ~TemporaryFolder() {
        std::error_code problem;
        std::filesystem::remove_all(path_, problem);
    }
    TemporaryFolder(const TemporaryFolder&) = delete;
    const std::string& Path() const { return path_; }

private:
    std::string path_ = std::filesystem::temp_directory_path() / "vantorel-XXXXXX";
};

}  // namespace engine

#include "engine/system/Files.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>

#include "engine/base/Log.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

std::string folders[2];
std::map<std::pair<FileRoot, std::string>, std::string> texts;

std::string Clean(std::string_view path) { return fs::path(path).lexically_normal().string(); }

/// Writes the content to a file. False if not all of it could be written.
bool WriteWhole(const std::string& path, std::string_view content, Sync sync) {
    ::unlink(path.c_str());  // if the data folder came from somebody else, this may be a link to another file of the player
    int file = ::open(path.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0644);
    if (file < 0) return false;
    bool good = true;
    while (good && !content.empty()) {
        ssize_t written = ::write(file, content.data(), content.size());
        good = written > 0 || (written < 0 && errno == EINTR);
        if (written > 0) content.remove_prefix(static_cast<size_t>(written));
    }
    if (good && sync == Sync::Yes) good = ::fsync(file) == 0;
    return ::close(file) == 0 && good;
}

void SyncPlace(const std::string& path) {
    int file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return;
    ::fsync(file);
    ::close(file);
}

}  // namespace

void SetFileRoots(std::string dataFolder, std::string contentFolder) {
    folders[static_cast<int>(FileRoot::Data)] = std::move(dataFolder);
    folders[static_cast<int>(FileRoot::Content)] = std::move(contentFolder);
}

std::string FilePath(FileRoot root, std::string_view path) { return folders[static_cast<int>(root)] + '/' + std::string(path); }

std::optional<std::string> ReadFile(FileRoot root, std::string_view path) {
    if (auto text = texts.find({root, Clean(path)}); text != texts.end()) return text->second;
    std::string place = FilePath(root, path);
    std::error_code error;
    const uintmax_t size = fs::file_size(place, error);  // an error if this isn't a regular file
    if (error) return std::nullopt;
    std::ifstream file(place, std::ios::binary);
    if (!file) return std::nullopt;
    std::string content;
    size_t filled = 0;
    do {
        // With one byte more than the file has, the first read reaches its end. More reads follow only if the file has grown.
        content.resize(std::max<size_t>(2 * filled, size + 1));
        file.read(content.data() + filled, static_cast<std::streamsize>(content.size() - filled));
        filled += static_cast<size_t>(file.gcount());
    } while (file);
    if (file.bad()) return std::nullopt;  // never return a part of the file
    content.resize(filled);
    return content;
}

std::optional<std::string> ReadFileStart(FileRoot root, std::string_view path, size_t bytes) {
    if (auto text = texts.find({root, Clean(path)}); text != texts.end()) return text->second.substr(0, bytes);
    std::ifstream file(FilePath(root, path), std::ios::binary);
    if (!file) return std::nullopt;
    std::string start(bytes, '\0');
    file.read(start.data(), static_cast<std::streamsize>(bytes));
    start.resize(static_cast<size_t>(file.gcount()));
    return start;
}

bool FileExists(FileRoot root, std::string_view path) {
    std::error_code error;
    return texts.contains({root, Clean(path)}) || fs::is_regular_file(FilePath(root, path), error);
}

std::vector<std::string> ListFiles(FileRoot root, std::string_view folder, bool deep) {
    std::vector<std::string> names;
    std::error_code error;
    fs::path base = FilePath(root, folder);
    for (fs::recursive_directory_iterator entry(base, error), end; !error && entry != end; entry.increment(error)) {
        if (entry->is_directory() && !deep) entry.disable_recursion_pending();
        if (entry->is_regular_file()) names.push_back(entry->path().lexically_relative(base).string());
    }
    std::string prefix = folder.empty() ? "" : Clean(folder) + '/';
    for (const auto& [key, text] : texts) {
        if (key.first != root || !key.second.starts_with(prefix)) continue;
        std::string name = key.second.substr(prefix.size());
        if (deep || name.find('/') == std::string::npos) names.push_back(name);
    }
    std::sort(names.begin(), names.end());
    names.erase(std::unique(names.begin(), names.end()), names.end());
    return names;
}

bool WriteSafely(std::string_view path, std::string_view content, Sync sync) {
    texts.erase({FileRoot::Data, Clean(path)});
    std::string place = FilePath(FileRoot::Data, path), fresh = place + ".new";
    std::error_code error;
    fs::path folder = fs::path(place).parent_path();
    fs::create_directories(folder, error);
    if (!WriteWhole(fresh, content, sync) || std::rename(fresh.c_str(), place.c_str()) != 0) {
        LogError("cannot write {}", place);
        fs::remove(fresh, error);
        return false;
    }
    if (sync == Sync::Yes) SyncPlace(folder.string());  // the folder holds the file's new name, which must reach the disk, too
    return true;
}

void SyncFile(std::string_view path) {
    const std::string place = FilePath(FileRoot::Data, path);
    SyncPlace(place);
    SyncPlace(fs::path(place).parent_path().string());  // as in `WriteSafely`
}

bool DeleteFile(std::string_view path) {
    if (texts.erase({FileRoot::Data, Clean(path)}) > 0) return true;
    std::error_code error;
    return fs::remove(FilePath(FileRoot::Data, path), error) && !error;
}

bool MoveFile(std::string_view from, std::string_view to) {
    if (auto text = texts.extract({FileRoot::Data, Clean(from)})) {
        texts.insert_or_assign({FileRoot::Data, Clean(to)}, std::move(text.mapped()));
        return true;
    }
    std::error_code error;
    std::string target = FilePath(FileRoot::Data, to);
    fs::create_directories(fs::path(target).parent_path(), error);
    fs::rename(FilePath(FileRoot::Data, from), target, error);
    return !error;
}

std::optional<std::string> JoinUntrusted(std::string_view folder, std::string_view name, NameKind kind) {
    bool isWrong = name.empty() || name.starts_with('/') || name.find('\\') != std::string_view::npos || name.find('\0') != std::string_view::npos ||
                   (kind == NameKind::PlainName && name.find('/') != std::string_view::npos);
    for (const fs::path& part : fs::path(name)) isWrong |= part == ".." || part == ".";
    if (isWrong) {
        LogWarning("refused the file name \"{}\": it would lead out of its folder", name);
        return std::nullopt;
    }
    std::string path(folder);
    if (!path.empty() && !path.ends_with('/')) path += '/';
    return path + std::string(name);
}

void SetFileText(FileRoot root, std::string_view path, std::string text) { texts[{root, Clean(path)}] = std::move(text); }
void ForgetFileTexts() { texts.clear(); }

}  // namespace engine

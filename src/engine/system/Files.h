// Files below two roots: writable data, and read-only content shipped with the game.
// All reading is synchronous and works on the main thread. Tests may replace files by texts in memory.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

enum class FileRoot { Data, Content };

/// Where the two roots are; set once by the engine.
void SetFileRoots(std::string dataFolder, std::string contentFolder);
/// The machine's path of a file below a root.
std::string FilePath(FileRoot root, std::string_view path);
/// "file://" + path
std::string FileAddress(FileRoot root, std::string_view path);

/// Nothing when the file is missing or cannot be read.
[[nodiscard]] std::optional<std::string> ReadFile(FileRoot root, std::string_view path);
/// At most so many of its first bytes.
[[nodiscard]] std::optional<std::string> ReadFileStart(FileRoot root, std::string_view path, size_t bytes);
bool FileExists(FileRoot root, std::string_view path);
/// Names of the files in a folder, sorted; folders below it are visited too when `deep`, with their path in front.
std::vector<std::string> ListFiles(FileRoot root, std::string_view folder, bool deep = false);

enum class Sync { No, Yes };
/// Writes a second file, syncs it to the disk when asked, and renames it over the first: a killed process leaves the old
/// or the new file whole. Folders are made as needed. Data only.
[[nodiscard]] bool WriteSafely(std::string_view path, std::string_view content, Sync sync = Sync::No);
/// Brings a file that was written without sync to the disk.
void SyncFile(std::string_view path);
[[nodiscard]] bool DeleteFile(std::string_view path);
[[nodiscard]] bool MoveFile(std::string_view from, std::string_view to);

/// Joins a name that came from outside (a catalogue, a download) to a folder: nothing for empty names, absolute paths and
/// "..", and for separators where a plain name is meant.
enum class NameKind { PlainName, RelativePath };
[[nodiscard]] std::optional<std::string> JoinUntrusted(std::string_view folder, std::string_view name, NameKind kind = NameKind::PlainName);

/// For tests: this text stands in place of the file until `ForgetFileTexts`.
void SetFileText(FileRoot root, std::string_view path, std::string text);
void ForgetFileTexts();

}  // namespace engine

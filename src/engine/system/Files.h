// Reads and writes files below two folders: `Data` for the player's files, and `Content` for those shipped with the game, which are only read.
// Reading and writing are synchronous, and for the main thread only. Tests may replace files by texts in memory.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// The folder to which a file's path is relative: `Data` holds the player's files, `Content` those shipped with the game.
enum class FileRoot { Data, Content };

/// Sets where the folders `Data` and `Content` are on this machine. Called once by the engine.
void SetFileRoots(std::string dataFolder, std::string contentFolder);
/// Returns a file's full path on this machine.
std::string FilePath(FileRoot root, std::string_view path);

/// Returns the whole file; std::nullopt if it is missing or can't be read.
[[nodiscard]] std::optional<std::string> ReadFile(FileRoot root, std::string_view path);
/// Returns the beginning of a file, at most this many bytes; std::nullopt if the file is missing or can't be read.
[[nodiscard]] std::optional<std::string> ReadFileStart(FileRoot root, std::string_view path, size_t bytes);
bool FileExists(FileRoot root, std::string_view path);
/// Returns the names of the files in a folder, sorted. With `deep` also the files in its subfolders, as paths relative to `folder`.
std::vector<std::string> ListFiles(FileRoot root, std::string_view folder, bool deep = false);

/// Whether `WriteSafely` waits until the file is on the disk.
enum class Sync { No, Yes };
/// Writes a file below `Data`, and creates its folder if needed. Even if the program is killed meanwhile, the file has either its old or its new
/// content, never a part. `Sync::Yes` also waits until the content is on the disk, so that it survives a power cut. Returns false, with an error in
/// the log, if the file can't be written.
[[nodiscard]] bool WriteSafely(std::string_view path, std::string_view content, Sync sync = Sync::No);
/// Waits until the content of a file that was written with `Sync::No` is on the disk. May be called from any thread.
void SyncFile(std::string_view path);
[[nodiscard]] bool DeleteFile(std::string_view path);
[[nodiscard]] bool MoveFile(std::string_view from, std::string_view to);

/// Which names `JoinUntrusted` accepts: only plain file names, or also paths such as "a/b.txt".
enum class NameKind { PlainName, RelativePath };
/// Joins a folder and a file name that isn't the game's own, such as one from a downloaded catalogue. Returns std::nullopt, with a warning in the
/// log, if the name is empty, could lead out of the folder (as "/a" or "../a" would), or isn't of this `kind`.
[[nodiscard]] std::optional<std::string> JoinUntrusted(std::string_view folder, std::string_view name, NameKind kind = NameKind::PlainName);

/// For tests: from now on, reading this file returns `text`, until the file is written or `ForgetFileTexts` is called.
void SetFileText(FileRoot root, std::string_view path, std::string text);
void ForgetFileTexts();

}  // namespace engine

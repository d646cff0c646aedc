#include "platform/download/HttpFileDownloader.h"

#include <fcntl.h>
#include <fmt/core.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <condition_variable>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <mutex>
#include <set>
#include <stdexcept>
#include <system_error>
#include <thread>
#include <utility>

#include "engine/base/Text.h"
#include "engine/system/Http.h"
#include "platform/download/HashUtils.h"
#include "platform/download/ThreadJobManager.h"

namespace Vantorel {

using Status = EnumHttpWebFileRequestStatus;
namespace fs = std::filesystem;

namespace {

constexpr int64_t LARGEST_FILE = 256 << 20;
constexpr int BUFFER_SIZE = 16384;

struct DiskFull : std::runtime_error {
    DiskFull() : std::runtime_error("the disk is full") {}
};

/// A lock on a path, so that only one worker writes to it. An aborted download may still be writing when the next one of the same file begins.
class PathHold {
public:
    PathHold(std::string path, const std::stop_token& stop) : path_(std::move(path)) {
        std::unique_lock guard(lock);
        isHeld_ = change.wait(guard, stop, [this] { return !held.contains(path_); });
        if (isHeld_) held.insert(path_);
    }
    ~PathHold() {
        if (!isHeld_) return;
        std::scoped_lock guard(lock);
        held.erase(path_);
        change.notify_all();
    }
    PathHold(const PathHold&) = delete;
    explicit operator bool() const { return isHeld_; }

private:
    inline static std::mutex lock;
    inline static std::condition_variable_any change;
    inline static std::set<std::string> held;
    std::string path_;
    bool isHeld_;
};

}  // namespace

/// The file with the data received so far, and its digest.
class HttpFileDownloader::PartialFile final : public engine::HttpSink {
public:
    PartialFile(HttpFileDownloader& owner, std::string path) : path(std::move(path)), owner_(owner) {}
    ~PartialFile() override { Close(); }

    void Open() {
        file_ = open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0644);
        if (file_ < 0) throw std::system_error(errno, std::generic_category(), path);
        char buffer[BUFFER_SIZE];
        for (int64_t left = static_cast<int64_t>(lseek(file_, 0, SEEK_END)), place = 0; left > 0;) {
            ssize_t count = pread(file_, buffer, sizeof buffer, place);
            if (count <= 0 || owner_.stop_.stop_requested()) return;
            digest_.Add({buffer, static_cast<size_t>(count)});
            owner_.bytesLoaded_ = place += count;
            left -= count;
        }
    }
    void Close() {
        if (file_ >= 0) close(std::exchange(file_, -1));
    }
    bool StartOver() {
        if (ftruncate(file_, 0) != 0 || lseek(file_, 0, SEEK_SET) != 0) return Refuse(std::generic_category().message(errno));
        digest_ = Md5();
        owner_.bytesLoaded_ = 0;
        return true;
    }
    bool Fits() const { return owner_.checksum_ == HashUtils::NONE || HashUtils::HashCode(digest_) == owner_.checksum_; }

    bool Begin(const Head& head) override {
        constexpr int PARTIAL_CONTENT = 206;
        if (head.status != PARTIAL_CONTENT) {  // the server sends the whole file, not just the missing part
            if (!StartOver()) return false;
        } else if (head.begin != owner_.bytesLoaded_) {
            return Refuse("the server sent another part of the file");
        }
        if (head.length >= 0) owner_.bytesTotal_ = head.length + owner_.bytesLoaded_;
        return owner_.bytesTotal_ <= LARGEST_FILE || Refuse("the file is too large");
    }
    bool Write(std::string_view bytes) override {
        if (owner_.bytesLoaded_ + static_cast<int64_t>(bytes.size()) > LARGEST_FILE) return Refuse("the file is too large");
        for (std::string_view left = bytes; !left.empty();) {
            ssize_t count = write(file_, left.data(), left.size());
            if (count < 0 && errno == EINTR) continue;
            if (count < 0) {
                isDiskFull = errno == ENOSPC || errno == EDQUOT;
                return Refuse(std::generic_category().message(errno));
            }
            left.remove_prefix(static_cast<size_t>(count));
        }
        digest_.Add(bytes);
        owner_.bytesLoaded_ += static_cast<int64_t>(bytes.size());
        KeepSpeed(static_cast<int64_t>(bytes.size()));
        return true;
    }

    const std::string path;
    std::string refusal;  ///< why this sink has stopped the download; empty if it hasn't
    bool isDiskFull = false;

private:
    bool Refuse(std::string reason) {
        refusal = std::move(reason);
        return false;
    }

    /// Called after each received piece. Waits as long as the speed limit demands: 25 ms for each 40th of the bytes allowed per second. Returns early
    /// if the limit is changed or the download is stopped.
    void KeepSpeed(int64_t bytes) {
        constexpr std::chrono::milliseconds SLICE(25);
        constexpr int64_t SLICES_A_SECOND = 40;
        int64_t speed = owner_.netSpeed_;
        if (speed != lastSpeed_) {
            lastSpeed_ = speed;
            carry_ = 0;
            sliceEnd_ = std::chrono::steady_clock::now() + SLICE;
        }
        if (speed <= 0) return;
        int64_t quota = std::max<int64_t>(1, speed / SLICES_A_SECOND);
        for (carry_ += bytes; carry_ >= quota; carry_ -= quota) {
            if (owner_.stop_.stop_requested() || owner_.netSpeed_ != speed) return;
            std::this_thread::sleep_until(sliceEnd_);
            sliceEnd_ = std::chrono::steady_clock::now() + SLICE;
        }
    }

    HttpFileDownloader& owner_;
    int file_ = -1;
    Md5 digest_;
    int64_t lastSpeed_ = 0, carry_ = 0;
    std::chrono::steady_clock::time_point sliceEnd_;
};

HttpFileDownloader::HttpFileDownloader(std::string url, std::string dstPath, int64_t checksum, int timeOut)
    : url_(std::move(url)), filePath_(std::move(dstPath)), checksum_(checksum), timeOut_(timeOut) {}

void HttpFileDownloader::Load() {
    if (std::exchange(isLoading_, true)) return;
    if (url_.empty()) return End(Status::InvalidURL, "Invalid url!");
    if (filePath_.empty()) return End(Status::InvalidFilePath, "Invalid file path!");
    if (ThreadJobManager* manager = ThreadJobManager::Inst()) manager->AddJob(shared_from_this());
    else Abandon();
}

void HttpFileDownloader::Fail(Status status, std::string error) {
    status_ = status;
    error_ = std::move(error);
}

void HttpFileDownloader::End(Status status, std::string error) {
    Fail(status, std::move(error));
    isDone_ = true;
}

/// Deletes the file `target`. Unless the file `meta` says that `partial` belongs to this checksum, also deletes `partial` and writes the checksum to
/// `meta`.
static void PrepareFiles(const std::string& target, const std::string& partial, const std::string& meta, int64_t checksum) {
    fs::remove(target);
    if (fs::path folder = fs::path(target).parent_path(); !folder.empty()) fs::create_directories(folder);
    std::string text;
    {
        std::ifstream file(meta);
        text.assign(std::istreambuf_iterator<char>(file), {});
    }
    if (checksum != HashUtils::NONE && engine::ParseInteger(text) == checksum) return;
    fs::remove(partial);
    fs::remove(meta);  // may be a link, as in `engine::WriteSafely`
    std::ofstream file(meta);
    if (!file) throw std::system_error(errno, std::generic_category(), meta);
    file << checksum;
    if (!file.flush()) throw DiskFull();
}

void HttpFileDownloader::DoThreadedWork() {
    PathHold hold(filePath_, stop_.get_token());
    if (!hold || stop_.stop_requested()) return Fail(Status::Abort, "Abort");
    const std::string meta = filePath_ + ".temp.meta";
    PartialFile partial(*this, filePath_ + ".temp");
    auto drop = [&](Status status, std::string error) {
        std::error_code ignored;
        partial.Close();
        fs::remove(partial.path, ignored);
        Fail(status, std::move(error));
    };
    try {
        PrepareFiles(filePath_, partial.path, meta, checksum_);
        partial.Open();
    } catch (const DiskFull& problem) {
        return drop(Status::NotEngouhSpaceInDownLoad, problem.what());
    }

    bool isWholeAlready = bytesLoaded_ > 0 && partial.Fits();  // the last attempt was interrupted before it could rename the file
    if (!isWholeAlready) {
        engine::HttpRequest request{.url = url_, .timeout = 0, .silence = static_cast<float>(timeOut_) / 1000};
        request.headers = {fmt::format("Range: bytes={}-", bytesLoaded_.load())};
        engine::HttpReply reply = engine::RunHttp(request, partial, stop_.get_token());
        constexpr int RANGE_NOT_SATISFIABLE = 416;
        if (reply.status == RANGE_NOT_SATISFIABLE && partial.StartOver()) {  // the partial file does not belong to the server's file
            request.headers.clear();
            reply = engine::RunHttp(request, partial, stop_.get_token());
        }
        if (stop_.stop_requested()) return Fail(Status::Abort, "Abort");
        if (partial.isDiskFull) return drop(Status::NotEngouhSpaceInDownLoad, partial.refusal);
        if (!partial.refusal.empty()) return drop(Status::HttpError, partial.refusal);
        if (!reply.IsGood()) return Fail(Status::HttpError, reply.error);
        if (!partial.Fits()) return drop(Status::InvalidFile, "Invalid file");
    }

    partial.Close();
    std::error_code problem;
    fs::rename(partial.path, filePath_, problem);
    if (problem) return Fail(Status::Unkown, "Unkown");
    fs::remove(meta, problem);
}

}  // namespace Vantorel

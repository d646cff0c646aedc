#include "Tools.h"

#include <openssl/evp.h>
#include <spawn.h>
#include <sys/wait.h>

#include <atomic>
#include <exception>
#include <mutex>
#include <stdexcept>
#include <thread>

extern char** environ;

namespace baker {

namespace fs = std::filesystem;

void Run(const std::vector<std::string>& command) {
    std::vector<char*> arguments;
    for (const std::string& part : command) arguments.push_back(const_cast<char*>(part.c_str()));
    arguments.push_back(nullptr);
    pid_t child = 0;
    int state = 1;
    if (posix_spawnp(&child, arguments[0], nullptr, nullptr, arguments.data(), environ) == 0) waitpid(child, &state, 0);
    if (state == 0) return;
    std::string text;
    for (const std::string& part : command) text += part + " ";
    throw std::runtime_error("this command failed: " + text);
}

std::string HashText(std::string_view text) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    EVP_Digest(text.data(), text.size(), digest, &length, EVP_sha1(), nullptr);
    std::string hex;
    for (unsigned i = 0; i < length; ++i) {
        hex += "0123456789abcdef"[digest[i] >> 4];
        hex += "0123456789abcdef"[digest[i] & 15];
    }
    return hex;
}

Cache::Cache(fs::path folder) : folder_(std::move(folder)) {
    fs::remove_all(folder_ / UNFINISHED);
    fs::create_directories(folder_ / UNFINISHED);
}

fs::path Cache::Get(const std::string& name, const std::function<void(const fs::path& fresh)>& make) {
    fs::path file = folder_ / name;
    if (fs::exists(file)) return file;
    fs::path fresh = folder_ / UNFINISHED / (std::to_string(++made_) + file.extension().string());
    make(fresh);
    fs::rename(fresh, file);
    return file;
}

void InParallel(size_t count, const std::function<void(size_t)>& work) {
    std::atomic<size_t> next = 0;
    std::exception_ptr problem;
    std::mutex lock;
    std::vector<std::thread> threads;
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
        threads.emplace_back([&] {
            for (size_t index; (index = next++) < count;) {
                try {
                    work(index);
                } catch (...) {
                    std::scoped_lock guard(lock);
                    if (!problem) problem = std::current_exception();
                }
            }
        });
    for (std::thread& thread : threads) thread.join();
    if (problem) std::rethrow_exception(problem);
}

}  // namespace baker

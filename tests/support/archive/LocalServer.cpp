#include "support/archive/LocalServer.h"

#include <arpa/inet.h>
#include <fcntl.h>
#include <fmt/core.h>
#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <stdexcept>
#include <thread>

#include "engine/Engine.h"

namespace test {

namespace {

using Time = std::chrono::steady_clock;
constexpr std::chrono::seconds PATIENCE(10);

void Expect(bool isTrue, const std::string& problem) {
    if (!isTrue) throw std::runtime_error(problem);
}

std::string OwnAddress() {
    int process = getpid();
    return fmt::format("127.{}.{}.{}", 64 + (process >> 16), process >> 8 & 255, process & 255);
}

}  // namespace

LocalServer::LocalServer(std::vector<std::string> options) : options_(std::move(options)), address_(OwnAddress()) {
    std::filesystem::create_directories(Folder() + "/files");
    Start();
}

LocalServer::~LocalServer() { Kill(); }

void LocalServer::Start() {
    std::string program = std::filesystem::canonical("/proc/self/exe").parent_path() / "server";
    std::vector<std::string> words = {program, "--address", address_, "--folder", Folder(), "--faults"};
    words.insert(words.end(), options_.begin(), options_.end());
    std::vector<char*> arguments;
    for (std::string& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);

    int pipe[2];
    Expect(pipe2(pipe, O_CLOEXEC) == 0, "no pipe");  // no other process inherits the pipe, which would keep the server alive
    size_t before = Lines().size();
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_adddup2(&files, pipe[0], STDIN_FILENO);
    posix_spawn_file_actions_addopen(&files, STDOUT_FILENO, (Folder() + "/lines").c_str(), O_WRONLY | O_CREAT | O_APPEND, 0600);
    int result = posix_spawn(&process_, program.c_str(), &files, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&files);
    close(pipe[0]);
    input_ = pipe[1];
    Expect(result == 0, "cannot run " + program);
    Expect(WaitForLine("listening", before), "the server did not start");
}

void LocalServer::Kill() {
    if (process_ <= 0) return;
    kill(process_, SIGKILL);
    waitpid(process_, nullptr, 0);
    close(input_);
    process_ = 0;
}

void LocalServer::Order(const std::string& fault) {
    size_t before = Lines().size();
    std::string line = fault + "\n";
    Expect(write(input_, line.data(), line.size()) == static_cast<ssize_t>(line.size()), "the server does not listen");
    Expect(WaitForLine("ordered", before), fault + "\n" + Lines().substr(before));
}

std::string LocalServer::Url(int port, std::string_view path, std::string_view scheme) const {
    return fmt::format("{}://{}:{}/{}", scheme, address_, port, path);
}

void LocalServer::Offer(const std::string& name, std::string_view content) const {
    std::filesystem::path path = Folder() + "/files/" + name;
    std::filesystem::create_directories(path.parent_path());
    std::ofstream(path, std::ios::binary) << content;
}

std::string LocalServer::Lines() const {
    std::ifstream file(Folder() + "/lines");
    return {std::istreambuf_iterator<char>(file), {}};
}

int LocalServer::CountOf(std::string_view path) const {
    std::string lines = Lines(), part = fmt::format(" {} account ", path);
    int count = 0;
    for (size_t place = 0; (place = lines.find(part, place)) != std::string::npos; ++place) ++count;
    return count;
}

bool LocalServer::WaitForLine(std::string_view line, size_t from) const {
    for (auto begin = Time::now(); Time::now() - begin < PATIENCE; std::this_thread::sleep_for(std::chrono::milliseconds(1)))
        if (Lines().find(line, from) != std::string::npos) return true;
    return false;
}

std::string LocalServer::Talk(int port, std::string_view bytes) const {
    int connection = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    timeval patience{.tv_sec = PATIENCE.count()};
    setsockopt(connection, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
    sockaddr_in place{.sin_family = AF_INET, .sin_port = htons(static_cast<uint16_t>(port))};
    inet_pton(AF_INET, address_.c_str(), &place.sin_addr);
    std::string answer;
    if (connect(connection, reinterpret_cast<sockaddr*>(&place), sizeof place) == 0) {
        send(connection, bytes.data(), bytes.size(), MSG_NOSIGNAL);
        char part[4096];
        for (ssize_t count; (count = recv(connection, part, sizeof part, 0)) > 0;) answer.append(part, static_cast<size_t>(count));
    }
    close(connection);
    return answer;
}

std::string LocalServer::Post(int port, std::string_view path, std::string_view body, std::string_view type) const {
    return Talk(port, fmt::format("POST /{} HTTP/1.1\r\nHost: {}\r\nContent-Type: {}\r\nContent-Length: {}\r\n\r\n{}", path, address_, type,
                                  body.size(), body));
}

bool LocalServer::Until(const std::function<bool()>& condition, double seconds) {
    auto begin = Time::now(), last = begin;
    while (!condition()) {
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
        auto now = Time::now();
        if (std::chrono::duration<double>(now - begin).count() > seconds) return false;
        engine::Engine::Current().Step(std::chrono::duration<float>(now - last).count());
        last = now;
    }
    return true;
}

}  // namespace test

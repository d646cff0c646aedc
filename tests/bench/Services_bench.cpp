// Measures the network services against the game's real server program, each figure beside its lower bound.

#include <benchmark/benchmark.h>
#include <curl/curl.h>
#include <fcntl.h>
#include <openssl/evp.h>
#include <unistd.h>

#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <memory>
#include <string>
#include <thread>

#include "app/Game.h"
#include "archive/ArchiveUtil.h"
#include "engine/base/Statics.h"
#include "engine/scene/Scene.h"
#include "engine/system/Probe.h"
#include "engine/system/TemporaryFolder.h"
#include "platform/download/HashUtils.h"
#include "platform/download/HttpFileDownloader.h"
#include "support/archive/LocalServer.h"

using namespace Vantorel;

namespace {

namespace fs = std::filesystem;

// --- Download of 64 MB, with the digest ---

const std::string& Film() {
    static const std::string content = [] {
        std::string text(64 << 20, '\0');
        uint32_t value = 1;
        for (char& byte : text) byte = static_cast<char>((value = value * 1664525 + 1013904223) >> 24);
        return text;
    }();
    return content;
}
const std::string& Folder() {
    static const engine::TemporaryFolder folder;
    return folder.Path();
}
fs::path Target() { return Folder() + "/film"; }

/// The lower bound of `Download`: the HTTP library, the digest and `write` in a plain loop.
void DownloadBare(benchmark::State& state) {
    struct Sink {
        int file;
        EVP_MD_CTX* digest;
    };
    test::LocalServer server;
    server.Offer("film", Film());
    std::string url = server.Url(test::FILES, "film");
    for (auto _ : state) {
        Sink sink{open(Target().c_str(), O_WRONLY | O_CREAT | O_TRUNC, 0600), EVP_MD_CTX_new()};
        EVP_DigestInit_ex(sink.digest, EVP_md5(), nullptr);
        CURL* request = curl_easy_init();
        curl_easy_setopt(request, CURLOPT_URL, url.c_str());
        curl_easy_setopt(request, CURLOPT_WRITEDATA, &sink);
        curl_easy_setopt(
            request, CURLOPT_WRITEFUNCTION, +[](char* bytes, size_t, size_t count, void* to) -> size_t {
                Sink& taken = *static_cast<Sink*>(to);
                EVP_DigestUpdate(taken.digest, bytes, count);
                return write(taken.file, bytes, count) == static_cast<ssize_t>(count) ? count : 0;
            });
        if (curl_easy_perform(request) != CURLE_OK) state.SkipWithError("no film");
        curl_easy_cleanup(request);
        EVP_MD_CTX_free(sink.digest);
        close(sink.file);
    }
    fs::remove(Target());
}
BENCHMARK(DownloadBare)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(10);

void Download(benchmark::State& state) {
    test::LocalServer server;
    server.Offer("film", Film());
    Md5 digest;
    digest.Add(Film());
    for (auto _ : state) {
        HttpFileDownloader download(server.Url(52900, "film"), Target(), HashUtils::HashCode(digest));
        download.DoThreadedWork();
        if (download.status() != EnumHttpWebFileRequestStatus::OK) state.SkipWithError(download.error().c_str());
    }
    fs::remove(Target());
}
BENCHMARK(Download)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(10);

// --- Frames of the menu ---

/// The game in its menu. With a server, the player is logged in.
class Menu {
public:
    enum class Picture { None, Drawn };
    explicit Menu(bool hasServer, Picture picture = Picture::None)
        : server_(hasServer ? std::make_unique<test::LocalServer>() : nullptr), engine_(Settings(picture)) {
        engine::ResetStatics();
        StartGame({.server = hasServer ? server_->Address() : ""});
        while (engine::CurrentScene().Name() != "MenuScene") Frame();
        while (hasServer && engine::ReadProbe("copy") == "unknown") {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Frame();
        }
        for (int i = 0; i < 300; ++i) Frame();
    }
    ~Menu() { fs::remove_all(Settings(Picture::None).dataFolder); }
    void Frame() { engine_.Step(1.0f / 60); }
    void SaveAndFrame() {
        ArchiveUtil::SetCoinNumber(++coins_);
        Frame();
    }

private:
    static engine::EngineSettings Settings(Picture picture) {
        setenv("SDL_VIDEODRIVER", "offscreen", 0);
        engine::EngineSettings settings = GameSettings(Folder() + "/menu");
        settings.window = picture == Picture::Drawn;
        settings.screen = {540, 960};
        return settings;
    }
    std::unique_ptr<test::LocalServer> server_;
    engine::Engine engine_;
    int coins_ = 0;
};

void SavingFrame(benchmark::State& state) {
    Menu menu(false);
    for (auto _ : state) menu.SaveAndFrame();
}
BENCHMARK(SavingFrame)->Unit(benchmark::kMicrosecond)->Iterations(500);

void SavingFrameUploads(benchmark::State& state) {
    Menu menu(true);
    for (auto _ : state) menu.SaveAndFrame();
}
BENCHMARK(SavingFrameUploads)->Unit(benchmark::kMicrosecond)->Iterations(500);

void IdleFrameWithoutServices(benchmark::State& state) {
    Menu menu(false, Menu::Picture::Drawn);
    for (const char* service : {"SdkQz3CBObj", "HttpManager", "LogManager", "MonoObject"}) engine::DestroyNow(engine::FindObject(service));
    for (auto _ : state) menu.Frame();
}
BENCHMARK(IdleFrameWithoutServices)->Unit(benchmark::kMicrosecond)->Iterations(200);

void IdleFrame(benchmark::State& state) {
    Menu menu(true, Menu::Picture::Drawn);
    for (auto _ : state) menu.Frame();
}
BENCHMARK(IdleFrame)->Unit(benchmark::kMicrosecond)->Iterations(200);

}  // namespace

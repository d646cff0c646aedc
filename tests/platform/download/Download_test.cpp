// Downloads from the real server program, which fails in many ways on request.

#include <fmt/core.h>
#include <gmock/gmock.h>

#include <atomic>
#include <chrono>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <stdexcept>
#include <thread>

#include "engine/system/Files.h"
#include "engine/system/WorkerPool.h"
#include "platform/download/AssetTask.h"
#include "platform/download/HashUtils.h"
#include "platform/download/MonoObject.h"
#include "platform/download/ThreadJobManager.h"
#include "support/archive/GameTest.h"
#include "support/archive/LocalServer.h"

using namespace Vantorel;

namespace {

using test::FILES, test::LocalServer;
using testing::ElementsAre;
using testing::HasSubstr;
using Status = EnumHttpWebFileRequestStatus;

struct DownloadTest : test::GameTest {
    DownloadTest() {
        MonoObject::Init();
        ThreadJobManager::Init();
        MonoObject::Inst()->OnUpdate.Add(&ThreadJobManager::OnUpdate);
        for (int i = 0; i < 50'000; ++i) content += static_cast<char>('a' + i * i % 23);
        server.Offer("ball", content);
        target = engine::FilePath(engine::FileRoot::Data, "levels/ball");
        std::filesystem::create_directories(std::filesystem::path(target).parent_path());
    }
    static int64_t ChecksumOf(const std::string& text) {
        Md5 digest;
        digest.Add(text);
        return HashUtils::HashCode(digest);
    }
    std::shared_ptr<HttpWebFileRequest> Ask(int64_t checksum, std::string name = "ball", std::string to = "", int64_t speed = 0) {
        auto request = std::make_shared<HttpWebFileRequest>(server.Url(FILES, name), to.empty() ? target : to, checksum, 1, 3, 0.01f);
        request->modifyNoMove();
        request->SetNetSpeed(speed);
        request->SendRequest();
        return request;
    }
    Status Fetch(int64_t checksum, std::string name = "ball") {
        auto request = Ask(checksum, std::move(name));
        EXPECT_TRUE(LocalServer::Until([&] { return request->done(); }, 20));
        return request->status();
    }
    static std::string Read(const std::string& path) {
        std::ifstream file(path, std::ios::binary);
        return {std::istreambuf_iterator<char>(file), {}};
    }
    static void Write(const std::string& path, std::string_view text) { std::ofstream(path, std::ios::binary) << text; }
    /// Expects that the file equals the original, and that no temporary file is left.
    void ExpectWhole(std::string_view why) const {
        EXPECT_TRUE(Read(target) == content) << why;
        EXPECT_FALSE(std::filesystem::exists(target + ".temp")) << why;
        EXPECT_FALSE(std::filesystem::exists(target + ".temp.meta")) << why;
    }

    LocalServer server;
    std::string content, target;
};

TEST_F(DownloadTest, SurvivesEveryFaultOfTheServer) {
    int64_t checksum = ChecksumOf(content);
    for (const char* fault :
         {R"("cut": 0)", R"("cut": 30)", R"("bodyCut": 0)", R"("bodyCut": 1)", R"("bodyCut": 16383)", R"("bodyCut": 16384)", R"("bodyCut": 16385)",
          R"("bodyCut": 49999)", R"("bodyCut": 20000, "times": 2)", R"("length": 60000)", R"("length": 40000)",
          R"("replacesText": true, "text": "another file")", R"("status": 502)", R"("isSilent": true)", R"("status": 416)"}) {
        server.Order(fmt::format(R"({{"path": "ball", {}}})", fault));
        EXPECT_EQ(Fetch(checksum), Status::OK) << fault;
        ExpectWhole(fault);
    }
}

TEST_F(DownloadTest, GoesOnWithWhatAKilledProgramLeft) {
    int64_t checksum = ChecksumOf(content);
    auto leave = [&](std::string_view part) {
        Write(target + ".temp", part);
        Write(target + ".temp.meta", std::to_string(checksum));
    };
    leave(std::string_view(content).substr(0, 30'000));
    EXPECT_EQ(Fetch(checksum), Status::OK);
    ExpectWhole("half a file");
    EXPECT_THAT(server.Lines(), HasSubstr("result 206"));

    const std::string other = server.Folder() + "/other";
    Write(other, "no download");
    std::filesystem::create_symlink(other, target + ".temp.meta");
    EXPECT_EQ(Fetch(checksum), Status::OK);
    EXPECT_EQ(Read(other), "no download") << "written through a link";

    leave(content);
    int before = server.CountOf("ball");
    EXPECT_EQ(Fetch(checksum), Status::OK);
    ExpectWhole("killed before the move");
    EXPECT_EQ(server.CountOf("ball"), before) << "nothing was left to ask for";

    leave(std::string_view(content).substr(0, 30'000));
    server.Order(R"({"path": "ball", "ignoresRange": true})");
    EXPECT_EQ(Fetch(checksum), Status::OK);
    ExpectWhole("the whole file in place of its rest");

    leave(std::string(60'000, 'x'));
    EXPECT_EQ(Fetch(checksum), Status::OK);
    ExpectWhole("longer than the file");
    leave(std::string(30'000, 'x'));
    EXPECT_EQ(Fetch(checksum), Status::OK);
    ExpectWhole("the file changed meanwhile");
}

TEST_F(DownloadTest, FailsForGoodWithoutHarm) {
    EXPECT_EQ(Fetch(0, "missing"), Status::HttpError);
    EXPECT_EQ(server.CountOf("missing"), 3);
    EXPECT_FALSE(std::filesystem::exists(target));
    EXPECT_EQ(Fetch(5), Status::InvalidFile);
    EXPECT_FALSE(std::filesystem::exists(target));

    int before = server.CountOf("ball");
    std::filesystem::create_symlink("/dev/full", target + ".temp");
    Write(target + ".temp.meta", std::to_string(ChecksumOf(content)));
    EXPECT_EQ(Fetch(ChecksumOf(content)), Status::NotEngouhSpaceInDownLoad);
    EXPECT_EQ(server.CountOf("ball"), before + 1) << "no second attempt";
    EXPECT_FALSE(std::filesystem::is_symlink(target + ".temp")) << "room for the player's save";

    for (const char* path : {"../playerdata", "/etc/x", "a\\b"}) {
        ExpectLog("refused the file name");
        auto task = std::make_shared<AssetTask>(server.Url(FILES, "ball"), path);
        bool hasFailed = false;
        task->onFailure = [&] { hasFailed = true; };
        task->Load();
        EXPECT_TRUE(LocalServer::Until([&] { return task->isDone(); }));
        EXPECT_TRUE(hasFailed);
        EXPECT_EQ(task->error(), "Invalid file path!");
    }
    auto good = std::make_shared<AssetTask>(server.Url(FILES, "x\\..\\ball"), "levels/ball");
    std::vector<std::string> paths;
    good->onComplete = [&](const std::string& full, const std::string& relative) { paths = {full, relative}; };
    good->Load();
    EXPECT_TRUE(LocalServer::Until([&] { return good->isDone(); }));
    EXPECT_THAT(paths, ElementsAre(target, "levels/ball"));
    ExpectWhole("a file of the content");
}

TEST_F(DownloadTest, AnAbortedOneMakesRoomAtOnce) {
    int64_t checksum = ChecksumOf(content);
    constexpr int64_t SLOWLY = 4'000;  // so that the download is still running when it is aborted, however busy the machine is
    auto first = Ask(checksum, "ball", target, SLOWLY);
    ASSERT_TRUE(LocalServer::Until([&] { return first->bytesLoaded() > 0; }));
    first->OnFailure = [](HttpWebFileRequest&) { ADD_FAILURE() << "an abort tells nobody"; };
    first->Abort();
    EXPECT_EQ(first->status(), Status::Abort);
    EXPECT_EQ(Fetch(checksum), Status::OK);
    ExpectWhole("asked for again in the same frame");

    auto second = Ask(checksum, "ball", target + "2", SLOWLY);
    std::weak_ptr<int> held;
    second->OnProgress = [&held, kept = std::make_shared<int>()](HttpWebFileRequest& request) {
        held = kept;
        request.Abort();
        EXPECT_FALSE(held.expired()) << "the callback is still running";
    };
    EXPECT_TRUE(LocalServer::Until([&] { return second->done(); }));
    EXPECT_EQ(second->status(), Status::Abort);

    std::vector<std::shared_ptr<HttpWebFileRequest>> four;
    for (int i = 0; i < 4; ++i) four.push_back(Ask(checksum, "ball", target + std::to_string(i)));
    EXPECT_TRUE(LocalServer::Until([&] { return std::ranges::all_of(four, [](const auto& one) { return one->done(); }); }));
    for (int i = 0; i < 4; ++i) EXPECT_TRUE(Read(target + std::to_string(i)) == content);

    server.Order(R"({"path": "ball", "isSilent": true})");
    constexpr int PATIENCE = 30;
    int before = server.CountOf("ball");
    std::make_shared<HttpWebFileRequest>(server.Url(FILES, "ball"), target, checksum, PATIENCE)->SendRequest();
    ASSERT_TRUE(LocalServer::Until([&] { return server.CountOf("ball") > before; }));
    auto begin = std::chrono::steady_clock::now();
    EndEngine();
    EXPECT_LT(std::chrono::steady_clock::now() - begin, std::chrono::seconds(PATIENCE / 2)) << "the end waits for no server";
}

TEST_F(DownloadTest, ASpeedCapHoldsAndCanBeLifted) {
    server.Offer("small", content.substr(0, 20'000));
    auto seconds = [&](int64_t speed, const std::function<void(HttpWebFileRequest&)>& progress) {
        auto begin = std::chrono::steady_clock::now();
        auto request = std::make_shared<HttpWebFileRequest>(server.Url(FILES, "small"), target);
        request->SetNetSpeed(speed);
        request->OnProgress = progress;
        request->SendRequest();
        EXPECT_TRUE(LocalServer::Until([&] { return request->done(); }));
        return std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
    };
    EXPECT_GE(seconds(40'000, {}), 0.45);
    auto lift = [](HttpWebFileRequest& request) {
        if (request.bytesLoaded() > 0) request.SetNetSpeed(0);
    };
    EXPECT_LT(seconds(2'000, lift), 5) << "and not 10";
}

TEST_F(DownloadTest, JobsAreToldOnTheMainThreadTheNewestFirst) {
    std::vector<std::string> told;
    auto note = [&](std::string name) { return [&told, name](ThreadTask&) { told.push_back(name); }; };
    std::atomic<int> done = 0;
    auto work = [&](ThreadTask&) { ++done; };
    ThreadJobManager& jobs = *ThreadJobManager::Inst();
    jobs.AddJob(work, note("A"));
    jobs.AddJob(work, note("B"));
    auto fail = [&](ThreadTask&) {
        ++done;
        throw std::runtime_error("oops");
    };
    jobs.AddJob(fail, note("never"), [&](ThreadTask&, const std::string& error) { told.push_back(error); });
    while (done < 3) std::this_thread::yield();
    engine::EndWorkers();  // waits until the jobs are done
    EXPECT_TRUE(told.empty());
    Step();
    EXPECT_THAT(told, ElementsAre(HasSubstr("Message:oops"), "B", "A"));
    ThreadJobManager::Destroy();
    Step();  // a frame without a manager
}

}  // namespace

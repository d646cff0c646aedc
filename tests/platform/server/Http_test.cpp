// HTTP requests of the engine, answered by the real server program.

#include "engine/system/Http.h"

#include <fmt/core.h>
#include <gmock/gmock.h>

#include <chrono>
#include <cstdlib>
#include <thread>

#include "engine/scene/Component.h"
#include "engine/scene/Object.h"
#include "engine/scene/Routine.h"
#include "engine/system/Threads.h"
#include "support/archive/LocalServer.h"
#include "support/engine/EngineTest.h"

using namespace engine;

namespace {

using test::COMMON, test::FILES, test::LocalServer;
using testing::HasSubstr;

struct HttpTest : test::EngineTest {
    static HttpReply Ask(HttpRequest request) {
        auto exchange = SendHttp(std::move(request));
        EXPECT_FALSE(exchange->IsDone()) << "never before the next frame";
        EXPECT_TRUE(LocalServer::Until([&] { return exchange->IsDone(); }));
        return exchange->Reply();
    }
    static HttpRequest Post(std::string url) {
        return {.url = std::move(url), .method = "POST", .body = R"({"aid": "-1"})", .headers = {"Content-Type: application/json"}};
    }
};

TEST_F(HttpTest, ARoutineAsksForTheTime) {
    struct Asker : Component {
        std::string answer;
        Routine Go(std::string url) {
            auto request = SendHttp(Post(url));
            co_await request;
            answer = request->Reply().text;
        }
    };
    LocalServer server;
    Asker& asker = Make(R"({"name": "asker"})").Add<Asker>();
    asker.Start(asker.Go(server.Url(COMMON, "query_server_time")));
    ASSERT_TRUE(LocalServer::Until([&] { return !asker.answer.empty(); }));
    EXPECT_THAT(asker.answer, HasSubstr(R"("server_timestamp":)"));
    EXPECT_EQ(server.CountOf("query_server_time"), 1);

    AnswerHttp([](const HttpRequest& request) -> std::optional<HttpReply> {
        if (request.url.ends_with("query_server_time")) return HttpReply{.status = 200, .text = "noon"};
        return {};
    });
    EXPECT_EQ(Ask(Post(server.Url(COMMON, "query_server_time"))).text, "noon") << "a function in place of the network";
    EXPECT_TRUE(Ask(Post(server.Url(COMMON, "log_common"))).IsGood());
    EXPECT_EQ(server.CountOf("query_server_time"), 1);
}

TEST_F(HttpTest, PlainHttpStaysOnThisMachine) {
    for (const char* url : {"http://192.0.2.1/", "http://127.0.0.1@192.0.2.1/", "http://localhost.invalid/", "http://127.0.0.1.invalid/",
                            "ftp://127.0.0.1/", "file:///etc/hostname", "", "http://"}) {
        HttpReply reply = Ask({.url = url});
        EXPECT_THAT(reply.error, HasSubstr("refused")) << url;
        EXPECT_EQ(reply.status, 0);
    }
}

TEST_F(HttpTest, RedirectsObeyTheSameRule) {
    LocalServer server;
    server.Offer("new", "found");
    auto redirect = [&](std::string path, std::string to) {
        server.Order(fmt::format(R"({{"path": "{}", "status": 302, "location": "{}"}})", path, to));
    };
    redirect("old", "/new");
    EXPECT_EQ(Ask({.url = server.Url(FILES, "old")}).text, "found");
    redirect("old", "http://192.0.2.1/new");
    EXPECT_THAT(Ask({.url = server.Url(FILES, "old")}).error, HasSubstr("plain http"));
    redirect("query_server_time", "/log_common");
    EXPECT_EQ(Ask(Post(server.Url(COMMON, "query_server_time"))).status, 302) << "posts follow none";
    EXPECT_EQ(server.CountOf("log_common"), 0);
}

TEST_F(HttpTest, OnlyACertificateThatIsTrustedAndFitsIsTaken) {
    std::string file = Settings().dataFolder + "-certificate.pem";
    auto certify = [&](const std::string& name) {
        std::string command =
            fmt::format("openssl req -x509 -newkey ec -pkeyopt ec_paramgen_curve:P-256 -nodes -days 2 -subj /CN=test -addext 'subjectAltName={}' "
                        "-keyout {}.key -out {} 2>/dev/null && cat {}.key >> {} && rm {}.key",
                        name, file, file, file, file, file);
        ASSERT_EQ(std::system(command.c_str()), 0);
    };
    std::string address = LocalServer().Address();
    for (bool fits : {true, false}) {
        certify(fits ? "IP:" + address : "IP:127.0.0.9");
        LocalServer server({"--certificate", file});
        server.Offer("new", "found");
        std::string url = server.Url(FILES, "new", "https");
        EXPECT_FALSE(Ask({.url = url}).IsGood()) << "nobody vouches for it";
        TrustCertificates(file);
        EXPECT_EQ(Ask({.url = url}).text, fits ? "found" : "");
        if (fits) {
            server.Order(fmt::format(R"({{"path": "old", "status": 302, "location": "{}"}})", server.Url(FILES, "new")));
            EXPECT_THAT(Ask({.url = server.Url(FILES, "old", "https")}).error, HasSubstr("from https to http"));
        }
        TrustCertificates("");
    }
    std::remove(file.c_str());
}

TEST_F(HttpTest, EveryFaultOfTheServerIsAnError) {
    LocalServer server;
    std::string url = server.Url(COMMON, "query_server_time");
    for (const char* fault : {R"("cut": 0)", R"("cut": 20)", R"("bodyCut": 5)", R"("status": 502)", R"("length": 5000)",
                              R"("replacesText": true, "text": "0123456789abcdef", "repeat": 2000000)"}) {
        server.Order(fmt::format(R"({{"path": "query_server_time", {}}})", fault));
        HttpReply reply = Ask(Post(url));
        EXPECT_FALSE(reply.IsGood()) << fault;
        EXPECT_EQ(reply.text, "") << fault;
    }
    server.Order(R"({"path": "query_server_time", "isSilent": true})");
    HttpRequest impatient = Post(url);
    impatient.timeout = 0.2f;
    EXPECT_EQ(Ask(impatient).status, 0);
    EXPECT_TRUE(Ask(Post(url)).IsGood()) << "and the next one is as good as ever";
    server.Kill();
    EXPECT_FALSE(Ask(Post(url)).IsGood());
}

TEST_F(HttpTest, AWorkerIsStoppedWhileItWaits) {
    struct Sink : HttpSink {
        std::string text;
        Head head{};
        bool Begin(const Head& from) override {
            head = from;
            return true;
        }
        bool Write(std::string_view bytes) override {
            text += bytes;
            return true;
        }
    } sink;
    LocalServer server;
    server.Offer("ball", "0123456789");
    EXPECT_TRUE(RunHttp({.url = server.Url(FILES, "ball"), .headers = {"Range: bytes=4-"}}, sink).IsGood());
    EXPECT_EQ(sink.text, "456789");
    EXPECT_EQ(sink.head.status, 206);
    EXPECT_EQ(sink.head.begin, 4);
    EXPECT_EQ(sink.head.length, 6);

    server.Order(R"({"path": "ball", "isSilent": true})");
    std::stop_source stop;
    auto begin = std::chrono::steady_clock::now();
    auto work = RunOnWorker([&] { return RunHttp({.url = server.Url(FILES, "ball")}, sink, stop.get_token()); });
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    stop.request_stop();
    EXPECT_EQ(work->Join().error, "Abort");
    EXPECT_LT(std::chrono::steady_clock::now() - begin, std::chrono::milliseconds(900)) << "at once";

    server.Order(R"({"path": "ball", "isSilent": true})");
    auto open = SendHttp({.url = server.Url(FILES, "ball")});
    EndEngine();
    EXPECT_FALSE(open->IsDone()) << "the end waits for nobody";
}

}  // namespace

// The base of tests of the publisher's services. Their kit is replaced by objects that record the calls and return what a test sets (`JavaRecorder`).
// The game's server is replaced by the texts in `answers`.
#pragma once

#include <fmt/core.h>

#include <functional>
#include <map>
#include <memory>
#include <nlohmann/json.hpp>
#include <optional>
#include <string>
#include <vector>

#include "core/HttpConst.h"
#include "engine/base/Json.h"
#include "engine/system/Http.h"
#include "platform/PlatformClient.h"
#include "platform/crash/CrashHandlerAndroid.h"
#include "platform/sdk/SdkMgr.h"
#include "platform/sdk/SdkQz3Android.h"
#include "platform/server/HttpManager.h"
#include "support/archive/GameTest.h"
#include "support/archive/JavaRecorder.h"

namespace test {

class PlatformTest : public GameTest {
protected:
    PlatformTest() {
        using namespace Vantorel;
        auto provide = [this](const char* name, const char* maker, const std::shared_ptr<JavaRecorder>& made) {
            auto javaClass = std::make_shared<JavaRecorder>(otherCalls);
            javaClass->results[maker] = made;
            engine::ProvideJavaClass(name, javaClass);
        };
        provide(SdkQz3Android::SDK_JAVA_CLASS, "getInst", kit);
        provide(SdkQz3Android::SDK_INIT_CLASS, "", nullptr);
        provide(CrashHandlerAndroid::KIT_CLASS, "sharedKit", crashes);
        provide(CrashHandlerAndroid::LIST_CLASS, "new", crashes);
        crashes->results["initWithFile"] = crashes;
        kit->results["hasLogin"] = true;
        kit->results["getPropStr(ACCOUNT_JSON)"] = std::string(R"({"account": "me"})");
        kit->results["getPropStr(DEVICE_ID)"] = std::string("device");

        HttpConst::ip = "127.0.0.1";
        engine::AnswerHttp([this](const engine::HttpRequest& request) { return Answer(request); });
        answers["login_by_account"] = ACCOUNT;
        answers["query_account_data"] = R"({"result":0,"no_record":true})";
        for (const char* path : {"log_common", "update_account_data", "query_server_time", "query_not_shipped_payment", "update_rank"})
            answers[path] = R"({"result":1})";
        PlatformPort::Install(&client);
        callbacks = &Make(R"({"name": "SdkQz3CBObj", "components": {"SdkQz3CallbackMessage": {}, "NotificationManager": {}}})");
        Make(R"({"name": "HttpManager", "components": {"HttpManager": {}}})");
        Make(R"({"name": "LogManager", "components": {"LogManager": {}}})");
        client.Init();
    }
    ~PlatformTest() override { Vantorel::PlatformPort::Install(nullptr); }

    static constexpr const char* ACCOUNT =
        R"({"result":0,"aid":12,"account_id":"p-12","username":"mira@loft@home","gatevox_login_json":"{\"secret\":1}"})";

    struct Sent {
        std::string url, path;
        engine::Json body;
    };
    std::vector<Sent> SentTo(std::string_view path) const {
        std::vector<Sent> found;
        for (const Sent& one : sent)
            if (one.path == path) found.push_back(one);
        return found;
    }
    /// Sends the game a message from the publisher's kit, in the format that the kit uses.
    void Say(const std::string& type, int code, const engine::Json& data) {
        engine::SendObjectMessage("SdkQz3CBObj", "OnSdkMsgCallback", engine::JsonText({{"callbackType", type}, {"code", code}, {"data", data}}));
        Step(3);
    }
    /// Sends the game the kit's answer to a call of `kqExtendFunc`.
    void SayExtend(const engine::Json& answer) { Say("OnExtendFuncCall", 0, engine::JsonText(answer)); }
    /// Returns the calls that the kit has received since the last call of this function, except for those that only read a value.
    std::vector<std::string> Calls() {
        std::vector<std::string> result;
        for (std::string& call : std::exchange(calls, {}))
            if (!call.starts_with("get") && !call.starts_with("hasLogin")) result.push_back(std::move(call));
        return result;
    }

    std::vector<std::string> calls, crashCalls, otherCalls;
    std::shared_ptr<JavaRecorder> kit = std::make_shared<JavaRecorder>(calls), crashes = std::make_shared<JavaRecorder>(crashCalls);
    std::map<std::string, std::string> answers;  ///< the server's answers, by the last part of the URL; a request without an answer fails
    std::vector<Sent> sent;
    engine::Object* callbacks = nullptr;
    Vantorel::PlatformClient client;

private:
    std::optional<engine::HttpReply> Answer(const engine::HttpRequest& request) {
        std::string path = request.url.substr(request.url.rfind('/') + 1);
        sent.push_back({request.url, path, engine::ParseJson(request.body, "a request")});
        auto answer = answers.find(path);
        if (answer == answers.end()) return engine::HttpReply{.error = "nobody is there"};
        return engine::HttpReply{.status = 200, .text = answer->second};
    }
};

}  // namespace test

#include "platform/sdk/SdkQz3CallbackMessage.h"

#include <fmt/core.h>

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/scene/ClassRegistry.h"
#include "engine/system/App.h"
#include "engine/system/Http.h"
#include "platform/sdk/ConstProp.h"
#include "platform/sdk/SdkMgr.h"
#include "platform/sdk/SdkQz3.h"

namespace Vantorel {

REGISTER_COMPONENT(SdkQz3CallbackMessage)

using engine::Json;

template <class... Arguments>
static void Log(fmt::format_string<Arguments...> format, Arguments&&... arguments) {
    SdkQz3::log("CallbackMessage - " + fmt::format(format, std::forward<Arguments>(arguments)...));
}

void SdkQz3CallbackMessage::OnMessage(std::string_view method, const std::string& text) {
    if (method == "OnSdkMsgCallback") OnSdkMsgCallback(text);
    else OnNotification(method);
}

void SdkQz3CallbackMessage::OnSdkMsgCallback(const std::string& text) {
    Log("OnGameSdkCallback message: {} bytes", text.size());  // not the text: it contains sessions and accounts
    try {
        Json message = engine::ParseJson(text, "a message of the kit");
        Dispatch(message.at("callbackType").get<std::string>(), message.at("code").get<int>(), message.at("data"));
    } catch (const Json::exception& problem) {
        Log("dropped: {}", problem.what());
    } catch (const engine::DataError& problem) {
        Log("dropped: {}", problem.what());
    }
}

void SdkQz3CallbackMessage::Dispatch(const std::string& type, int code, const Json& data) {
    SdkMgr& game = SdkMgr::inst();
    auto text = [&] { return data.get<std::string>(); };
    if (type == "OnFinishInit") {
        Log("OnFinishInit: code={}, msg={}", code, text());
        SdkQz3::inst().setAccountCheckWithKey("ip", "127.0.0.1", false);
        game.OnFinishInit(code, text());
    } else if (type == "OnLoginDone") {
        Log("OnLoginDone: code={}, msg={}", code, text());
        game.OnLoginDone(code, text());
    } else if (type == "onLogoutDone") {
        Log("OnLogoutDone: code={}, msg={}", code, text());
        game.OnLogoutDone(code, text());
    } else if (type == "OnProtocolFinish") {
        Log("OnProtocolFinish: code={}", code);
        game.OnProtocolFinish(code);
    } else if (type == "OnExtendFuncCall") {
        Log("OnExtendFuncCall: code={}, json={} ", code, engine::JsonText(data));
        OnExtendFuncCall(engine::ParseJson(text(), "an extend function's answer"));
    } else if (type == "OnExitView") {
        Log("OnExitView: code={}, msg={}", code, text());
        SdkQz3::inst().exit();
        engine::App::Quit();
    } else if (type == "OnLeaveSdk" || type == "OnContinue") {
        Log("{}: code={}, msg={}", type, code, text());
    } else if (type == "OnShare") {
        Log("OnShare: code={}, msg={}", code, data.get<bool>() ? "True" : "False");
    } else if (type == "OnSuccess" || type == "OnFailure") {
        Log("{}: code={}, message={}", type, data.at("code").get<int>(), data.at("message").get<std::string>());
    } else if (type == "OnCodeScannerFinish") {
        Log("OnCodeScannerFinish: code={}, extra={}", data.at("code").get<int>(), data.at("extra").get<std::string>());
    } else if (type == "OnWebViewNativeCall") {
        Log("OnWebViewNativeCall: callback={}", engine::JsonText(data));
    } else if (type == "DL_OnProgress" || type == "DL_OnFinish") {
        Log("OnDL{}: callback={}", type.substr(5), text());
    }
}

void SdkQz3CallbackMessage::OnExtendFuncCall(const Json& json) {
    SdkMgr& game = SdkMgr::inst();
    auto method = json.at("methodId").get<std::string>();
    if (method == "onAdLoaded") game.OnLoadAdDone(json);
    else if (method == "onAdFailedToLoad") game.OnLoadAdFail();
    else if (method == "onAdOpened") game.OnAdStart(json);
    else if (method == "onAdRewarded") game.OnAdPlayDone(json);
}

void SdkQz3CallbackMessage::OnNotification(std::string_view name) {
    constexpr std::string_view KNOWN[] = {"KQ_NOTIFICATION_REGISTER",          "KQ_NOTIFICATION_LOGIN",         "KQ_NOTIFICATION_LOGOUT",
                                          "KQ_NOTIFICATION_CLOSE_MANAGERVIEW", "KQ_NOTIFICATION_CLOSE_SUBVIEW", "KQ_NOTIFICATION_CLOSE_PAUSEVIEW",
                                          "KQ_NOTIFICATION_FINISH_INIT",       "KQ_NOTIFICATION_FINSIH_SHARE"};
    if (std::ranges::count(KNOWN, name) == 0) return;
    std::string line(name == "KQ_NOTIFICATION_CLOSE_PAUSEVIEW" ? "KQ_NOTIFICATION_CLOSE_PAUSEVIEWR" : name);
    SdkQz3::log(line);
    if (name == "KQ_NOTIFICATION_LOGIN") {
        SdkQz3& kit = SdkQz3::inst();
        line += fmt::format("\nUID:{}\nUserName:{}\nSession:{} bytes", kit.getPropStr(ConstProp::UID), kit.getPropStr(ConstProp::USR_NAME),
                            kit.getPropStr(ConstProp::SESSION).size());
    }
    SdkQz3::log(line + "\n");
}

engine::Routine SdkQz3CallbackMessage::validateAccessTokenUsingOauthCode(std::string address) {
    constexpr std::string_view NAME = "validateAccessTokenUsingOauthCode";
    auto log = [=](const std::string& text) { SdkQz3::log(std::string(NAME) + text); };
    SdkQz3& kit = SdkQz3::inst();
    Json account = engine::ParseJson(kit.getPropStr(ConstProp::ACCOUNT_JSON), "the account");
    account["ip"] = "127.0.0.1";
    account["hostid"] = 60;
    std::string body = engine::JsonText(account);
    log(fmt::format(" accountJson: {} bytes", body.size()));

    auto request = engine::SendHttp(
        {.url = address + "/account/check", .method = "POST", .body = std::move(body), .headers = {"Content-Type: application/json"}});
    co_await request;
    const engine::HttpReply& reply = request->Reply();
    if (!reply.IsGood()) {
        SdkQz3::log("WWW error: " + reply.error);
        co_return;
    }
    log(fmt::format(" text: {} bytes", reply.text.size()));
    Json answer = engine::ParseJson(reply.text, "the account check");
    switch (answer.value("code", 0)) {
        case 200:
            SdkQz3::log("login OK!");
            kit.setPropStr(ConstProp::GATEVOX_LOGIN_JSON, answer.at("gatevox_login_json").get<std::string>());
            kit.kqGameLoginSuccess();
            kit.kqShowCompactView(false);
            break;
        case 400: {
            int subcode = answer.value("subcode", -1);
            log(std::string(" code 400: ") + (subcode == 0 ? "unknown cmd" : subcode == 1 ? "invalid param" : "bad gameid"));
            break;
        }
        case 401: log(" code 401: auth fail"); break;
        case 501: log(" code 501: internal error"); break;
        case 502: log(" code 502: external system error"); break;
        case -1: log(" :parse code error"); break;
        default: break;
    }
}

}  // namespace Vantorel

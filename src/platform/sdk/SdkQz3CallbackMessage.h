// Hears what the publisher's kit answers, on the object "SdkQz3CBObj", and passes on what the game uses.
//
// A message is a JSON object: {"callbackType": "OnLoginDone", "code": 0, "data": ...}. Answers of extend functions, adverts among them,
// carry one more object as the text of "data", with a "methodId".
#pragma once

#include <string>

#include "engine/base/Json.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "engine/system/JavaBridge.h"

namespace Vantorel {

class SdkQz3CallbackMessage final : public engine::Component, public engine::MessageReceiver {
public:
    /// "OnSdkMsgCallback" with a text, or a bare notification by its name.
    void OnMessage(std::string_view method, const std::string& text) override;
    /// What it cannot read is dropped.
    void OnSdkMsgCallback(const std::string& text);

    /// For developers: asks a test service whether it takes the account.
    engine::Routine validateAccessTokenUsingOauthCode(std::string address);

private:
    void Dispatch(const std::string& type, int code, const engine::Json& data);
    void OnExtendFuncCall(const engine::Json& json);
    void OnNotification(std::string_view name);
};

}  // namespace Vantorel

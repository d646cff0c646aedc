// Receives the messages of the publisher's SDK, and passes those that the game needs to `SdkMgr`. Quits the app if the player leaves it in the SDK's
// exit dialog. The component is on the object "SdkQz3CBObj".
//
// A message is a JSON object: {"callbackType": "OnLoginDone", "code": 0, "data": ...}. For results of `kqExtendFunc`, such as adverts,
// "data" is the text of a second JSON object, which has a "methodId".
#pragma once

#include <string>

#include "engine/base/Json.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "engine/system/JavaBridge.h"

namespace Vantorel {

class SdkQz3CallbackMessage final : public engine::Component, public engine::MessageReceiver {
public:
    /// Called for each message of the SDK. `method`: "OnSdkMsgCallback" with the message as `text`, or the name of a notification without a text.
    void OnMessage(std::string_view method, const std::string& text) override;
    /// Reads a message and handles it. Malformed messages are logged and ignored.
    void OnSdkMsgCallback(const std::string& text);

    /// Not used. Checks the account with a test service and logs the result. If the service accepts the account, tells the SDK that the login is
    /// complete. `address`: the service's URL.
    engine::Routine validateAccessTokenUsingOauthCode(std::string address);

private:
    void Dispatch(const std::string& type, int code, const engine::Json& data);
    void OnExtendFuncCall(const engine::Json& json);
    void OnNotification(std::string_view name);
};

}  // namespace Vantorel

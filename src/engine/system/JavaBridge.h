// Calls into the platform's Java classes by name, which is how the publisher's kits are reached, and the way back: text messages to
// the components of a named object.
//
//     JavaHandle kit = CallJava<JavaHandle>(FindJavaClass("com.example.Kit"), "getInst");
//     CallJava(kit, "setParam", "project", name);
//     if (CallJava<bool>(kit, "isLastTimeCrash")) ...
//
// A call that fails is an error in the log, and its result is empty: a broken kit never ends whoever called it.
#pragma once

#include <concepts>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>
#include <vector>

namespace engine {

class JavaObject;
/// Released when nobody holds it.
using JavaHandle = std::shared_ptr<JavaObject>;
/// Boxed as Java wants it: no value, Boolean, Integer, Long, Double, String, an object, several, or the address of raw data.
using JavaValue = std::variant<std::monostate, bool, int32_t, int64_t, double, std::string, JavaHandle, std::vector<JavaHandle>, const void*>;

/// The other side: an object, or a class as the object of its static methods, whose "new" makes an instance.
class JavaObject {
public:
    virtual ~JavaObject() = default;
    /// Throws what the method throws, and when there is none that takes these arguments.
    virtual JavaValue Call(std::string_view method, const std::vector<JavaValue>& arguments) = 0;
    /// For classes: the engine ends, and nothing will be called any more.
    virtual void OnEnd() {}
};

/// The class of this name from now on, until the engine ends. A native library counts as a class whose functions are static.
void ProvideJavaClass(const std::string& name, JavaHandle javaClass);
/// Null, and an error in the log, when there is none.
[[nodiscard]] JavaHandle FindJavaClass(const std::string& name);

/// The running app, which many kits want to know; its "getPackageName" tells its name.
[[nodiscard]] JavaHandle JavaActivity();

/// A call without a result that is looked at. Null is an error in the log, like every other failure.
JavaValue CallJavaMethod(const JavaHandle& target, std::string_view method, const std::vector<JavaValue>& arguments);
void ReportJavaResult(std::string_view method);

template <class T>
JavaValue ToJava(const T& value) {
    if constexpr (std::convertible_to<T, std::string_view>) return std::string(std::string_view(value));
    else return value;
}

template <class Result = void, class... Arguments>
Result CallJava(const JavaHandle& target, std::string_view method, const Arguments&... arguments) {
    JavaValue result = CallJavaMethod(target, method, {ToJava(arguments)...});
    if constexpr (!std::is_void_v<Result>) {
        if (Result* fitting = std::get_if<Result>(&result)) return std::move(*fitting);
        if (!std::holds_alternative<std::monostate>(result)) ReportJavaResult(method);
        return {};
    }
}

/// A component that hears messages from the other side.
class MessageReceiver {
public:
    virtual ~MessageReceiver() = default;
    /// One that it does not know is nothing to it.
    virtual void OnMessage(std::string_view method, const std::string& text) = 0;
};

/// Reaches the receivers of the active object of this name: on the main thread, in order, never before the next frame. From any thread.
void SendObjectMessage(std::string object, std::string method, std::string text = "");

/// By the engine, at its end.
void ForgetJavaClasses();

}  // namespace engine

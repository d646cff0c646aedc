// JavaBridge: calls Java classes by their names, for example to use the publisher's SDKs. They answer with text messages to an object of the game;
// see `MessageReceiver`. There is no Java here: C++ classes play the part of the Java classes, and `ProvideJavaClass` registers them.
//
//     JavaHandle kit = CallJava<JavaHandle>(FindJavaClass("com.example.Kit"), "getInst");
//     CallJava(kit, "setParam", "project", name);
//     if (CallJava<bool>(kit, "isLastTimeCrash")) ...
//
// If a call fails, `CallJava` logs an error and returns a default value. It never throws, so that a broken SDK does no harm to its caller.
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
/// A shared pointer to a Java object or class, which is released with its last handle.
using JavaHandle = std::shared_ptr<JavaObject>;
/// An argument or a result of a Java method: none, a Boolean, Integer, Long, Double, String, an object, several objects, or the address of raw data.
using JavaValue = std::variant<std::monostate, bool, int32_t, int64_t, double, std::string, JavaHandle, std::vector<JavaHandle>, const void*>;

/// A C++ object that plays the part of a Java object. A Java class is one, too: its static methods are called like methods of an object, and "new"
/// creates an instance.
class JavaObject {
public:
    virtual ~JavaObject() = default;
    /// Calls a method and returns its result. Throws an exception if the call fails. If there is no such method, some classes throw, others do
    /// nothing.
    virtual JavaValue Call(std::string_view method, const std::vector<JavaValue>& arguments) = 0;
    /// Called when the engine ends, once for each name under which `ProvideJavaClass` has registered this object.
    virtual void OnEnd() {}
};

/// Registers a class that `FindJavaClass` returns until the engine ends. The functions of a native library can be provided in the same way, as the
/// static methods of a class.
void ProvideJavaClass(const std::string& name, JavaHandle javaClass);
/// Returns the class that `ProvideJavaClass` has registered under this name; null, with an error in the log, if there is none.
[[nodiscard]] JavaHandle FindJavaClass(const std::string& name);

/// Returns the object that stands for the running app, which many SDKs take as an argument. Its only method is "getPackageName".
[[nodiscard]] JavaHandle JavaActivity();

/// Calls a method for `CallJava`. Logs an error and returns an empty value if the call fails or `target` is null.
JavaValue CallJavaMethod(const JavaHandle& target, std::string_view method, const std::vector<JavaValue>& arguments);
/// For `CallJava`: logs that the method's result has another type than expected.
void ReportJavaResult(std::string_view method);

/// Converts an argument of `CallJava`.
template <class T>
JavaValue ToJava(const T& value) {
    if constexpr (std::convertible_to<T, std::string_view>) return std::string(std::string_view(value));
    else return value;
}

/// Calls a method of a Java object or class and returns its result; a default value if the call fails or the result has another type.
template <class Result = void, class... Arguments>
Result CallJava(const JavaHandle& target, std::string_view method, const Arguments&... arguments) {
    JavaValue result = CallJavaMethod(target, method, {ToJava(arguments)...});
    if constexpr (!std::is_void_v<Result>) {
        if (Result* fitting = std::get_if<Result>(&result)) return std::move(*fitting);
        if (!std::holds_alternative<std::monostate>(result)) ReportJavaResult(method);
        return {};
    }
}

/// An interface for components that receive messages from Java code.
class MessageReceiver {
public:
    virtual ~MessageReceiver() = default;
    /// Called for each message to this object. All receivers on the object get every message, so ignore methods that you don't know.
    virtual void OnMessage(std::string_view method, const std::string& text) = 0;
};

/// Calls `OnMessage` of every `MessageReceiver` on the active object with this name. May be called from any thread; the messages arrive on the main
/// thread at the start of the next frame, in order.
void SendObjectMessage(std::string object, std::string method, std::string text = "");

/// Called by the engine at its end: calls `OnEnd` of all classes that `ProvideJavaClass` has registered, and releases them.
void ForgetJavaClasses();

}  // namespace engine

#include "engine/system/JavaBridge.h"

#include <exception>
#include <map>
#include <stdexcept>
#include <utility>

#include "engine/base/Log.h"
#include "engine/scene/Object.h"
#include "engine/scene/Scene.h"
#include "engine/system/Threads.h"

namespace engine {

static std::map<std::string, JavaHandle> classes;

void ProvideJavaClass(const std::string& name, JavaHandle javaClass) { classes[name] = std::move(javaClass); }

JavaHandle FindJavaClass(const std::string& name) {
    auto found = classes.find(name);
    if (found != classes.end()) return found->second;
    LogError("there is no Java class {}", name);
    return nullptr;
}

JavaHandle JavaActivity() {
    struct Activity : JavaObject {
        JavaValue Call(std::string_view method, const std::vector<JavaValue>&) override {
            if (method == "getPackageName") return std::string("com.keldrune.vantorel");
            throw std::runtime_error("the activity has no such method");
        }
    };
    static const JavaHandle activity = std::make_shared<Activity>();
    return activity;
}

JavaValue CallJavaMethod(const JavaHandle& target, std::string_view method, const std::vector<JavaValue>& arguments) {
    try {
        if (!target) throw std::runtime_error("there is no object to call it on");
        return target->Call(method, arguments);
    } catch (const std::exception& problem) {
        LogError("Java method {}: {}", method, problem.what());
        return {};
    }
}

void ReportJavaResult(std::string_view method) { LogError("Java method {}: its result has another type than expected", method); }

void SendObjectMessage(std::string object, std::string method, std::string text) {
    RunOnMain([object = std::move(object), method = std::move(method), text = std::move(text)] {
        Object* target = FindObject(object);
        if (!target) return LogWarning("no object {} for the message {}", object, method);
        for (MessageReceiver* receiver : target->GetAll<MessageReceiver>()) receiver->OnMessage(method, text);
    });
}

void ForgetJavaClasses() {
    for (const auto& [name, javaClass] : classes) javaClass->OnEnd();
    classes.clear();
}

}  // namespace engine

// Methods that templates bind by name to moments of a widget and to turns of a controller, each with arguments of its own:
//
//     "staticMethod": { "methodName": "DoQuickTweenIn", "stringData": "pop|0.1|" }
//
// A bindable method is a static function of a class, listed beside its body:
//
//     static void E_CustomEvent::DoQuickTweenIn(UWidget& widget, const FQuickTweenData& data, bool isInstant) { ... }
//     BINDABLE_METHOD(E_CustomEvent, DoQuickTweenIn)
//
// Its second parameter is one value, or a record whose `FIELDS` are the items of the text, in order. Each item ends with "|"; vectors
// and colours put "," between their numbers. What the text lacks has its default. Things and assets come from `objectData`.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/base/Fields.h"
#include "ui/framework/core/FObjectSlot.h"

namespace Lumora {

class UWidget;

/// A method that can be bound, as its class lists it.
struct FStaticMethodData {
    std::string className, methodName;
    const engine::FieldType* dataType = nullptr;
    std::shared_ptr<void> (*makeData)() = nullptr;
    void (*invokeDelegate)(UWidget& widget, const void* data, bool isInstant) = nullptr;
};

class StaticMethodLibrary {
public:
    /// The framework's own methods first, then those of the configured classes, in their order. Null when none has the name.
    static const FStaticMethodData* Get(std::string_view methodName);
    static bool Register(FStaticMethodData method);
};

/// A method and its arguments. They are read at the first call and kept.
class FStaticMethod {
public:
    FStaticMethod() = default;
    explicit FStaticMethod(std::string name) : methodName(std::move(name)) {}

    /// Does nothing when there is no such method.
    void Invoke(UWidget& widget, bool isInstant);
    const FStaticMethodData* Data();
    /// What is wrong with its name or its arguments; empty when all is right. At run time such things read as 0.
    std::string FindMistake() const;

    std::string methodName;
    std::string stringData;
    FObjectSlot objectData;
    FIELDS(methodName, stringData, objectData)

private:
    void InitValue();

    const FStaticMethodData* data_ = nullptr;
    std::shared_ptr<void> value_;
};

namespace detail {

template <class T>
FStaticMethodData DescribeMethod(std::string className, std::string methodName, void (*)(UWidget&, T, bool),
                                 void (*invoke)(UWidget&, const void*, bool)) {
    using Value = std::remove_cvref_t<T>;
    return {std::move(className), std::move(methodName), &engine::FieldTypeOf<Value>(),
            []() -> std::shared_ptr<void> { return std::make_shared<Value>(); }, invoke};
}
template <class T>
const std::remove_cvref_t<T>& DataOf(void (*)(UWidget&, T, bool), const void* data) {
    return *static_cast<const std::remove_cvref_t<T>*>(data);
}

}  // namespace detail

#define BINDABLE_METHOD(Class, Method)                                                                                                      \
    [[maybe_unused]] static const bool bindable##Class##Method = ::Lumora::StaticMethodLibrary::Register(                                   \
        ::Lumora::detail::DescribeMethod(#Class, #Method, &Class::Method, [](::Lumora::UWidget& widget, const void* data, bool isInstant) { \
            Class::Method(widget, ::Lumora::detail::DataOf(&Class::Method, data), isInstant);                                               \
        }));

}  // namespace Lumora

// Methods that widgets call at events, such as a click or a new state of an `FController`. Templates, the JSON files that describe widgets, name the
// method and its arguments:
//
//     "staticMethod": { "methodName": "DoQuickTweenIn", "stringData": "pop|0.1|" }
//
// A bindable method is a public static function of a class, registered in the same .cpp file:
//
//     struct E_CustomEvent {
//         static void DoQuickTweenIn(UWidget& widget, const FQuickTweenData& data, bool isInstant) { ... }
//     };
//     BINDABLE_METHOD(E_CustomEvent, DoQuickTweenIn)
//
// A class other than `E_CustomEvent` must also be listed in `UIConfig::customEventClassNameList`. If `isInstant` is true, the method should skip
// its animation.
//
// The second parameter takes the arguments: a single value, or a struct with `FIELDS`. They are read from `stringData`, in order. Each argument ends
// with "|"; the numbers of vectors and colours are separated by ",". Booleans are written as 0 or 1, and values of an enumeration as numbers. A
// missing argument is 0, false or empty, and a missing colour is white: the struct's own defaults are not used. An argument that refers to an object
// or asset is read from `objectData`.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/base/Fields.h"
#include "ui/core/FObjectSlot.h"

namespace Lumora {

class UWidget;

/// Describes a static method that templates can call by its name. `BINDABLE_METHOD` creates and registers it.
struct FStaticMethodData {
    std::string className, methodName;
    const engine::FieldType* dataType = nullptr;
    std::shared_ptr<void> (*makeData)() = nullptr;
    void (*invokeDelegate)(UWidget& widget, const void* data, bool isInstant) = nullptr;
};

class StaticMethodLibrary {
public:
    /// Finds a method by its name: first among the framework's own (`E_CustomEvent`), then in the classes that `UIConfig` lists, in their order. Null
    /// if there is none.
    static const FStaticMethodData* Get(std::string_view methodName);
    static bool Register(FStaticMethodData method);
};

/// A call that a template describes: the name of a method and its arguments, which are parsed at the first call and cached.
class FStaticMethod {
public:
    FStaticMethod() = default;
    explicit FStaticMethod(std::string name) : methodName(std::move(name)) {}

    /// Calls the method. Does nothing if no method has this name.
    void Invoke(UWidget& widget, bool isInstant);
    const FStaticMethodData* Data();  ///< description of the method named `methodName`; null if there is none
    /// Describes what is wrong with the name or the arguments; empty if they are valid. The game itself reads invalid numbers as 0.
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

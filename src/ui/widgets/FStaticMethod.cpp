#include "ui/widgets/FStaticMethod.h"

#include <fmt/core.h>

#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Math.h"
#include "engine/base/Text.h"
#include "ui/core/UIConfig.h"
#include "ui/widgets/UWidget.h"

namespace Lumora {

namespace {

constexpr char END_OF_METHOD = '|', END_OF_NUMBER = ',';

std::vector<std::unique_ptr<FStaticMethodData>>& Methods() {
    static std::vector<std::unique_ptr<FStaticMethodData>> methods;
    return methods;
}

const FStaticMethodData* Find(std::string_view className, std::string_view methodName) {
    for (const auto& method : Methods())
        if (method->className == className && method->methodName == methodName) return method.get();
    return nullptr;
}

/// Parses the items of an argument text one after the other. If the text is too short, the missing items are appended to it.
class Arguments {
public:
    Arguments(std::string& text, const FObjectSlot& object) : text_(text), object_(object) {}

    void Read(const engine::FieldType& type, void* to) {
        using engine::FieldKind;
        if (&type == &engine::FieldTypeOf<engine::Vector2>()) return ReadNumbers(static_cast<float*>(to), 2, "0,0");
        if (&type == &engine::FieldTypeOf<engine::Vector3>()) return ReadNumbers(static_cast<float*>(to), 3, "0,0,0");
        if (&type == &engine::FieldTypeOf<engine::Color>()) return ReadNumbers(static_cast<float*>(to), 4, "1,1,1,1");
        switch (type.kind) {
            case FieldKind::Boolean: engine::BooleanType::Value(to) = Integer() == 1; break;
            case FieldKind::Integer: static_cast<void>(static_cast<const engine::IntegerType&>(type).Set(to, Integer())); break;
            case FieldKind::Enumeration: static_cast<const engine::EnumerationType&>(type).Set(to, Integer()); break;
            case FieldKind::Real: static_cast<const engine::RealType&>(type).Set(to, Understood(engine::ParseReal, Next("0"))); break;
            case FieldKind::Text: engine::TextType::Value(to) = Next(""); break;
            case FieldKind::Reference:
                if (object_ && !static_cast<const engine::ReferenceType&>(type).Set(to, object_.Thing())) isObjectWrong_ = true;
                break;
            case FieldKind::Record:
                for (const engine::Field& field : static_cast<const engine::RecordType&>(type).Table().Fields()) Read(*field.type, field.In(to));
                break;
            case FieldKind::Sequence:
            case FieldKind::Map:
            case FieldKind::Polymorphic: break;  // not possible as arguments
        }
    }

    /// Describes an object that doesn't fit, or the first item that should be a number but isn't, or the part of the text that no argument uses.
    /// Empty if all is right.
    std::string Mistake() const {
        if (isObjectWrong_) return "objectData: the method can't take an object of this class";
        if (!mistake_.empty()) return fmt::format("stringData: expected a number, found \"{}\"", mistake_);
        return at_ < text_.size() ? fmt::format("stringData: the method has no argument for \"{}\"", text_.substr(at_)) : "";
    }

private:
    int64_t Integer() { return Understood(engine::ParseInteger, Next("0")); }
    template <class T>
    T Understood(std::optional<T> (*parse)(std::string_view), std::string_view item) {
        std::optional<T> value = parse(item);
        if (!value && mistake_.empty()) mistake_ = item.empty() ? " " : item;
        return value.value_or(0);
    }

    std::string_view Next(std::string_view missing) {
        if (at_ > text_.size()) text_ += END_OF_METHOD;  // the item before was the last one, and had no end
        if (at_ == text_.size()) text_.append(missing).push_back(END_OF_METHOD);
        size_t end = std::min(text_.find(END_OF_METHOD, at_), text_.size());
        std::string_view item = std::string_view(text_).substr(at_, end - at_);
        at_ = end + 1;
        return item;
    }

    /// Reads the numbers of a vector or colour. A number counts only if "," or "|" follows: "3,4" at the very end of the text is 3 and 0.
    void ReadNumbers(float* numbers, size_t count, std::string_view missing) {
        std::string_view item = Next(missing);
        bool isClosed = at_ <= text_.size();
        for (size_t i = 0; i < count; ++i) {
            size_t end = std::min(item.find(END_OF_NUMBER), item.size());
            bool isNumber = end < item.size() || isClosed;
            numbers[i] = isNumber ? static_cast<float>(Understood(engine::ParseReal, item.substr(0, end))) : 0;
            item.remove_prefix(std::min(end + 1, item.size()));
        }
    }

    std::string& text_;
    const FObjectSlot& object_;
    size_t at_ = 0;
    std::string mistake_;
    bool isObjectWrong_ = false;
};

}  // namespace

bool StaticMethodLibrary::Register(FStaticMethodData method) {
    Methods().push_back(std::make_unique<FStaticMethodData>(std::move(method)));
    return true;
}

const FStaticMethodData* StaticMethodLibrary::Get(std::string_view methodName) {
    if (const FStaticMethodData* method = Find("E_CustomEvent", methodName)) return method;
    for (const std::string& className : UIConfig::Instance().customEventClassNameList)
        if (const FStaticMethodData* method = Find(className, methodName)) return method;
    return nullptr;
}

const FStaticMethodData* FStaticMethod::Data() {
    if (!data_) data_ = StaticMethodLibrary::Get(methodName);
    return data_;
}

void FStaticMethod::Invoke(UWidget& widget, bool isInstant) {
    if (!Data()) return;
    if (!value_) InitValue();
    auto value = value_;  // the method may destroy whatever holds this binding
    data_->invokeDelegate(widget, value.get(), isInstant);
}

void FStaticMethod::InitValue() {
    value_ = data_->makeData();
    Arguments(stringData, objectData).Read(*data_->dataType, value_.get());
}

std::string FStaticMethod::FindMistake() const {
    const FStaticMethodData* method = StaticMethodLibrary::Get(methodName);
    if (!method)
        return fmt::format("there is no method \"{}\" in E_CustomEvent, nor in a class that customEventClassNameList in UIConfig names", methodName);
    std::string text = stringData;
    Arguments arguments(text, objectData);
    arguments.Read(*method->dataType, method->makeData().get());
    return arguments.Mistake();
}

}  // namespace Lumora

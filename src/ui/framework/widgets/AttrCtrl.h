// Binds one property of a widget, such as its position or colour, to a controller (FController.h): there is a value for each page, which the
// widget takes when the controller turns to that page.
//
//     { "classType": "CT_AnchorPosition", "controllerName": "button", "tweenData": { "duration": 0.06 },
//       "paginatedBaseData": [ "0|0|0|", "0|-6|0|", "0|0|0|" ] }
//
// A value is a text of items that each end with "|". Flags are 1 or 0; vectors and colours have an item for each of their numbers. Sprites,
// materials and fonts are listed in `paginatedObjectData` instead. On a page without a value, or with an empty text, the widget stays as it is.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Math.h"
#include "ui/framework/core/FObjectSlot.h"
#include "ui/framework/core/FTweenData.h"
#include "ui/framework/widgets/EAttrCtrlType.h"
#include "ui/framework/widgets/FControllerName.h"

namespace Lumora {

struct FPage;
class UWidget;

/// Reads the value of a page, item by item. Items that are missing or should be numbers but aren't read as zero, false or empty.
class PageReader {
public:
    PageReader(std::string_view text, const FObjectSlot* object) : rest_(text), object_(object) {}

    void Get(int& value);
    void Get(bool& value);
    void Get(float& value);
    void Get(std::string& value);
    void Get(engine::Vector2& value);
    void Get(engine::Vector3& value);
    void Get(engine::Color& value);
    template <class E>
        requires std::is_enum_v<E>
    void Get(E& value) {
        int number = 0;
        Get(number);
        value = static_cast<E>(number);
    }
    template <class T>
    T Get() {
        T value{};
        Get(value);
        return value;
    }
    /// The asset or object of the page; null if it has none, or one of another type.
    template <class T>
    T* GetObject() const {
        return object_ ? object_->Get<T>() : nullptr;
    }

private:
    std::string_view Next();

    std::string_view rest_;
    const FObjectSlot* object_;
};

/// Builds the value of a page, item by item.
class PageWriter {
public:
    void Set(int value);
    void Set(bool value);
    void Set(float value);
    void Set(const std::string& value);
    void Set(engine::Vector2 value);
    void Set(const engine::Vector3& value);
    void Set(const engine::Color& value);
    template <class E>
        requires std::is_enum_v<E>
    void Set(E value) {
        Set(static_cast<int>(value));
    }
    void SetObject(engine::Handled* thing) { object = FObjectSlot(thing); }

    std::string text;
    FObjectSlot object;
    std::vector<bool> isNumber;  ///< for each item, whether it has to be a number

private:
    void Add(const std::string& item, bool isItNumber);
};

class AttrCtrl {
public:
    AttrCtrl() = default;
    explicit AttrCtrl(EAttrCtrlType type) : classType(type) {}

    EAttrCtrlType classType = EAttrCtrlType::CT_Visibility;
    FControllerName controllerName;
    bool onlyEditor = false;  ///< for authoring tools; has no effect in the game
    FTweenData tweenData;
    std::vector<std::string> paginatedBaseData;
    std::vector<FObjectSlot> paginatedObjectData;
    FIELDS(classType, controllerName, onlyEditor, tweenData, paginatedBaseData, paginatedObjectData)

    /// Called when `controller` has turned to `page`: applies the value of that page. Returns false if the property follows another
    /// controller, or has no value for the page.
    bool TryInvoke(UWidget& widget, const std::string& controller, const FPage& page, bool isInstant);
    /// Applies the value of the controller's current page, without an animation.
    void Refresh(UWidget& widget);
    bool HasValue(int pageIndex) const;
    /// Stores the widget's present state as the value of a page.
    void Record(UWidget& widget, int pageIndex);
    /// Describes what is wrong with the value of a page; empty if it is valid. The game doesn't report mistakes: it reads such items as 0.
    std::string FindMistake(UWidget& widget, int pageIndex) const;

private:
    void Apply(UWidget& widget, int pageIndex, bool isInstant);
};

/// Applies one kind of property to widgets and reads it from them. There is one instance of each kind, which serves all widgets.
class CT_Base {
public:
    virtual ~CT_Base() = default;
    virtual void Invoke(UWidget& widget, const AttrCtrl& data, PageReader& value, bool isInstant) = 0;
    virtual void SetData(UWidget& widget, PageWriter& value) = 0;
};

class AttrCtrlLibrary {
public:
    /// Null if no kind is registered for this type.
    static CT_Base* Get(EAttrCtrlType type);
    static bool Register(EAttrCtrlType type, std::unique_ptr<CT_Base> kind);
};

}  // namespace Lumora

// Gives one property of a widget, such as its position or colour, a value for each page of an `FController`. Pages are named states, such as "normal"
// and "pressed". When the controller changes its page, the property gets the value for the new one.
//
//     { "classType": "CT_AnchorPosition", "controllerName": "button", "tweenData": { "duration": 0.06 },
//       "paginatedBaseData": [ "0|0|0|", "0|-6|0|", "0|0|0|" ] }
//
// A value is a text of items that each end with "|". Flags are 1 or 0, and enumerations are numbers; vectors and colours have an item for each of
// their numbers. Sprites, materials and fonts are listed in `paginatedObjectData` instead. If the list has no entry for a page, or an empty text, the
// property stays as it is when the controller changes to that page.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Math.h"
#include "ui/core/FObjectSlot.h"
#include "ui/core/FTweenData.h"
#include "ui/widgets/EAttrCtrlType.h"
#include "ui/widgets/FControllerName.h"

namespace Lumora {

struct FPage;
class UWidget;

/// Parses the text of a property's value, such as "0|-6|0|" for a position. Each item of the text ends with "|". `Get` reads the next value: one
/// item, or several for a vector or colour. Missing and invalid items are read as 0, false or empty.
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
    /// `GetObject` returns the property's value if that is an asset, such as a sprite. Null if there is none, or if it isn't a `T`.
    template <class T>
    T* GetObject() const {
        return object_ ? object_->Get<T>() : nullptr;
    }

private:
    std::string_view Next();

    std::string_view rest_;
    const FObjectSlot* object_;
};

/// Writes a property's value as a text, such as "0|-6|0|" for a position. `Set` appends a value to `text`. An asset, such as a sprite, is stored in
/// `object` instead.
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
    std::vector<bool> isNumber;  ///< for each item of `text`: true if it must be a number, false if any text is valid

private:
    void Add(const std::string& item, bool isItNumber);
};

class AttrCtrl {
public:
    AttrCtrl() = default;
    explicit AttrCtrl(EAttrCtrlType type) : classType(type) {}

    EAttrCtrlType classType = EAttrCtrlType::CT_Visibility;
    FControllerName controllerName;
    bool onlyEditor = false;  ///< true: the game ignores this entry; only authoring tools use it
    FTweenData tweenData;
    std::vector<std::string> paginatedBaseData;
    std::vector<FObjectSlot> paginatedObjectData;
    FIELDS(classType, controllerName, onlyEditor, tweenData, paginatedBaseData, paginatedObjectData)

    /// Changes the widget's property to its value for `page`, the new state of the `FController` named `controller`. Returns false if the property
    /// follows another controller, or has no value for this state.
    bool TryInvoke(UWidget& widget, const std::string& controller, const FPage& page, bool isInstant);
    /// Sets the widget's property to its value for the current state of the `FController`, without an animation.
    void Refresh(UWidget& widget);
    bool HasValue(int pageIndex) const;
    /// Stores the property's present value as its value for the state with this index.
    void Record(UWidget& widget, int pageIndex);
    /// Checks the text of the property's value for one state. Returns a description of the mistake; empty if the text is valid. `pageIndex`: index of
    /// the state, which must have an entry in `paginatedBaseData`.
    std::string FindMistake(UWidget& widget, int pageIndex) const;

private:
    void Apply(UWidget& widget, int pageIndex, bool isInstant);
};

/// Sets and reads one property of widgets, such as the scale. There is one instance for each `EAttrCtrlType`, which serves all widgets.
class CT_Base {
public:
    virtual ~CT_Base() = default;
    virtual void Invoke(UWidget& widget, const AttrCtrl& data, PageReader& value, bool isInstant) = 0;
    virtual void SetData(UWidget& widget, PageWriter& value) = 0;
};

class AttrCtrlLibrary {
public:
    /// Returns the object that sets and reads this property; null if none is registered.
    static CT_Base* Get(EAttrCtrlType type);
    static bool Register(EAttrCtrlType type, std::unique_ptr<CT_Base> kind);
};

}  // namespace Lumora

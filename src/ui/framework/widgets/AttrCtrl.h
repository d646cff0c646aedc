// One thing about a widget that follows the pages of a controller, with a value for each page:
//
//     { "classType": "CT_AnchorPosition", "controllerName": "button", "tweenData": { "duration": 0.06 },
//       "paginatedBaseData": [ "0|0|0|", "0|-6|0|", "0|0|0|" ] }
//
// A value is a text of items, each closed by "|": numbers, flags as 1 and 0, vectors and colours as one item for each number. Sprites,
// materials and fonts stand in `paginatedObjectData`. A page without a value leaves the widget as it is; so does an empty text.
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

/// Reads the value of a page, item by item. What is missing or no number reads as zero, false or empty.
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
    /// Null when the page has none, or one of another type.
    template <class T>
    T* GetObject() const {
        return object_ ? object_->Get<T>() : nullptr;
    }

private:
    std::string_view Next();

    std::string_view rest_;
    const FObjectSlot* object_;
};

/// Writes the value of a page.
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
    std::vector<bool> isNumber;  ///< of each item

private:
    void Add(const std::string& item, bool isItNumber);
};

class AttrCtrl {
public:
    AttrCtrl() = default;
    explicit AttrCtrl(EAttrCtrlType type) : classType(type) {}

    EAttrCtrlType classType = EAttrCtrlType::CT_Visibility;
    FControllerName controllerName;
    bool onlyEditor = false;  ///< for authoring tools: without effect in the game
    FTweenData tweenData;
    std::vector<std::string> paginatedBaseData;
    std::vector<FObjectSlot> paginatedObjectData;
    FIELDS(classType, controllerName, onlyEditor, tweenData, paginatedBaseData, paginatedObjectData)

    /// A controller turned to this page. False when that means nothing here.
    bool TryInvoke(UWidget& widget, const std::string& controller, const FPage& page, bool isInstant);
    /// Takes the value of the page that is open now, at once.
    void Refresh(UWidget& widget);
    bool HasValue(int pageIndex) const;
    /// Makes the widget's present state the value of a page.
    void Record(UWidget& widget, int pageIndex);
    /// What is wrong with the value of a page; empty when all is right. At run time such things read as 0.
    std::string FindMistake(UWidget& widget, int pageIndex) const;

private:
    void Apply(UWidget& widget, int pageIndex, bool isInstant);
};

/// How one kind of value is applied to a widget and recorded from it. One object serves all widgets.
class CT_Base {
public:
    virtual ~CT_Base() = default;
    virtual void Invoke(UWidget& widget, const AttrCtrl& data, PageReader& value, bool isInstant) = 0;
    virtual void SetData(UWidget& widget, PageWriter& value) = 0;
};

class AttrCtrlLibrary {
public:
    /// Null for a kind that nothing was registered for.
    static CT_Base* Get(EAttrCtrlType type);
    static bool Register(EAttrCtrlType type, std::unique_ptr<CT_Base> kind);
};

}  // namespace Lumora

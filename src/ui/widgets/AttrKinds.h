// Base classes for the properties of widgets, such as the scale, that can have another value in each state of an `FController`; see AttrCtrl.h. For
// each value of `EAttrCtrlType` there is a class with the same name, registered in the .cpp file that defines it:
//
//     class CT_Scale final : public GlidingKind<Vector3> { ... };
//     REGISTER_ATTR_KIND(CT_Scale)
#pragma once

#include <array>
#include <functional>
#include <tuple>

#include "ui/core/AnimMgr.h"
#include "ui/widgets/AttrCtrl.h"
#include "ui/widgets/UWidget.h"

#define REGISTER_ATTR_KIND(Kind, ...)                     \
    [[maybe_unused]] static const bool registered##Kind = \
        ::Lumora::AttrCtrlLibrary::Register(::Lumora::EAttrCtrlType::Kind, std::make_unique<Kind>(__VA_ARGS__));

namespace Lumora {

// --- Values that change gradually --------------------------------------------------------------------------------------

/// Base class for a property of type V that changes gradually, with the duration and ease of `AttrCtrl::tweenData`. A new change stops the animation
/// of the same property that is still running.
template <class V>
class GlidingKind : public CT_Base {
public:
    explicit GlidingKind(const char* id) : id(id) {}

    void Invoke(UWidget& widget, const AttrCtrl& data, PageReader& value, bool isInstant) final {
        if (!IsFor(widget)) return;
        AnimMgr::Kill(widget.GetObject(), id);
        V target = Read(value);
        Settle(widget, target);
        if (!IsSame(Present(widget), target)) Glide(widget, target, data.tweenData, isInstant);
    }
    void SetData(UWidget& widget, PageWriter& value) final {
        if (IsFor(widget)) Write(value, Present(widget));
    }

protected:
    virtual bool IsFor(const UWidget&) const { return true; }
    virtual V Present(UWidget& widget) const = 0;
    virtual void Glide(UWidget& widget, const V& target, const FTweenData& data, bool isInstant) const = 0;
    /// Stores the value as the widget's original one. The widget returns to its original values after a press or another animation. Kinds that move
    /// the widget store its original position at the end of `Glide` instead.
    virtual void Settle(UWidget&, const V&) const {}
    virtual bool IsSame(const V& a, const V& b) const {
        if constexpr (std::is_same_v<V, engine::Vector3>) return (a - b).SquaredLength() < 1e-10f;
        else return a == b;
    }
    virtual V Read(PageReader& value) const {
        V target{};
        if constexpr (requires { value.Get(target); }) value.Get(target);
        return target;
    }
    virtual void Write(PageWriter& value, const V& present) const {
        if constexpr (requires { value.Set(present); }) value.Set(present);
    }

    const char* const id;  ///< id of this property's animations in `AnimMgr`
};

/// Base class for a property that consists of COUNT vectors, such as both anchors of a rectangle. They are animated together.
template <size_t COUNT>
class PointsKind : public GlidingKind<std::array<engine::Vector2, COUNT>> {
protected:
    using Points = std::array<engine::Vector2, COUNT>;
    using GlidingKind<Points>::GlidingKind;

    virtual void Set(UWidget& widget, const Points& points) const = 0;

    void Glide(UWidget& widget, const Points& target, const FTweenData& data, bool isInstant) const final {
        auto step = [this, owner = engine::Ref<UWidget>(&widget), start = this->Present(widget), target](float progress) {
            if (!owner) return;
            Points now = target;
            for (size_t i = 0; i < COUNT && progress < 1; ++i) now[i] = engine::Lerp(start[i], target[i], std::max(progress, 0.0f));
            Set(*owner, now);
        };
        AnimMgr::Scalar(widget.GetObject(), this->id, 0, 1, data, step, nullptr, isInstant);
    }
    bool IsSame(const Points&, const Points&) const override { return false; }
    Points Read(PageReader& value) const final {
        Points points;
        for (engine::Vector2& point : points) value.Get(point);
        return points;
    }
    void Write(PageWriter& value, const Points& present) const final {
        for (engine::Vector2 point : present) value.Set(point);
    }
};

// --- Values that change immediately ------------------------------------------------------------------------------------

/// Returns the `T` whose property is to be changed: `widget` itself if it is a `T`, else the component `T` on the same object, such as a shadow. Null
/// if there is none.
template <class T>
T* TargetOf(UWidget& widget) {
    if (T* target = dynamic_cast<T*>(&widget)) return target;
    if constexpr (std::is_base_of_v<engine::Component, T> && !std::is_base_of_v<UWidget, T>) return widget.GetObject().GetExact<T>();
    return nullptr;
}

/// Reads and writes one property, of type `V`, of objects of the class `T`. `PropertyOf` creates it from a getter and a setter, or from a public
/// field.
template <class T, class V>
struct Property {
    std::function<V(T&)> get;
    std::function<void(T&, const V&)> set;
};
template <class Get, class T, class R, class A>
auto PropertyOf(Get (T::*get)() const, R (T::*set)(A)) {
    using V = std::remove_cvref_t<Get>;
    return Property<T, V>{[get](T& target) -> V { return (target.*get)(); }, [set](T& target, const V& value) { (target.*set)(value); }};
}
template <class T, class V>
    requires(!std::is_function_v<V>)
auto PropertyOf(V T::* field) {
    return Property<T, V>{[field](T& target) { return target.*field; }, [field](T& target, const V& value) { target.*field = value; }};
}

/// Sets one or more properties of a `T`, without an animation, when the `FController` changes its state. Each state has one text, such as "1|0|",
/// with the values of all these properties in the order of the constructor's arguments.
template <class T, class... V>
class SettingKind : public CT_Base {
public:
    template <class... Owner>
    explicit SettingKind(Property<Owner, V>... properties) : properties_(Property<T, V>{std::move(properties.get), std::move(properties.set)}...) {}

    void Invoke(UWidget& widget, const AttrCtrl&, PageReader& value, bool) final {
        if (T* target = TargetOf<T>(widget)) std::apply([&](const auto&... property) { (property.set(*target, value.Get<V>()), ...); }, properties_);
    }
    void SetData(UWidget& widget, PageWriter& value) final {
        if (T* target = TargetOf<T>(widget)) std::apply([&](const auto&... property) { (value.Set(property.get(*target)), ...); }, properties_);
    }

private:
    std::tuple<Property<T, V>...> properties_;
};

/// Sets a property of a `T` that holds an asset, such as a sprite, when the `FController` changes its state.
template <class T, class Asset>
class AssetKind : public CT_Base {
public:
    explicit AssetKind(Property<T, Asset*> property) : property_(std::move(property)) {}

    void Invoke(UWidget& widget, const AttrCtrl&, PageReader& value, bool) final {
        if (T* target = TargetOf<T>(widget)) property_.set(*target, value.GetObject<Asset>());
    }
    void SetData(UWidget& widget, PageWriter& value) final {
        if (T* target = TargetOf<T>(widget)) value.SetObject(property_.get(*target));
    }

private:
    Property<T, Asset*> property_;
};

}  // namespace Lumora

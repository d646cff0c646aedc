// A widget that panels share, such as the blurred screen of `ScreenMgr`. It is created on first use, fills the panel that uses it, and waits in the
// pool while no panel does.
#pragma once

#include "engine/canvas/Canvas.h"
#include "engine/scene/Object.h"
#include "ui/core/Defines.h"
#include "ui/core/PoolMgr.h"
#include "ui/core/Utils.h"
#include "ui/widgets/GraphicRaycasterPro.h"

namespace Lumora {

template <class T>
class SharedLayer {
public:
    /// `name`: name of the object that is created for the layer. `clear`: a function that must call `Clear` on this `SharedLayer`; `PoolMgr` calls it
    /// when it empties all pools.
    SharedLayer(const char* name, void (*clear)()) : name_(name), clear_(clear) {}

    T& Get() {
        if (!layer_) {
            engine::Object& object = Utils::CreateUIObject(name_, &PoolMgr::Pool());
            object.SetLayer(Defines::LAYER_UI);
            layer_ = &object.Add<T>();
            PoolMgr::Register(clear_);
        }
        return *layer_;
    }
    /// Returns the layer's widget, or null if it doesn't exist yet. `Get` would create it.
    T* Present() const { return layer_.Get(); }

    /// Makes the layer fill `parent`, as its child with the index `siblingIndex`. If that is negative, the layer becomes the last child.
    void Place(engine::Object* parent, int siblingIndex) {
        engine::Object& object = Fill(parent);
        if (siblingIndex < 0) object.MoveToLast();
        else object.SetSiblingIndex(siblingIndex);
        if (auto* canvas = object.Get<engine::Canvas>()) canvas->SetEnabled(false);  // a canvas that `PlaceSorted` has added
    }
    /// Makes the layer fill `parent`, and gives it its own canvas with this order for drawing and touches, in the sorting layer of `parent`.
    void PlaceSorted(engine::Object* parent, int sortingOrder) {
        engine::Object& object = Fill(parent);
        auto& canvas = object.GetOrAdd<engine::Canvas>();
        engine::Canvas* around = layer_->ParentCanvas();  // a panel may have its own sorting layer
        canvas.SortApart(around ? around->Drawer().sortingLayer : canvas.sortingLayer, sortingOrder);
        object.GetOrAdd<GraphicRaycasterPro>();
    }
    /// Takes the layer away from the panel that uses it. The layer then waits in the pool, hidden, until another panel needs it.
    void Park() {
        if (layer_) ExtensionMethod::SetUIParent(layer_->GetObject(), &PoolMgr::Pool());
    }
    void Clear() {
        if (layer_) layer_->DestroySafely();
        layer_ = nullptr;
    }

private:
    engine::Object& Fill(engine::Object* parent) {
        engine::Object& object = Get().GetObject();
        ExtensionMethod::SetUIParent(object, parent);
        ExtensionMethod::AnchorFill(*layer_->GetRectTransform());
        return object;
    }

    const char* name_;
    const engine::Callback<> clear_;
    engine::Ref<T> layer_;
};

}  // namespace Lumora

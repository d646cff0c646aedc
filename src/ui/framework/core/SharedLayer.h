// A widget that covers whatever borrows it: one for the whole framework, made when first asked for, and in the pool while nobody has it.
#pragma once

#include "engine/canvas/Canvas.h"
#include "engine/scene/Object.h"
#include "ui/framework/core/Defines.h"
#include "ui/framework/core/PoolMgr.h"
#include "ui/framework/core/Utils.h"
#include "ui/framework/widgets/GraphicRaycasterPro.h"

namespace Lumora {

template <class T>
class SharedLayer {
public:
    /// `clear` is what the pools call when all is emptied.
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
    T* Present() const { return layer_.Get(); }

    /// Fills `parent`, at a place among its children; below 0: as the last one.
    void Place(engine::Object* parent, int siblingIndex) {
        engine::Object& object = Fill(parent);
        if (siblingIndex < 0) object.MoveToLast();
        else object.SetSiblingIndex(siblingIndex);
        if (auto* canvas = object.Get<engine::Canvas>()) canvas->SetEnabled(false);  // of an earlier borrower
    }
    /// Fills `parent`, drawn and hit in an order of its own.
    void PlaceSorted(engine::Object* parent, int sortingOrder) {
        engine::Object& object = Fill(parent);
        auto& canvas = object.GetOrAdd<engine::Canvas>();
        canvas.SortApart(canvas.sortingLayer, sortingOrder);
        object.GetOrAdd<GraphicRaycasterPro>();
    }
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

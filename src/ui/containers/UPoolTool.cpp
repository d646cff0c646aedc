#include "ui/containers/UPoolTool.h"

#include <utility>

#include "ui/core/PoolMgr.h"
#include "ui/core/Utils.h"

namespace Lumora {

void UPoolTool::Init(int templateCount) {
    places_.resize(static_cast<size_t>(templateCount));
    PoolMgr::Register({this, &UPoolTool::ClearPool});
}

void UPoolTool::OnDestroy() {
    ClearPool();
    PoolMgr::UnRegister({this, &UPoolTool::ClearPool});
    places_.clear();
    onSetToPool.ClearListener();
    onGetFromPool.ClearListener();
}

void UPoolTool::SetPoolMode(EPoolMode mode) {
    if (poolMode_ == mode) return;
    ClearPool();
    poolMode_ = mode;
}

void UPoolTool::ClearPool() {
    for (Place& place : places_)
        for (Widgets* items : {&place.pool, &place.buffer})
            for (const Ref<UWidget>& item : std::exchange(*items, {}))
                if (item) item->DestroySafely();
}

/// Removes and returns the last item that still exists; null if there is none.
UWidget* UPoolTool::Pop(Widgets& items) {
    while (!items.empty()) {
        Ref<UWidget> last = items.back();
        items.pop_back();
        if (last) return last.Get();
    }
    return nullptr;
}

UWidget* UPoolTool::TryGetFromPool(int index) {
    if (!IsValid()) return nullptr;
    Place& place = places_[static_cast<size_t>(index)];
    if (UWidget* item = Pop(place.buffer)) return item;
    UWidget* item = Pop(place.pool);
    if (!item) return nullptr;
    Show(*item, true);
    onGetFromPool.Invoke(index, item);
    return item;
}

UWidget* UPoolTool::GetFromPool(int index, const UWidget& source, engine::Object* parent) {
    if (!IsValid()) return nullptr;
    if (UWidget* item = TryGetFromPool(index)) return item;
    UWidget* made = Utils::InstantiateWidget(&source, parent);
    onGetFromPool.Invoke(index, made);
    return made;
}

void UPoolTool::AddToBuffer(int index, UWidget& item) {
    if (IsValid()) places_[static_cast<size_t>(index)].buffer.emplace_back(&item);
}

void UPoolTool::SetToPool() {
    for (size_t index = 0; index < places_.size(); ++index)
        while (UWidget* item = Pop(places_[index].buffer)) {
            places_[index].pool.emplace_back(item);
            Show(*item, false);
            onSetToPool.Invoke(static_cast<int>(index), item);
        }
}

void UPoolTool::Show(UWidget& item, bool isShown) const {
    if (poolMode_ == EPoolMode::Default) return item.SetActive(isShown);
    if (poolMode_ == EPoolMode::Scale) item.SetActiveFastest(isShown);
    else item.SetActiveQuickly(isShown);
    item.SetIgnoreLayout(!isShown);
}

}  // namespace Lumora

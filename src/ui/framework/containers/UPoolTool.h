// Keeps the unused items of a container, to use them again.
//
// A refresh first releases the items that it doesn't need, then takes those that it needs, and hides what is left at the end. An item that is
// released and taken again in the same refresh is therefore never hidden:
//
//     pool.AddToBuffer(index, item);
//     pool.GetFromPool(index, source, parent);
//     pool.SetToPool();
#pragma once

#include <vector>

#include "ui/framework/core/FAction.h"
#include "ui/framework/widgets/UWidget.h"

namespace Lumora {

/// How a container hides its unused items: `Default` deactivates them, `Scale` scales them to 0, `Alpha` gives them an opacity of 0.
enum class EPoolMode { Default, Scale, Alpha };
ENUM_NAMES(EPoolMode, Default, Scale, Alpha)

class UPoolTool final : public engine::Handled {
public:
    /// Called by the container. Unused items are kept apart by the template that they were copied from.
    void Init(int templateCount);
    void OnDestroy();
    bool IsValid() const { return !places_.empty(); }

    EPoolMode PoolMode() const { return poolMode_; }
    void SetPoolMode(EPoolMode mode);  ///< also destroys all unused items

    /// Returns an unused item that was made from the template number `index`, or a new copy of `source` if there is none.
    UWidget* GetFromPool(int index, const UWidget& source, engine::Object* parent);
    /// Returns an unused item that was made from the template number `index`; null if there is none.
    UWidget* TryGetFromPool(int index);
    void AddToBuffer(int index, UWidget& item);
    void SetToPool();
    void ClearPool();

    FAction<int, UWidget*> onSetToPool, onGetFromPool;

    FIELDS(poolMode_)

private:
    struct Place {
        Widgets pool, buffer;
    };
    static UWidget* Pop(Widgets& items);
    void Show(UWidget& item, bool isShown) const;

    EPoolMode poolMode_ = EPoolMode::Scale;
    std::vector<Place> places_;
};

}  // namespace Lumora

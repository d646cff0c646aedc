// Keeps the unused items of a container, to use them again.
//
// A refresh first releases the items that it doesn't need, then takes those that it needs, and hides what is left at the end. An item that is
// released and taken again in the same refresh is therefore never hidden. `index` is the index of the template from which the item was copied:
//
//     pool.AddToBuffer(index, item);
//     pool.GetFromPool(index, source, parent);
//     pool.SetToPool();
#pragma once

#include <vector>

#include "ui/core/FAction.h"
#include "ui/widgets/UWidget.h"

namespace Lumora {

/// How a container hides its unused items: `Default` deactivates them, `Scale` scales them to 0, `Alpha` gives them an opacity of 0.
enum class EPoolMode { Default, Scale, Alpha };
ENUM_NAMES(EPoolMode, Default, Scale, Alpha)

class UPoolTool final : public engine::Handled {
public:
    /// Called by the container. `templateCount`: the number of templates from which it copies items; the unused copies of each are kept separately.
    void Init(int templateCount);
    void OnDestroy();
    bool IsValid() const { return !places_.empty(); }

    EPoolMode PoolMode() const { return poolMode_; }
    void SetPoolMode(EPoolMode mode);  ///< a new mode also destroys all unused items

    /// Takes an unused copy of the template with this index out of the pool, shows and returns it. If there is none, returns a new copy of `source`.
    UWidget* GetFromPool(int index, const UWidget& source, engine::Object* parent);
    /// Takes an unused copy of the template with this index out of the pool, shows and returns it. Null if there is none.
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

// Keeps the items that a container doesn't show, for those that it will.
//
// A refresh releases what leaves, takes what comes, and commits. What leaves and comes back meanwhile was never hidden:
//
//     pool.AddToBuffer(index, item);
//     pool.GetFromPool(index, source, parent);
//     pool.SetToPool();
#pragma once

#include <vector>

#include "ui/framework/core/FAction.h"
#include "ui/framework/widgets/UWidget.h"

namespace Lumora {

/// How items are hidden meanwhile.
enum class EPoolMode { Default, Scale, Alpha };  ///< switched off; without size; without opacity
ENUM_NAMES(EPoolMode, Default, Scale, Alpha)

class UPoolTool final : public engine::Handled {
public:
    /// By the container: one place for each of its templates.
    void Init(int templateCount);
    void OnDestroy();
    bool IsValid() const { return !places_.empty(); }

    EPoolMode PoolMode() const { return poolMode_; }
    void SetPoolMode(EPoolMode mode);  ///< drops what is there

    /// A new copy when there is none.
    UWidget* GetFromPool(int index, const UWidget& source, engine::Object* parent);
    /// Null when there is none.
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

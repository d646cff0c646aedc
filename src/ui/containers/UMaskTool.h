// Clips the content of a container to its view: to the view's rectangle, or to the shape of a sprite.
//
// The mask is a component on the view. Changed settings take effect immediately; before `Init` they are only stored.
#pragma once

#include "engine/base/Color.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Assets.h"
#include "ui/drawables/EDrawType.h"
#include "ui/drawables/UMask.h"
#include "ui/drawables/URectMask.h"
#include "ui/drawables/USoftMask.h"
#include "ui/widgets/WidgetCheck.h"

namespace Lumora {

enum class EMaskType { None, Rect, Hard, Soft };
ENUM_NAMES(EMaskType, None, Rect, Hard, Soft)

class UMaskTool {
public:
    void Init(UWidget* owner, engine::RectTransform* view);
    void End();
    bool IsValid() const { return static_cast<bool>(viewRect_); }

    EMaskType MaskType() const { return maskType_; }
    void SetMaskType(EMaskType type);
    bool IsSoftMask() const { return maskType_ == EMaskType::Soft; }
    /// Returns the rectangular mask on the view; null if the view has a mask of another type, or none.
    URectMask* RectMask() const { return Find<URectMask>(); }
    UMask* Mask() const { return Find<UMask>(); }  ///< the mask with the shape of a sprite, hard or soft; null if the view has none
    USoftMask* SoftMask() const { return Find<USoftMask>(); }

    engine::Vector2Int RectSoftness() const { return rectSoftness_; }
    void SetRectSoftness(engine::Vector2Int softness);

    // --- Masks with the shape of a sprite: the types `Hard` and `Soft` ---
    bool ShowMaskGraphic() const { return showMaskGraphic_; }  ///< true: the mask's own sprite is drawn, too, behind the content
    void SetShowMaskGraphic(bool isShown);
    engine::Sprite* MaskSprite() const { return maskSprite_.Get(); }
    /// Sets the sprite whose shape clips the view. On an existing mask, the draw type changes, too: to `Sliced` for a sprite with a border, else to
    /// `Simple`.
    void SetMaskSprite(engine::Sprite* sprite);
    const engine::Color& MaskColor() const { return maskColor_; }
    void SetMaskColor(const engine::Color& color);
    EDrawType DrawType() const { return drawType_; }
    void SetDrawType(EDrawType type);
    ETransType MirrorType() const { return mirrorType_; }
    void SetMirrorType(ETransType type);
    ETransType FlipType() const { return flipType_; }
    void SetFlipType(ETransType type);

    // --- Soft masks only ---
    float Softness() const { return softness_; }
    void SetSoftness(float softness);
    DesamplingRate GetDesamplingRate() const { return desamplingRate_; }
    void SetDesamplingRate(DesamplingRate rate);
    bool InvertMask() const { return invertMask_; }  ///< true: a soft mask shows only what lies outside of the sprite's shape
    void SetInvertMask(bool isInverse);

    void FindMistakes(const ICheckedWidget::Report& report) const;
    FIELDS(maskType_, rectSoftness_, showMaskGraphic_, maskSprite_, maskColor_, drawType_, mirrorType_, flipType_, softness_, desamplingRate_,
           invertMask_)

private:
    template <class T>
    T* Find() const {
        return viewRect_ ? viewRect_->GetObject().Get<T>() : nullptr;
    }
    void Apply();
    template <class T>
    T* Keep(bool isWanted);

    Ref<engine::RectTransform> viewRect_;
    EMaskType maskType_ = EMaskType::None;
    engine::Vector2Int rectSoftness_;
    bool showMaskGraphic_ = false;
    engine::AssetRef<engine::Sprite> maskSprite_;
    engine::Color maskColor_{1, 1, 1, 1};
    EDrawType drawType_ = EDrawType::Simple;
    ETransType mirrorType_ = ETransType::None, flipType_ = ETransType::None;
    float softness_ = 1;
    DesamplingRate desamplingRate_ = DesamplingRate::x4;
    bool invertMask_ = false;
};

}  // namespace Lumora

// Clips the view of a container: by its rectangle, or by the shape of a picture.
//
// The mask is a component on the view. Settings count at once; before `Init` they are only kept.
#pragma once

#include "engine/base/Color.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Assets.h"
#include "ui/framework/drawables/EDrawType.h"
#include "ui/framework/drawables/UMask.h"
#include "ui/framework/drawables/URectMask.h"
#include "ui/framework/drawables/USoftMask.h"
#include "ui/framework/widgets/WidgetCheck.h"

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
    /// The mask on the view; null if it is of another type.
    URectMask* RectMask() const { return Find<URectMask>(); }
    UMask* Mask() const { return Find<UMask>(); }  ///< also a soft one
    USoftMask* SoftMask() const { return Find<USoftMask>(); }

    engine::Vector2Int RectSoftness() const { return rectSoftness_; }
    void SetRectSoftness(engine::Vector2Int softness);

    // --- Masks by a picture: `Hard` and `Soft` ---
    bool ShowMaskGraphic() const { return showMaskGraphic_; }  ///< the picture itself is drawn, too
    void SetShowMaskGraphic(bool isShown);
    engine::Sprite* MaskSprite() const { return maskSprite_.Get(); }
    /// Also sets the draw type of the mask: sliced for a sprite with a border, simple for any other.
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
    bool InvertMask() const { return invertMask_; }  ///< shows what lies outside of the picture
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

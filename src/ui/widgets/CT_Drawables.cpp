// The properties of pictures, texts and controls that can have another value on each page (state) of an `FController`; see AttrCtrl.h.
#include "ui/controls/UButton.h"
#include "ui/core/CanvasUpdateMgr.h"
#include "ui/drawables/UImage.h"
#include "ui/drawables/UText.h"
#include "ui/widgets/AttrKinds.h"
#include "ui/widgets/UContainer.h"

namespace Lumora {

namespace {

class CT_Color final : public GlidingKind<engine::Color> {
public:
    CT_Color() : GlidingKind("Color") {}
    bool IsFor(const UWidget& widget) const override { return dynamic_cast<const UGraphic*>(&widget); }
    engine::Color Present(UWidget& widget) const override { return dynamic_cast<UGraphic&>(widget).GetColor(); }
    bool IsSame(const engine::Color& a, const engine::Color& b) const override {
        float r = a.r - b.r, g = a.g - b.g, blue = a.b - b.b, alpha = a.a - b.a;
        return r * r + g * g + blue * blue + alpha * alpha < 1e-10f;
    }
    void Glide(UWidget& widget, const engine::Color& target, const FTweenData& data, bool isInstant) const override {
        AnimMgr::DoColor(widget, id, target, data, nullptr, isInstant);
    }
};
REGISTER_ATTR_KIND(CT_Color)

using CT_Material = AssetKind<UGraphic, engine::Material>;
using CT_Gray = SettingKind<UImage, bool>;
using CT_Sprite = AssetKind<UImage, engine::Sprite>;
REGISTER_ATTR_KIND(CT_Material, PropertyOf(&UGraphic::GetMaterial, &UGraphic::SetMaterial))
REGISTER_ATTR_KIND(CT_Gray, PropertyOf(&UImage::Grayed, &UImage::SetGrayed))
REGISTER_ATTR_KIND(CT_Sprite, PropertyOf(&UImage::GetSprite, &UImage::SetSprite))

using CT_Silhouettes = SettingKind<UImage, bool>;
using CT_Flip = SettingKind<UImage, ETransType>;
using CT_Mirror = SettingKind<UImage, ETransType>;
REGISTER_ATTR_KIND(CT_Silhouettes, PropertyOf(&UImage::Silhouettes, &UImage::SetSilhouettes))
REGISTER_ATTR_KIND(CT_Flip, PropertyOf(&UImage::FlipType, &UImage::SetFlipType))
REGISTER_ATTR_KIND(CT_Mirror, PropertyOf(&UImage::MirrorType, &UImage::SetMirrorType))

// The fill method has to come before the fill origin, because setting the method resets the origin.
using CT_DrawType = SettingKind<UImage, EDrawType, bool, bool, bool, float, EFillMethod, int, float, float, int, float>;
REGISTER_ATTR_KIND(CT_DrawType, PropertyOf(&UImage::DrawType, &UImage::SetDrawType), PropertyOf(&UImage::FillCenter, &UImage::SetFillCenter),
                   PropertyOf(&UImage::FillClockwise, &UImage::SetFillClockwise), PropertyOf(&UImage::FillDiagonal, &UImage::SetFillDiagonal),
                   PropertyOf(&UImage::FillAmount, &UImage::SetFillAmount), PropertyOf(&UImage::FillMethod, &UImage::SetFillMethod),
                   PropertyOf(&UImage::FillOrigin, &UImage::SetFillOrigin), PropertyOf(&UImage::CircleInnerSize, &UImage::SetCircleInnerSize),
                   PropertyOf(&UImage::CircleSize, &UImage::SetCircleSize), PropertyOf(&UImage::CircleSegments, &UImage::SetCircleSegments),
                   PropertyOf(&UImage::FrameThickness, &UImage::SetFrameThickness))

using CT_Text = SettingKind<UBaseText, std::string>;
using CT_FontSize = SettingKind<UBaseText, int>;
using CT_Font = AssetKind<UText, engine::Font>;
using CT_TextAlign = SettingKind<UText, engine::TextAnchor>;
REGISTER_ATTR_KIND(CT_Text, PropertyOf(&UBaseText::Text, &UBaseText::SetText))
REGISTER_ATTR_KIND(CT_FontSize, PropertyOf(&UBaseText::FontSize, &UBaseText::SetFontSize))
REGISTER_ATTR_KIND(CT_Font, PropertyOf(&UText::Font, &UText::SetFont))
REGISTER_ATTR_KIND(CT_TextAlign, PropertyOf(&UText::Alignment, &UText::SetAlignment))

using CT_Interactable = SettingKind<UContent, bool>;
REGISTER_ATTR_KIND(CT_Interactable, PropertyOf(&UContent::Interactable, &UContent::SetInteractable))

using CT_Tooltip_Text = SettingKind<UButton, std::string>;
REGISTER_ATTR_KIND(CT_Tooltip_Text, Property<UButton, std::string>{[](UButton& button) { return button.Tooltip().tooltipId; },
                                                                   [](UButton& button, const std::string& id) { button.Tooltip().tooltipId = id; }})

using CT_Container_Url = SettingKind<UContainer, std::string>;
REGISTER_ATTR_KIND(CT_Container_Url, PropertyOf(&UContainer::DefaultUrl, &UContainer::SetDefaultUrl))

using CT_Layout_Base = SettingKind<ILayoutWidget, int, int, int, int>;
using CT_Layout_Flip = SettingKind<ILayoutWidget, bool, bool>;
REGISTER_ATTR_KIND(CT_Layout_Base, PropertyOf(&ILayoutWidget::RowCount, &ILayoutWidget::SetRowCount),
                   PropertyOf(&ILayoutWidget::ColCount, &ILayoutWidget::SetColCount),
                   PropertyOf(&ILayoutWidget::RowSpacing, &ILayoutWidget::SetRowSpacing),
                   PropertyOf(&ILayoutWidget::ColSpacing, &ILayoutWidget::SetColSpacing))
REGISTER_ATTR_KIND(CT_Layout_Flip, PropertyOf(&ILayoutWidget::FlipHorizontal, &ILayoutWidget::SetFlipHorizontal),
                   PropertyOf(&ILayoutWidget::FlipVertical, &ILayoutWidget::SetFlipVertical))

}  // namespace

}  // namespace Lumora

#include "ui/controls/UColorPicker.h"

#include <fmt/core.h>

#include "ui/controls/U2DSlider.h"
#include "ui/controls/UInputField.h"
#include "ui/controls/UPalette.h"
#include "ui/controls/USlider.h"
#include "ui/core/Utils.h"
#include "ui/drawables/UBaseImage.h"

namespace Lumora {

REGISTER_COMPONENT(UColorPicker)

void UColorPicker::ListFields(engine::FieldList& list) {
    UComponent::ListFields(list);
    list.Add("RGBPaletteComp, huePaletteAComp, huePaletteBComp, saturationPaletteComp, valuePaletteComp, colorImage, hexInputField", RGBPaletteComp,
             huePaletteAComp, huePaletteBComp, saturationPaletteComp, valuePaletteComp, colorImage, hexInputField);
    list.Add("hue, saturation, value", hsv_.hue, hsv_.saturation, hsv_.value);
}

void UColorPicker::StartInRuntime() {
    UComponent::StartInRuntime();
    UpdateVisuals();
    BindParts();
}
void UColorPicker::ClearEvent() {
    UComponent::ClearEvent();
    onValueChanged.ClearListener();
}

void UColorPicker::BindParts() {
    if (RGBPaletteComp.twoDSlider) RGBPaletteComp.twoDSlider->onValueChanged.SetListener(this, &UColorPicker::OnSquare);
    if (huePaletteAComp.slider) huePaletteAComp.slider->onValueChanged.SetListener(this, &UColorPicker::SetHue);
    if (huePaletteBComp.slider) huePaletteBComp.slider->onValueChanged.SetListener(this, &UColorPicker::SetHue);
    if (saturationPaletteComp.slider) saturationPaletteComp.slider->onValueChanged.SetListener(this, &UColorPicker::SetSaturation);
    if (valuePaletteComp.slider) valuePaletteComp.slider->onValueChanged.SetListener(this, &UColorPicker::SetValue);
    if (hexInputField) hexInputField->onEndEdit.SetListener(this, &UColorPicker::OnHexEndEdit);
}

// --- Colour ---

void UColorPicker::Set(const Hsv& hsv) {
    if (hsv_ == hsv) return;
    hsv_ = hsv;
    UpdateVisuals();
    onValueChanged.Invoke(GetColor());
}

engine::Color UColorPicker::GetColor() const { return Utils::HSVtoRGB(hsv_.hue, hsv_.saturation, hsv_.value); }
void UColorPicker::SetColor(const engine::Color& color) {
    const engine::Color hsv = Utils::RGBtoHSV(color.r, color.g, color.b);
    Set({hsv.r, hsv.g, hsv.b});
}

std::string UColorPicker::ColorCode() const {
    const engine::Color::Bytes bytes = GetColor().ToBytes();
    return fmt::format("#{:02X}{:02X}{:02X}", bytes.r, bytes.g, bytes.b);
}
void UColorPicker::SetColorCode(const std::string& code) {
    engine::Color color;
    if (engine::Color::FromText(code, color)) SetColor(color);
}

void UColorPicker::OnHexEndEdit(const std::string& text, bool) {
    // The code is rounded. An edit that hasn't changed the text must therefore not change the colour.
    if ("#" + text != ColorCode()) SetColorCode("#" + text);
    hexInputField->SetText(ColorCode().substr(1));
}

// --- Looks ---

/// Shows the colour in all parts. Each part raises its event, which calls `Set` again. There it ends, because the colour is already chosen.
void UColorPicker::UpdateVisuals() {
    for (const Ref<UPalette>& palette : {RGBPaletteComp.palette, saturationPaletteComp.palette, valuePaletteComp.palette})
        if (palette) palette->SetHue(hsv_.hue);
    if (saturationPaletteComp.palette) saturationPaletteComp.palette->SetValue(hsv_.value);
    if (valuePaletteComp.palette) valuePaletteComp.palette->SetSaturation(hsv_.saturation);

    if (RGBPaletteComp.twoDSlider) RGBPaletteComp.twoDSlider->Set2dValue(hsv_.saturation, hsv_.value, true);
    auto show = [](const FBasePaletteComp& part, float value) {
        if (part.slider) part.slider->SetValue(value);
    };
    show(huePaletteAComp, hsv_.hue);
    show(huePaletteBComp, hsv_.hue);
    show(saturationPaletteComp, hsv_.saturation);
    show(valuePaletteComp, hsv_.value);

    if (colorImage) colorImage->SetColor(GetColor());
    if (hexInputField) hexInputField->SetText(ColorCode().substr(1));
}

}  // namespace Lumora

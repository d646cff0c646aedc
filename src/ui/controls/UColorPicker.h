// Lets the player choose a colour: with a square for saturation and value, two sliders for the hue, one each for saturation and value, and a text
// field for the colour's code. If one of them changes, all others follow.
#pragma once

#include "ui/controls/UComponent.h"

namespace Lumora {

class U2DSlider;
class UInputField;
class UPalette;
class USlider;

struct FBasePaletteComp {
    Ref<USlider> slider;  ///< the slider's range has to be 0 to 1, without steps
    Ref<UPalette> palette;  ///< the gradient behind the slider
    FIELDS(slider, palette)
};
struct F2DPaletteComp {
    Ref<U2DSlider> twoDSlider;
    Ref<UPalette> palette;
    FIELDS(twoDSlider, palette)
};

class UColorPicker final : public UComponent {
public:
    float Hue() const { return hsv_.hue; }  ///< from 0 to 1
    void SetHue(float hue) { Set({engine::Clamp01(hue), hsv_.saturation, hsv_.value}); }
    float Saturation() const { return hsv_.saturation; }  ///< from 0 to 1
    void SetSaturation(float saturation) { Set({hsv_.hue, engine::Clamp01(saturation), hsv_.value}); }
    float Value() const { return hsv_.value; }  ///< the brightness, from 0 to 1
    void SetValue(float value) { Set({hsv_.hue, hsv_.saturation, engine::Clamp01(value)}); }

    engine::Color GetColor() const;  ///< the chosen colour; always opaque
    void SetColor(const engine::Color& color);
    std::string ColorCode() const;  ///< the chosen colour as "#RRGGBB"
    /// Chooses the colour with this code, such as "#FF8000". No-op if the text is no colour.
    void SetColorCode(const std::string& code);
    FAction<const engine::Color&> onValueChanged;

    F2DPaletteComp RGBPaletteComp;
    FBasePaletteComp huePaletteAComp, huePaletteBComp, saturationPaletteComp, valuePaletteComp;
    Ref<UBaseImage> colorImage;
    Ref<UInputField> hexInputField;
    void ListFields(engine::FieldList& list);

protected:
    void StartInRuntime() override;
    void ClearEvent() override;

private:
    struct Hsv {
        float hue = 1, saturation = 1, value = 1;
        bool operator==(const Hsv&) const = default;
    };
    void Set(const Hsv& hsv);
    void UpdateVisuals();
    void BindParts();
    void OnSquare(float x, float y) { Set({hsv_.hue, x, y}); }
    void OnHexEndEdit(const std::string& text, bool isEnter);

    Hsv hsv_;
};

}  // namespace Lumora

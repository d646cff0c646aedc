// The base class of texts. The words can follow the player's language, and the look can come from a named style.
//
//     text.SetTextId("shop_title");                       // looked up now, and again when the language changes
//     text.SetTextIdWithParams("coins_left", coins);      // the application's look-up inserts the parameters
//     text.SetText("250");                                // not looked up; if there is a text id, a change of the language replaces it
//
// `SetTextId` has no effect if the text already has this id, even if `SetText` has replaced the words since.
#pragma once

#include <any>
#include <functional>
#include <string>

#include "ui/core/ILocalization.h"
#include "ui/drawables/UMaskableGraphic.h"

namespace Lumora {

class UBaseText : public UMaskableGraphic, public ILocalization {
public:
    /// Set by the application. Returns the text for an id in the player's language. `params` is what `SetTextParams` was given.
    static std::function<std::string(const std::string& textId, const std::any& params)> onInitTextById;

    const std::string& TextId() const { return textId_; }
    void SetTextId(const std::string& id);
    const std::any& TextParams() const { return textParams_; }
    void SetTextParams(std::any params);
    void SetTextIdWithParams(const std::string& id, std::any params);

    bool DisabledLocalization() const override { return disabledLocalization_; }
    void SetDisabledLocalization(bool isDisabled) override;
    const std::string& LocalizationId() const override { return textId_; }
    void SetLocalizationId(const std::string& id) override { SetTextId(id); }
    void RefreshLocalization() override;

    const std::string& StyleName() const { return styleName_; }  ///< name of a style in `UIConfig::textStyleList`; "NONE": the text has its own look
    void SetStyleName(const std::string& name);

    virtual const std::string& Text() const = 0;  ///< the text as it was set, in UTF-8 and with its markup
    virtual void SetText(const std::string& text) = 0;
    virtual bool SupportRichText() const = 0;
    virtual void SetSupportRichText(bool isSupported) = 0;
    virtual int FontSize() const = 0;
    virtual void SetFontSize(int size) = 0;
    virtual bool EnabledHyperlink() const = 0;
    virtual void SetEnabledHyperlink(bool isEnabled) = 0;
    virtual void ApplyStyle() = 0;

    FIELDS_AND(UMaskableGraphic, disabledLocalization_, textId_, styleName_)

private:
    bool disabledLocalization_ = false;
    std::string textId_;
    std::any textParams_;
    std::string styleName_ = "NONE";
};

}  // namespace Lumora

// Lets the player choose a key: after a click, the next key or mouse button that goes down is taken. Delete removes the key, Escape leaves it as it
// was.
//
// It shows the key by an icon or a word, as `UIConfig` says. While it waits for a key, its controller "active" is on the page "enabled".
#pragma once

#include "engine/system/Keyboard.h"
#include "ui/framework/controls/UContent.h"

namespace Lumora {

class UImage;

class UKeySetter final : public UContent {
public:
    UBaseText* PlaceHolder() const { return placeHolder_.Get(); }  ///< shows while no key is set
    UBaseText* KeyText() const { return keyText_.Get(); }
    UImage* KeyIcon() const { return keyIcon_.Get(); }

    engine::Key SelectedKey() const { return selectedKey_; }
    void SetSelectedKey(engine::Key key) { Set(key, true); }
    void Set(engine::Key key, bool sendCallback);
    FAction<engine::Key> onValueChanged;
    FAction<engine::Key> onEndEdit;  ///< it has stopped waiting for a key

    void ActivateKeySetter();
    void DeactivateKeySetter();
    bool IsListening() const { return isListening_; }

    FIELDS_AND(UContent, placeHolderPath_, keyTextPath_, keyIconPath_, selectedKey_)

protected:
    void CacheInRuntime() override;
    void OnInit() override;
    void OnEnableInRuntime() override;
    void StartInRuntime() override;
    void OnDisableInRuntime() override;
    void ClearEvent() override;
    void OnPress(FPointerEventData& eventData) override;
    void OnClick(FPointerEventData& eventData) override;
    void OnDeselect(FBaseEventData& eventData) override;
    void OnUpdateSelected(FBaseEventData& eventData) override;

private:
    void OnSubmit(FBaseEventData& eventData);
    void InputLateUpdate();
    void BeginListening();
    /// Sets the key, unless `UIConfig` forbids it. Either way it stops waiting for one.
    void Take(engine::Key key);
    void UpdateLabel();
    void ShowActive(bool isActive, bool isInstant);

    std::string placeHolderPath_ = Defines::NAME_PLACEHOLDER, keyTextPath_ = Defines::NAME_KEYTEXT, keyIconPath_ = Defines::NAME_KEYICON;
    Ref<UBaseText> placeHolder_, keyText_;
    Ref<UImage> keyIcon_;
    engine::Key selectedKey_ = engine::Key::None, originalKey_ = engine::Key::None;
    bool isListening_ = false, wasCanceled_ = false, shouldActivate_ = false;
    int64_t frameOfEnd_ = -1;    ///< the frame in which it last took a key or mouse button
    bool isPressTaken_ = false;  ///< it has taken the mouse button of this press, whose click must not begin the next choice
};

}  // namespace Lumora

// Lets the player choose a key: after a click, the next key or mouse button that goes down is taken. Delete removes the key. Escape leaves the old
// key, and so does a key in `UIConfig::keyBindingBlackList`, except Shift.
//
// It shows the key by an icon or a word, as `UIConfig` says. While it waits for a key, its `FController` "active" is in the state "enabled".
#pragma once

#include "engine/system/Keyboard.h"
#include "ui/controls/UContent.h"

namespace Lumora {

class UImage;

class UKeySetter final : public UContent {
public:
    UBaseText* PlaceHolder() const { return placeHolder_.Get(); }  ///< a text that shows only while no key is set
    UBaseText* KeyText() const { return keyText_.Get(); }
    UImage* KeyIcon() const { return keyIcon_.Get(); }

    engine::Key SelectedKey() const { return selectedKey_; }
    void SetSelectedKey(engine::Key key) { Set(key, true); }
    void Set(engine::Key key, bool sendCallback);
    FAction<engine::Key> onValueChanged;
    FAction<engine::Key> onEndEdit;  ///< raised when the control has stopped waiting for a key, with the key that is now set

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
    /// Sets the key, unless `UIConfig` forbids that key, and stops waiting for one in either case.
    void Take(engine::Key key);
    void UpdateLabel();
    void ShowActive(bool isActive, bool isInstant);

    std::string placeHolderPath_ = Defines::NAME_PLACEHOLDER, keyTextPath_ = Defines::NAME_KEYTEXT, keyIconPath_ = Defines::NAME_KEYICON;
    Ref<UBaseText> placeHolder_, keyText_;
    Ref<UImage> keyIcon_;
    engine::Key selectedKey_ = engine::Key::None, originalKey_ = engine::Key::None;
    bool isListening_ = false, wasCanceled_ = false, shouldActivate_ = false;
    int64_t frameOfEnd_ = -1;  ///< the frame in which the control last took a key or mouse button
    /// True if the mouse button that is down was taken as the new key. The click that follows must then not make the control wait for a key again.
    bool isPressTaken_ = false;
};

}  // namespace Lumora

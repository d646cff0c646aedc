// Lets the player choose a key: after a click the next key or mouse button that goes down is taken. Delete takes the key away, Escape
// leaves it as it was.
//
// It shows the key as the configuration says, by an icon or a word. While it listens its controller "active" stands on "enabled".
#pragma once

#include "engine/system/Keyboard.h"
#include "ui/framework/controls/UContent.h"

namespace Lumora {

class UImage;

class UKeySetter final : public UContent {
public:
    UBaseText* PlaceHolder() const { return placeHolder_.Get(); }  ///< while there is no key
    UBaseText* KeyText() const { return keyText_.Get(); }
    UImage* KeyIcon() const { return keyIcon_.Get(); }

    engine::Key SelectedKey() const { return selectedKey_; }
    void SetSelectedKey(engine::Key key) { Set(key, true); }
    void Set(engine::Key key, bool sendCallback);
    FAction<engine::Key> onValueChanged;
    FAction<engine::Key> onEndEdit;  ///< it listens no more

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
    /// A blocked key ends the listening all the same.
    void Take(engine::Key key);
    void UpdateLabel();
    void ShowActive(bool isActive, bool isInstant);

    std::string placeHolderPath_ = Defines::NAME_PLACEHOLDER, keyTextPath_ = Defines::NAME_KEYTEXT, keyIconPath_ = Defines::NAME_KEYICON;
    Ref<UBaseText> placeHolder_, keyText_;
    Ref<UImage> keyIcon_;
    engine::Key selectedKey_ = engine::Key::None, originalKey_ = engine::Key::None;
    bool isListening_ = false, wasCanceled_ = false, shouldActivate_ = false;
    int64_t frameOfEnd_ = -1;    ///< when it took a key or button
    bool isPressTaken_ = false;  ///< the press was what it took: its click begins nothing
};

}  // namespace Lumora

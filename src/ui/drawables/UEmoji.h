// Shows an emoji or icon of the configuration (`UIConfig`) by its id. An emoji with several frames is animated.
//
// `UText` creates them for the icons in its text. They can also be used on their own in a template: { "UEmoji": { "emojiUrl": "Coin" } }.
#pragma once

#include "ui/core/FEmojiData.h"
#include "ui/drawables/UImage.h"

namespace Lumora {

class UEmoji final : public UImage {
public:
    const std::string& EmojiUrl() const { return emojiUrl_; }
    void SetEmojiUrl(const std::string& id) { SetUrlWithCallback(id, {}); }
    /// Does nothing, because an emoji is chosen by its id and not by the URL of a picture: see `SetEmojiUrl`.
    void SetUrl(const std::string&) override {}
    /// Loads the emoji or icon with this id, shows it and calls back. An unknown id shows nothing, and calls back, too. If another id is set before
    /// the picture has arrived, never calls back.
    void SetUrlWithCallback(const std::string& id, engine::Callback<> callback) override;
    const FEmojiData* EmojiData() const { return hasData_ ? &data_ : nullptr; }  ///< configuration of the emoji that is shown; null: none

    void SetForPreview(const std::string& value, const std::string& data) override;
    void PreviewInRuntime() override;

    FIELDS_AND(UImage, emojiUrl_)

protected:
    void OnInit() override;
    void OnEnableInRuntime() override;
    void OnDisableInRuntime() override;
    void OnWidgetDestroy() override;

private:
    static const FEmojiData* Find(const std::string& id);
    const std::string& EmojiLoadingID();
    void Show(const std::string& id, const FEmojiData* data, engine::Sprite* picture);
    void InitEmoji();
    void SetMoving(bool isMoving);
    static void UpdateEmoji();
    void UpdateRect();

    std::string emojiUrl_;
    FEmojiData data_;
    bool hasData_ = false;
    std::string loadingId_, assetUrl_;
    size_t frame_ = 0;  ///< index of the emoji's frame that is shown next
    float lastTime_ = 0;
};

}  // namespace Lumora

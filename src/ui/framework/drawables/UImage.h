// A picture that fills its rectangle.
#pragma once

#include "engine/render/Sprite.h"
#include "ui/framework/drawables/EDrawType.h"
#include "ui/framework/drawables/UBaseImage.h"

namespace Lumora {

class UImage : public UBaseImage {
public:
    EDrawType DrawType() const { return drawType_; }
    void SetDrawType(EDrawType type);
    float FillAmount() const { return fillAmount_; }  ///< from 0 to 1, of a filled picture
    void SetFillAmount(float amount);

    engine::Sprite* GetSprite() const { return sprite_.Get(); }
    void SetSprite(engine::Sprite* sprite);
    virtual void SetUrl(const std::string& url) {}
    virtual void SetUrlWithCallback(const std::string& url, engine::Callback<> callback) {}
    bool ForceSyncLoad() const { return false; }

    bool Grayed() const { return grayed_; }
    void SetGrayed(bool isGrayed) { grayed_ = isGrayed; }
    bool PreserveAspect() const { return preserveAspect_; }
    void SetPreserveAspect(bool isOn) { preserveAspect_ = isOn; }

    /// Shows one part of the sprite, as shares of it.
    bool EmojiMode() const { return emojiMode_; }
    void SetEmojiMode(bool isOn) { emojiMode_ = isOn; }
    void SetEmojiAspectRatio(float ratio) { emojiAspectRatio_ = ratio; }
    void SetEmojiRect(const engine::Rect& part);

    engine::Texture* MainTexture() const override;

    FIELDS_AND(UBaseImage, drawType_, fillAmount_, sprite_, grayed_, preserveAspect_)

protected:
    void OnPopulateMesh(VertexHelper& mesh) override;

private:
    void AddSlices(VertexHelper& mesh) const;

    EDrawType drawType_ = EDrawType::Simple;
    float fillAmount_ = 1;
    engine::AssetRef<engine::Sprite> sprite_;
    bool grayed_ = false, preserveAspect_ = false, emojiMode_ = false;
    float emojiAspectRatio_ = 1;
    engine::Rect emojiRect_{0, 0, 1, 1};
};

}  // namespace Lumora

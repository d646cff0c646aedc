#include "ui/drawables/UEmoji.h"

#include "engine/base/Text.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Time.h"
#include "ui/core/CanvasUpdateMgr.h"
#include "ui/core/UIConfig.h"
#include "ui/core/ULoader.h"

namespace Lumora {

REGISTER_COMPONENT(UEmoji)

namespace {
/// All enabled emoji with several frames.
std::vector<UEmoji*> movingEmoji;
}  // namespace

const FEmojiData* UEmoji::Find(const std::string& id) {
    if (id.empty()) return nullptr;
    const FEmojiData* emoji = engine::ParseInteger(id) ? UIConfig::Instance().TryGetEmojiData(id) : nullptr;
    return emoji ? emoji : UIConfig::Instance().TryGetIconData(id);
}

const std::string& UEmoji::EmojiLoadingID() {
    if (loadingId_.empty()) loadingId_ = ULoader::GetLoadingID(*this, "Emoji");
    return loadingId_;
}

void UEmoji::SetUrlWithCallback(const std::string& id, engine::Callback<> callback) {
    ULoader& loader = ULoader::Instance();
    loader.CancelLoading(EmojiLoadingID());
    if (id == emojiUrl_) {
        callback();
        return;
    }
    const FEmojiData* data = Find(id);
    if (!data) {
        Show("", nullptr, nullptr);
        callback();
    } else if (ForceSyncLoad()) {
        Show(id, data, loader.LoadAssetSync<engine::Sprite>(EmojiLoadingID(), data->url).Get());
        callback();
    } else {
        loader.LoadAsset<engine::Sprite>(EmojiLoadingID(), data->url,
                                         [self = Ref(this), id, data = *data, callback](bool, engine::AssetRef<engine::Sprite> picture) {
                                             if (!self) return;
                                             self->Show(id, &data, picture.Get());
                                             callback();
                                         });
    }
}

void UEmoji::Show(const std::string& id, const FEmojiData* data, engine::Sprite* picture) {
    std::string old = std::exchange(assetUrl_, data ? data->url : "");
    SetSprite(picture);
    if (!old.empty()) ULoader::Instance().UnloadAsset(EmojiLoadingID(), old);
    emojiUrl_ = id;
    hasData_ = data != nullptr;
    data_ = data ? *data : FEmojiData();
    InitEmoji();
}

// --- Frames --------------------------------------------------------------------------------------------------------

void UEmoji::InitEmoji() {
    frame_ = 0;
    if (hasData_) SetEmojiMode(!data_.uvRectList.empty());
    if (!data_.uvRectList.empty()) {
        SetEmojiAspectRatio(data_.aspectRatio);
        SetEmojiRect(data_.uvRectList[0]);
    }
    SetMoving(data_.uvRectList.size() > 1 && IsActiveAndEnabled());
}

void UEmoji::SetMoving(bool isMoving) {
    static const engine::Callback<> update = &UEmoji::UpdateEmoji;
    bool wasEmpty = movingEmoji.empty();
    if (isMoving) AddSelfToList(movingEmoji);
    else RemoveSelfFromList(movingEmoji);
    if (movingEmoji.empty() == wasEmpty) return;
    auto& afterGraphics = CanvasUpdateMgr::AfterGraphics(CanvasUpdateMgr::Place::MovingPictures);
    if (wasEmpty) afterGraphics.Add(update);
    else afterGraphics.Remove(update);
}

void UEmoji::UpdateEmoji() {
    for (size_t i = movingEmoji.size(); i-- > 0;) movingEmoji[i]->UpdateRect();
}

void UEmoji::UpdateRect() {
    float now = engine::Time::Now();
    if (now - lastTime_ < UIConfig::Instance().emojiInterval) return;
    lastTime_ = now;
    SetEmojiRect(data_.uvRectList[frame_]);
    frame_ = (frame_ + 1) % data_.uvRectList.size();
}

// --- Moments -------------------------------------------------------------------------------------------------------

void UEmoji::OnInit() {
    UImage::OnInit();
    if (std::string written = std::exchange(emojiUrl_, ""); !written.empty()) SetEmojiUrl(written);
}

void UEmoji::OnEnableInRuntime() {
    UImage::OnEnableInRuntime();
    InitEmoji();
}

void UEmoji::OnDisableInRuntime() {
    SetMoving(false);
    UImage::OnDisableInRuntime();
}

void UEmoji::OnWidgetDestroy() {
    SetEmojiUrl("");
    UImage::OnWidgetDestroy();
}

void UEmoji::SetForPreview(const std::string& value, const std::string& data) {
    UImage::SetForPreview(value, data);
    if (data == "PS_ClearImage") SetSprite(nullptr);
}

void UEmoji::PreviewInRuntime() { SetEmojiUrl(previewUrl); }

}  // namespace Lumora

// A rectangle of one colour. It can be used where a `UBaseImage` is expected, but loads nothing: `SetUrl` only stores the URL, and
// `SetUrlWithCallback` does nothing, not even call back.
#pragma once

#include "ui/drawables/UBaseImage.h"

namespace Lumora {

class USimpleRect final : public UBaseImage {
public:
    engine::Texture* MainTexture() const override;
    void SetUrl(const std::string& url) override { url_ = url; }
    void SetUrlWithCallback(const std::string&, engine::Callback<>) override {}
    void RefreshLocalization() override {}

    FIELDS_AND(UBaseImage)
};

}  // namespace Lumora

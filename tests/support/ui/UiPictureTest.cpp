#include "support/ui/UiPictureTest.h"

#include "engine/base/Statics.h"
#include "support/ui/UiStage.h"

namespace test {

UiPictureTest::UiPictureTest(engine::Vector2Int screen, std::initializer_list<const char*> shaders)
    : GraphicsTest(screen, 100), config_(std::make_unique<Lumora::UIConfig>()) {
    config_->standardResolution = {static_cast<float>(screen.x), static_cast<float>(screen.y)};
    config_->orthographic = true;
    for (const char* shader : shaders) config_->defaultShaders.push_back(engine::Shader::Find(shader));
    root_ = &SetUpInterface(config_.get());
}

UiPictureTest::~UiPictureTest() {
    EndEngine();
    engine::ResetStatics();
}

engine::Color::Bytes UiPictureTest::At(int x, int y) {
    engine::Image shot = Shot();
    const uint8_t* pixel = shot.At(shot.width / 2 + x, shot.height / 2 - 1 - y);
    return {pixel[0], pixel[1], pixel[2], pixel[3]};
}

}  // namespace test

#include "support/ui/UiTest.h"

#include "engine/base/Statics.h"
#include "support/ui/UiStage.h"

namespace test {

UiTest::UiTest() : config_(std::make_unique<Lumora::UIConfig>()) {
    config_->standardResolution = {1080, 1920};
    config_->orthographic = true;
    config_->currentLanguage = Lumora::ELanguage::English;
    root_ = &SetUpInterface(config_.get());
}

UiTest::~UiTest() {
    EndEngine();
    engine::ResetStatics();
}

}  // namespace test

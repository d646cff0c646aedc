// The button that skips a tutorial. `GuideManager` opens it when a step takes more than a few seconds.

#include "engine/scene/ClassRegistry.h"
#include "panels/BasePanel.h"
#include "panels/GuideManager.h"
#include "ui/controls/UButton.h"

namespace Vantorel {

class SkipGuidePanel final : public BasePanel {
public:
    void OnCreated() override {
        BasePanel::OnCreated();
        Bind(skipButton, "SkipButton");
    }
    void OnFirstFrame() override { skipButton->onClick.AddListener(this, &SkipGuidePanel::OnSkip); }

    engine::Ref<Lumora::UButton> skipButton;

private:
    void OnSkip(Lumora::UContent*, Lumora::FPointerEventData&) {
        Close();
        GuideManager::Instance()->FinishCurrentGuide();
    }
};
REGISTER_COMPONENT(SkipGuidePanel)

}  // namespace Vantorel

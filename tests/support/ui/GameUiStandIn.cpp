#include "support/ui/GameUiStandIn.h"

namespace test {

void StandInPanel::OnFirstFrame() {
    if (auto* close = root->GetChildWithPath<Lumora::UButton>("Close")) close->onClick.AddListener(this, &BasePanel::OnCloseClick);
}

}  // namespace test

// The home with everything open: other screens are stood in for, and one feature is new.
#include "Sample.h"
#include "archive/ArchiveUtil.h"
#include "archive/EventRecord.h"
#include "archive/GameUtil.h"
#include "archive/PanelInfos.h"
#include "archive/SceneController.h"
#include "archive/UnlockArchive.h"
#include "archive/tables/Tables.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Template.h"
#include "support/ui/GameUiStandIn.h"
#include "ui/framework/drawables/UText.h"
#include "ui/game/RedDotManager.h"
#include "ui/game/UIManager.h"

using namespace Vantorel;

namespace {

/// Says what has opened. The home goes on when it closes.
class Reveal final : public BasePanel {
public:
    void Init(std::shared_ptr<BaseInfo> given) override {
        BasePanel::Init(std::move(given));
        root->Title()->SetText(Info<ChipUnboxInfo>()->unlock->Name);
    }
    void OnFirstFrame() override { root->GetChildWithPath<Lumora::UButton>("Close")->onClick.AddListener(this, &BasePanel::OnCloseClick); }
    void Close() override {
        const UnlockSystemData& opened = *Info<ChipUnboxInfo>()->unlock;
        UIManager::Instance()->SpawnSystem(opened.Icon, {540, 960}, opened.FlyTarget, {160, 160});
        BasePanel::Close();
    }
};

SAMPLE(home_full, 1.5f) {
    GameUtil::SetServerTime(GameUtil::GetUnsafeUtcSecondTimestamp());
    Tb::LoadAll();
    test::OfferPanel<Reveal>(GUIConst::CHIP_UNBOX_PANEL);
    for (const auto& [id, row] : GUIConst::UI_TABLE())
        if (id != GUIConst::PRIVACY_PANEL) test::OfferPanel(id);
    engine::MakeObject("SceneController").Add<SceneController>();
    for (int i = 0; i < 8; ++i) EventRecord::OnLevelVictory(LevelNumber(1, 1, LevelType::MainLine));
    for (const auto* systems : {&UnlockUtil::AllTabs(), &UnlockUtil::AllCharacters(), &UnlockUtil::AllGameMode()})
        for (ExternalSystem system : *systems)
            if (system != ExternalSystem::Shop) ArchiveUtil::UnlockSystemData().Unlock(system);
    for (const UnlockUtil::Activity& activity : UnlockUtil::AllActivitys()) {
        ArchiveUtil::UnlockSystemData().Unlock(activity.system);
        ArchiveUtil::UpdateActivityUnlock(activity.name, ArchiveUtil::NOW);
    }
    engine::Copy(*engine::Load<engine::Template>("core/guides"));
    engine::LoadScene("MenuScene");
}

}  // namespace

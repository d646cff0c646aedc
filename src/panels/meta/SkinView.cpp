#include "panels/meta/SkinView.h"

#include "core/data/DataManager.h"
#include "core/data/ResourceConfig.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"

namespace Vantorel {

REGISTER_COMPONENT(SkinView)

void SkinView::Show(CharacterSkin skin) {
    constexpr float SIZE = 350;         // canvas units for one world unit of the battle
    constexpr int ABOVE_THE_PANEL = 7;  // panels that show the character have the order 5, popups above them 100 and more
    Clear();
    const SkinConfig* config = DataManager::resource().skinInfo.Find(skin);
    if (!config || !config->prefab) return;
    engine::Object& body = engine::Copy(*config->prefab, &GetObject());
    body.GetTransform().SetLocalPosition({});
    body.GetTransform().SetLocalScale({SIZE, SIZE, SIZE});
    figure_ = body.Get<CharacterBaseSkin>();
    if (!figure_) return;
    figure_->ChangeLayerRecursively(engine::Layer::UI);
    figure_->ChangeSoringLayer(engine::SortingLayer::FrontUI, ABOVE_THE_PANEL);
}

void SkinView::Clear() {
    show_.Stop();
    ring->Show(ElementType::None);
    if (figure_) engine::Destroy(&figure_->GetObject());
    figure_ = nullptr;
}

void SkinView::ShowSkill(CharacterSkill skill) {
    if (skill == CharacterSkill::None) return;
    show_.Stop();
    if (figure_) figure_->ReleaseSkillEnd();
    SetElement(ElementType::None);
    show_ = Start(CharacterAction(static_cast<ElementType>(skill)));  // skills and elements have the same numbers
}

engine::Routine SkinView::CharacterAction(ElementType element) {
    co_await engine::Seconds(1);
    if (figure_) figure_->PrepareReleaseSkill();
    co_await engine::Seconds(1.6f);
    if (figure_) figure_->ReleaseSkillStart();
    SetElement(element);
    co_await engine::Seconds(1.2f);
    if (figure_) figure_->ReleaseSkillEnd();
    co_await engine::Seconds(4);
    SetElement(ElementType::None);
}

void SkinView::SetElement(ElementType element) {
    if (!figure_) return;
    figure_->SetElement(element);
    ring->Show(element);
}

}  // namespace Vantorel

#include "engine/scene/Object.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/scene/RoutineRunner.h"
#include "engine/scene/SceneWorld.h"
#include "engine/scene/Tween.h"

namespace engine {

Object::Object(Scene& scene, std::string name) : name_(std::move(name)), scene_(&scene) { SetTransform(std::make_unique<Transform>()); }

Object::~Object() {
    for (Component* component : components_) delete component;
    for (Object* child : children_) delete child;
}

std::string Object::Path() const { return parent_ ? parent_->Path() + '/' + name_ : name_; }

void Object::SetLayer(int layer) {
    if (layer_ == layer) return;
    layer_ = layer;
    auto told = components_;
    for (Component* component : told)
        if (component->created_) Guarded(component, "OnLayerChanged", [&] { component->OnLayerChanged(); });
}

void Object::SetTransform(std::unique_ptr<Transform> transform) {
    transform_ = std::move(transform);
    transform_->object_ = this;
    transform_->Touch();
    if (wasActivated_) transform_->OnFirstActivated();
}

// --- Active --------------------------------------------------------------------------------------------------------

void Object::SetActive(bool active) {
    if (activeSelf_ == active || dying_) return;
    activeSelf_ = active;
    UpdateActivity();
}

void Object::UpdateActivity(const std::vector<Object*>& roots) {
    std::vector<Object*> changed;  // an object before its children
    for (Object* root : roots) root->UpdateFlags(changed);
    for (Object* object : changed) object->RunActivityMoments();
}

void Object::UpdateFlags(std::vector<Object*>& changed) {
    bool active = activeSelf_ && !dying_ && (parent_ ? parent_->activeInHierarchy_ : scene_->isAlive_);
    if (active == activeInHierarchy_) return;
    activeInHierarchy_ = active;
    changed.push_back(this);
    for (Object* child : children_) child->UpdateFlags(changed);
}

void Object::RunActivityMoments() {
    // Each callback may activate, deactivate, move or destroy any object, also this one. So the flag is read again before each component. `WakeUp`
    // and `CallDisabled` do nothing if their callback was called already. Destroyed components stay in memory until the frame ends.
    auto components = components_;
    for (Component* component : components) {
        if (!activeInHierarchy_) component->CallDisabled();
        else if (!component->dying_) SceneWorld::Get().WakeUp(*component);
    }
    if (!activeInHierarchy_) {
        for (Component* component : components)
            if (component->routines_ > 0) RoutineRunner::Get().StopAll(*component);
        Tweens::FinishDisabled(*this);
    } else if (!wasActivated_) {
        wasActivated_ = true;
        transform_->OnFirstActivated();
    }
}

// --- Tree ----------------------------------------------------------------------------------------------------------

std::vector<Object*>& Object::SiblingList() const { return parent_ ? parent_->children_ : scene_->roots_; }

bool Object::IsChildOf(const Object& ancestor) const {
    for (const Object* object = this; object; object = object->parent_)
        if (object == &ancestor) return true;
    return false;
}

bool Object::IsDying() const {
    for (const Object* object = this; object; object = object->parent_)
        if (object->dying_) return true;
    return false;
}

void Object::NotifyTree(void (Component::*notice)()) {
    auto told = components_;
    for (Component* component : told)
        if (!component->dying_) Guarded(component, "a notice", [&] { (component->*notice)(); });
    auto children = children_;
    for (Object* child : children) child->NotifyTree(notice);
}

void Object::SetParent(Object* parent, Place place) {
    if (parent == parent_ || dying_) return;
    if (parent && parent->IsChildOf(*this)) return LogErrorAt(this, "cannot become a child of its own child {}", parent->Path());
    if (parent && parent->IsDying()) return LogErrorAt(this, "cannot become a child of the destroyed {}", parent->Path());

    NotifyTree(&Component::OnBeforeParentChange);
    if (dying_ || (parent && (parent->IsDying() || parent->IsChildOf(*this)))) return;  // a notice has destroyed or moved one of the two
    Vector3 position = transform_->Position(), scale = transform_->Scale();
    Quaternion rotation = transform_->Rotation();

    std::erase(SiblingList(), this);
    parent_ = parent;
    SiblingList().push_back(this);
    SceneWorld::Get().MarkTreeChanged();
    transform_->Touch();
    bool isNewScene = parent && parent->scene_ != scene_;
    if (isNewScene) EnterScene(*parent->scene_);
    if (place == Place::KeepWorld) {
        Vector3 above = parent ? parent->transform_->Scale() : Vector3(1, 1, 1);
        auto share = [](float whole, float part) { return part != 0 ? whole / part : 0; };
        transform_->SetLocalScale({share(scale.x, above.x), share(scale.y, above.y), share(scale.z, above.z)});
        transform_->SetRotation(rotation);
        transform_->SetPosition(position);
    }
    if (isNewScene) TellSceneChanged();
    UpdateActivity();
    transform_->OnParentChanged();
    NotifyTree(&Component::OnParentChanged);
}

void Object::EnterScene(Scene& scene) {
    scene_ = &scene;
    for (Object* child : children_) child->EnterScene(scene);
}

void Object::TellSceneChanged() {
    auto told = components_;
    for (Component* component : told)
        if (component->created_ && !component->dying_) Guarded(component, "OnSceneChanged", [&] { component->OnSceneChanged(); });
    auto children = children_;
    for (Object* child : children) child->TellSceneChanged();
}

int Object::SiblingIndex() const {
    const auto& siblings = SiblingList();
    return static_cast<int>(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void Object::SetSiblingIndex(int index) {
    auto& siblings = SiblingList();
    index = Clamp(index, 0, static_cast<int>(siblings.size()) - 1);
    if (dying_ || index == SiblingIndex()) return;
    std::erase(siblings, this);
    siblings.insert(siblings.begin() + index, this);
    SceneWorld::Get().MarkTreeChanged();
    transform_->OnParentChanged();  // drawing order follows the order of siblings
}

void Object::MoveToLast() { SetSiblingIndex(static_cast<int>(SiblingList().size()) - 1); }
bool Object::IsLastSibling() const { return !SiblingList().empty() && SiblingList().back() == this; }

Object* Object::FindChild(std::string_view path) const {
    size_t end = std::min(path.find('/'), path.size());
    for (Object* child : children_) {
        if (child->name_ != path.substr(0, end)) continue;
        if (end == path.size()) return child;
        if (Object* found = child->FindChild(path.substr(end + 1))) return found;
    }
    return nullptr;
}

void Object::KeepThroughSceneChanges() {
    Object* root = this;
    while (root->parent_) root = root->parent_;
    SceneWorld::Get().Keep(*root);
}

// --- Components ----------------------------------------------------------------------------------------------------

Component& Object::AddComponent(const ComponentClass& kind) {
    auto component = kind.create();
    component->object_ = this;
    component->class_ = &kind;
    Component& added = *component;
    components_.push_back(component.release());
    if (activeInHierarchy_) SceneWorld::Get().WakeUp(added);
    return added;
}

}  // namespace engine

#include "engine/scene/SceneWorld.h"

#include <algorithm>
#include <cassert>
#include <map>

#include "engine/base/Log.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/RoutineRunner.h"
#include "engine/scene/SceneFile.h"

namespace engine {

namespace {
SceneWorld* world = nullptr;
}

struct SceneWorld::PendingScene {
    std::shared_ptr<SceneLoad> load;
    std::unique_ptr<SceneFile> file;
};

// --- Scenes --------------------------------------------------------------------------------------------------------

Scene::Scene(std::string name) : name_(std::move(name)) {}
Scene::~Scene() {
    for (Object* root : roots_) delete root;
}

PhysicsWorld& Scene::Physics() {
    auto& physics = physicsOwner_->physics_;
    if (!physics) physics = std::make_unique<PhysicsWorld>();
    return *physics;
}

SceneWorld::SceneWorld() {
    assert(!world && "one scene world at a time");
    world = this;
    kept_ = &MakeScene("Kept");
    MakeCurrent("Empty");
    inactiveScene_.reset(new Scene("Templates"));
    inactiveScene_->isAlive_ = false;
}

SceneWorld::~SceneWorld() {
    End();
    inactiveScene_.reset();
    world = nullptr;
}

void SceneWorld::End() {
    pending_.reset();
    while (!scenes_.empty()) Unload(*scenes_.back());
    FreeTheDead();
}

SceneWorld& SceneWorld::Get() { return *world; }

Scene& SceneWorld::MakeScene(std::string name) {
    scenes_.emplace_back(new Scene(std::move(name)));
    return *scenes_.back();
}

void SceneWorld::MakeCurrent(std::string name) {
    current_ = &MakeScene(std::move(name));
    current_->physicsOwner_ = kept_;
}

void SceneWorld::Unload(Scene& scene) {
    scene.isAlive_ = false;  // objects that are added from here on never become active
    auto nextRoot = [&scene]() -> Object* {
        auto found = std::ranges::find_if(scene.roots_, [](const Object* root) { return !root->dying_; });
        return found == scene.roots_.end() ? nullptr : *found;
    };
    // Looks for the next root each time: an object may leave its parent in `OnDisabled`, and become a root.
    while (Object* root = nextRoot()) Destroy(*root);
    auto held = std::find_if(scenes_.begin(), scenes_.end(), [&](const auto& candidate) { return candidate.get() == &scene; });
    if (held == scenes_.end()) return;  // an `OnDisabled` has already unloaded the scene
    scene.SetReadable(false);
    deadScenes_.push_back(std::move(*held));
    scenes_.erase(held);
}

void SceneWorld::MoveAndActivate(const std::vector<Object*>& roots, Scene& scene) {
    for (Object* root : roots) {
        std::erase(root->SiblingList(), root);
        root->EnterScene(scene);
        scene.roots_.push_back(root);
    }
    MarkTreeChanged();
    Object::UpdateActivity(roots);
}

std::shared_ptr<SceneLoad> SceneWorld::Load(std::string name, Activation activation) {
    auto load = std::make_shared<SceneLoad>();
    load->allowed_ = activation == Activation::WhenReady;
    try {
        auto file = std::make_unique<SceneFile>(name);
        if (pending_) pending_->load->failed_ = pending_->load->done_ = true;  // ends the wait of routines for the replaced load
        pending_ = std::make_unique<PendingScene>(load, std::move(file));
        load->ready_ = true;
    } catch (const std::exception& problem) {
        LogError("scene \"{}\" cannot be loaded: {}", name, problem.what());
        load->failed_ = load->done_ = true;
    }
    return load;
}

void SceneWorld::ActivateReadyScene() {
    if (!pending_ || !pending_->load->allowed_) return;

    // The old scene is destroyed first. Otherwise a manager of the new scene would find the old scene's one, and remove itself as a duplicate.
    auto pending = std::move(pending_);
    Scene* old = current_;
    MakeCurrent(pending->file->Name());
    Unload(*old);
    FreeTheDead();
    MoveAndActivate(pending->file->TakeRoots(), *current_);
    pending->load->done_ = true;
}

// --- Moments -------------------------------------------------------------------------------------------------------

void SceneWorld::WakeUp(Component& component) {
    if (!component.created_) {
        component.created_ = true;
        const ComponentClass& kind = component.Class();
        if (kind.moments) awaitingFirstFrame_.push_back(&component);
        else component.started_ = true;
        for (Moment moment : {Moment::Step, Moment::Frame, Moment::LateFrame})
            if (kind.moments & 1u << static_cast<int>(moment)) lists_[static_cast<int>(moment)].push_back(&component);
        component.isBeingCreated_ = true;  // `OnEnabled` waits until `OnCreated` has returned, even if that enables the component
        Guarded(&component, "OnCreated", [&] { component.OnCreated(); });
        component.isBeingCreated_ = false;
    }
    component.CallEnabled();
}

void SceneWorld::RunFirstFrames() {
    while (true) {
        std::map<int, std::vector<Component*>> due;  // by `firstFrameOrder`, then in order of creation
        for (Component* component : awaitingFirstFrame_)
            if (component->IsActiveAndEnabled()) due[component->Class().firstFrameOrder].push_back(component);
        if (due.empty()) return;
        for (const auto& [order, components] : due)
            for (Component* component : components) {
                if (!component->IsActiveAndEnabled()) continue;  // disabled by another `OnFirstFrame`: its own waits until it is enabled
                component->started_ = true;
                Guarded(component, "OnFirstFrame", [&] { component->OnFirstFrame(); });
            }
        std::erase_if(awaitingFirstFrame_, [](const Component* component) { return component->started_ || component->dying_; });
    }
}

void SceneWorld::Run(Moment moment, const char* name, void (Component::*call)()) {
    auto& list = lists_[static_cast<int>(moment)];
    size_t count = list.size();  // components that are created in this loop are called in the next step or frame
    for (size_t i = 0; i < count; ++i) {
        Component* component = list[i];
        if (component->started_ && component->IsActiveAndEnabled()) Guarded(component, name, [&] { (component->*call)(); });
    }
}

template <class F>
void SceneWorld::Tell(F&& notice) {
    std::vector<Component*> told;
    auto collect = [&](auto& self, const Object& object) -> void {
        if (!object.IsActive()) return;
        told.insert(told.end(), object.components_.begin(), object.components_.end());
        for (Object* child : object.children_) self(self, *child);
    };
    for (const auto& scene : scenes_)
        for (Object* root : scene->roots_) collect(collect, *root);
    for (Component* component : told)
        if (component->IsActiveAndEnabled()) Guarded(component, "a notice", [&] { notice(*component); });
}

void SceneWorld::SendPaused(bool paused) {
    Tell([paused](Component& component) { component.OnAppPaused(paused); });
}
void SceneWorld::SendFocus(bool focus) {
    Tell([focus](Component& component) { component.OnAppFocus(focus); });
}
void SceneWorld::SendQuit() {
    Tell([](Component& component) { component.OnAppQuits(); });
}

void SceneWorld::UpdateTreeOrder() {
    if (!isTreeOrderStale_) return;
    isTreeOrderStale_ = false;
    int order = 0;
    auto count = [&order](auto& self, Object& object) -> void {
        object.treeOrder_ = order++;
        for (Object* child : object.children_) self(self, *child);
    };
    for (const auto& scene : scenes_)
        for (Object* root : scene->roots_) count(count, *root);
}

void SceneWorld::StepPhysics() {
    if (kept_->physics_) kept_->physics_->Step();  // the current scene shares this physics world
}

void SceneWorld::ShowBetweenSteps(float share) {
    for (const auto& scene : scenes_)
        if (scene->physics_) scene->physics_->ShowBetweenSteps(share);
}

void SceneWorld::ShowTruePlaces() {
    for (const auto& scene : scenes_)
        if (scene->physics_) scene->physics_->ShowTruePlaces();
}

// --- Making and destroying -----------------------------------------------------------------------------------------

Object& SceneWorld::Make(Scene& scene, std::string name, Object* parent) {
    auto* object = new Object(parent ? *parent->scene_ : scene, std::move(name));
    object->parent_ = parent;
    object->SiblingList().push_back(object);
    MarkTreeChanged();
    object->UpdateActivity();
    return *object;
}

void SceneWorld::Move(Object& root, Scene& scene) {
    if (root.parent_) return LogErrorAt(&root, "only a root can move to another scene");
    if (root.scene_ == &scene || root.dying_) return;
    std::erase(root.SiblingList(), &root);
    root.EnterScene(scene);
    scene.roots_.push_back(&root);
    MarkTreeChanged();
    root.TellSceneChanged();
    root.UpdateActivity();
}

void SceneWorld::SetTreeReadable(Object& object, bool readable) {
    object.SetReadable(readable);
    object.transform_->SetReadable(readable);
    for (Component* component : object.components_) component->SetReadable(readable);
    for (Object* child : object.children_) SetTreeReadable(*child, readable);
}

void SceneWorld::Destroy(Object& object) {
    if (object.dying_) return;
    object.dying_ = true;  // from here on nothing can move or activate the object, not even its own `OnDisabled`
    object.UpdateActivity();
    auto mark = [](auto& self, Object& marked) -> void {
        marked.dying_ = true;
        for (Component* component : marked.components_) component->dying_ = true;
        for (Object* child : marked.children_) self(self, *child);
    };
    mark(mark, object);
    std::erase(object.SiblingList(), &object);
    SetTreeReadable(object, false);
    deadObjects_.push_back(&object);
}

void SceneWorld::Destroy(Component& component) {
    if (component.dying_) return;
    component.dying_ = true;
    component.CallDisabled();
    if (component.routines_ > 0) RoutineRunner::Get().StopAll(component);
    std::erase(component.object_->components_, &component);
    component.SetReadable(false);
    deadComponents_.push_back(&component);
}

void SceneWorld::RunDestroyed(Component& component) {
    if (!component.created_ || component.destroyedCalled_) return;
    component.destroyedCalled_ = true;
    Guarded(&component, "OnDestroyed", [&] { component.OnDestroyed(); });
}

void SceneWorld::RunDestroyed(Object& object) {
    for (size_t i = 0; i < object.components_.size(); ++i) RunDestroyed(*object.components_[i]);
    for (size_t i = 0; i < object.children_.size(); ++i) RunDestroyed(*object.children_[i]);
}

void SceneWorld::DestroyNow(Object& object) {
    if (object.dying_) return;
    Destroy(object);
    SetTreeReadable(object, true);
    RunDestroyed(object);
    SetTreeReadable(object, false);
}

void SceneWorld::FreeTheDead() {
    if (deadObjects_.empty() && deadComponents_.empty() && deadScenes_.empty()) return;

    // Both lists may grow in this loop: what an `OnDestroyed` destroys is handled here, too.
    size_t object = 0, component = 0;
    while (object < deadObjects_.size() || component < deadComponents_.size()) {
        if (component < deadComponents_.size()) {
            Component& dead = *deadComponents_[component++];
            dead.SetReadable(true);
            RunDestroyed(dead);
            dead.SetReadable(false);
        } else {
            Object& dead = *deadObjects_[object++];
            SetTreeReadable(dead, true);
            RunDestroyed(dead);
            SetTreeReadable(dead, false);
        }
    }

    auto isDead = [](const Component* candidate) { return candidate->dying_; };
    std::erase_if(awaitingFirstFrame_, isDead);
    for (auto& list : lists_) std::erase_if(list, isDead);
    auto objects = std::move(deadObjects_);
    auto components = std::move(deadComponents_);
    deadObjects_.clear();
    deadComponents_.clear();
    for (Component* dead : components) delete dead;
    for (Object* dead : objects) delete dead;
    deadScenes_.clear();
}

// --- Free functions ------------------------------------------------------------------------------------------------

std::shared_ptr<SceneLoad> LoadScene(std::string_view name, Activation activation) { return SceneWorld::Get().Load(std::string(name), activation); }
std::shared_ptr<SceneLoad> LoadScene(int buildIndex, Activation activation) { return SceneWorld::Get().Load(SceneNameOf(buildIndex), activation); }
Scene& CurrentScene() { return SceneWorld::Get().Current(); }
Scene& MakeScene(std::string name) { return SceneWorld::Get().MakeScene(std::move(name)); }
void UnloadScene(Scene& scene) {
    assert(&scene != &CurrentScene() && "the current scene is replaced by loading another one");
    SceneWorld::Get().Unload(scene);
}

Object& MakeObject(std::string name, Object* parent) { return SceneWorld::Get().Make(SceneWorld::Get().Current(), std::move(name), parent); }
void Destroy(Object* object) {
    if (object) SceneWorld::Get().Destroy(*object);
}
void Destroy(Component* component) {
    if (component) SceneWorld::Get().Destroy(*component);
}
void DestroyNow(Object* object) {
    if (object) SceneWorld::Get().DestroyNow(*object);
}

std::vector<Object*> AllRoots() {
    std::vector<Object*> roots;
    for (const auto& scene : SceneWorld::Get().Scenes()) roots.insert(roots.end(), scene->Roots().begin(), scene->Roots().end());
    return roots;
}

namespace {

/// Calls `visit` for every active object in tree order, until `visit` returns true.
template <class F>
bool VisitActive(const std::vector<Object*>& objects, F& visit) {
    for (Object* object : objects)
        if (object->IsActive() && (visit(*object) || VisitActive(object->Children(), visit))) return true;
    return false;
}

}  // namespace

Object* FindObject(std::string_view nameOrChain) {
    Object* found = nullptr;
    auto visit = [&](Object& object) {
        // Compares the chain with the end of the object's path, beginning with the last name.
        std::string_view chain = nameOrChain;
        for (const Object* named = &object; named; named = named->Parent()) {
            size_t slash = chain.rfind('/');
            if (named->Name() != chain.substr(slash + 1)) return false;  // without a slash, npos + 1 is 0: the whole chain
            if (slash == std::string_view::npos) {
                found = &object;
                return true;
            }
            chain = chain.substr(0, slash);
        }
        return false;
    };
    VisitActive(AllRoots(), visit);
    return found;
}

std::vector<Object*> FindObjectsWithTag(std::string_view tag) {
    std::vector<Object*> found;
    auto visit = [&](Object& object) {
        if (object.Tag() == tag) found.push_back(&object);
        return false;
    };
    VisitActive(AllRoots(), visit);
    return found;
}

void MoveToScene(Object& root, Scene& scene) { SceneWorld::Get().Move(root, scene); }

}  // namespace engine

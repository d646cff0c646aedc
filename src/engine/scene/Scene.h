// Scenes, and the free functions that load them and that create, find and destroy objects. Copies of templates: Template.h.
//
// `Destroy` works in two steps. Immediately, the object and its descendants are disabled, their routines stop, every `Ref` to them reads null, and
// searches, layout, physics and hit tests skip them. At the end of the frame, `OnDestroyed` is called and the memory is freed.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/scene/Object.h"

namespace engine {

class PhysicsWorld;

/// A set of object trees, which the scene owns. The current scene and the objects that survive scene changes share one physics world, so that they
/// can collide. A scene from `MakeScene` has a physics world of its own.
class Scene final : public Handled {
public:
    ~Scene() override;
    const std::string& Name() const { return name_; }
    const std::vector<Object*>& Roots() const { return roots_; }
    /// Returns the physics world in which the scene's objects collide. The current scene shares it with the objects that survive scene changes. A
    /// scene from `MakeScene` has its own.
    PhysicsWorld& Physics();
    std::string LogName() const override { return name_; }

private:
    friend class SceneWorld;
    friend class Object;
    friend class TreeBuilder;
    explicit Scene(std::string name);

    std::string name_;
    /// False if no object of the scene may be active: in `SceneWorld::InactiveScene`, and in a scene that is being unloaded.
    bool isAlive_ = true;
    std::vector<Object*> roots_;
    std::unique_ptr<PhysicsWorld> physics_;
    Scene* physicsOwner_ = this;  ///< the scene whose `physics_` this one uses
};

/// A scene load that `LoadScene` has begun. Poll it, or wait for it in a routine: `co_await load`.
class SceneLoad {
public:
    /// True once the scene's file has been read, even if the scene isn't the current one yet.
    bool IsReady() const { return ready_; }
    bool IsDone() const { return done_; }  ///< true once the scene is the current one, or the load has failed
    /// True if the load ended without effect, because its content is missing or broken, or a later `LoadScene` has replaced it.
    bool HasFailed() const { return failed_; }
    float Progress() const { return done_ ? 1.0f : ready_ ? 0.9f : 0.0f; }
    /// Lets a scene that was loaded with `Activation::HeldBack` become the current one, at the start of the next frame.
    void AllowActivation() { allowed_ = true; }

private:
    friend class SceneWorld;
    bool ready_ = false, done_ = false, failed_ = false, allowed_ = true;
};

/// When a loaded scene becomes the current one: automatically, or only after `SceneLoad::AllowActivation`.
enum class Activation { WhenReady, HeldBack };

/// Loads a scene, which replaces the current one at the start of a later frame. The file is read before this call returns, so `HasFailed` tells
/// immediately whether it is broken. If it isn't broken, an earlier load whose scene isn't the current one yet is given up.
std::shared_ptr<SceneLoad> LoadScene(std::string_view name, Activation activation = Activation::WhenReady);
/// Loads the scene at this index of content/scenes/order.json. It replaces the current one at the start of a later frame.
std::shared_ptr<SceneLoad> LoadScene(int buildIndex, Activation activation = Activation::WhenReady);
Scene& CurrentScene();
/// Creates an empty scene that exists beside the current one. It has its own physics world, which the caller must step (`PhysicsWorld::Step`).
Scene& MakeScene(std::string name);
/// Destroys the scene with its objects. Not allowed for the current scene, which ends when `LoadScene` replaces it.
void UnloadScene(Scene& scene);
void MoveToScene(Object& root, Scene& scene);

/// Creates an active object without components: the last child of `parent`, or a root of the current scene if `parent` is null.
Object& MakeObject(std::string name, Object* parent = nullptr);

/// Destroys an object with all its descendants. Every `Ref` to them reads null immediately. At the end of the frame, `OnDestroyed` is called and the
/// memory freed. Does nothing if `object` is null.
void Destroy(Object* object);
void Destroy(Component* component);
/// Like `Destroy`, but calls `OnDestroyed` before it returns, not at the end of the frame.
void DestroyNow(Object* object);

/// Finds an active object by its name, or by the last names of its path, such as "SkipButton/Text". Returns the first one in tree order; null if
/// there is none.
Object* FindObject(std::string_view nameOrChain);
/// Returns the active objects with this tag, in tree order.
std::vector<Object*> FindObjectsWithTag(std::string_view tag);
/// Returns the root objects of all scenes, beginning with those that survive scene changes.
std::vector<Object*> AllRoots();

/// Returns the first component of class `T` in all scenes; null if there is none. Only searches active objects, unless `inactive` is `Included`.
template <class T>
T* FindComponent(Inactive inactive = Inactive::Excluded) {
    for (Object* root : AllRoots())
        if (T* found = root->GetInChildren<T>(inactive)) return found;
    return nullptr;
}

}  // namespace engine

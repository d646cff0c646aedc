// Scenes, and the free functions that load them and that create, find and destroy objects. Copies of templates: Template.h.
//
// `Destroy` works in two steps. At once, the object and all below it are disabled, their routines stop, every `Ref` to them reads null,
// and searches, layout, physics and hit tests skip them. At the end of the frame `OnDestroyed` is called and the memory is freed.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/scene/Object.h"

namespace engine {

class PhysicsWorld;

/// A set of object trees, whose roots the scene owns. The current scene shares its physics world with the objects that survive scene
/// changes, because pooled objects are among these and must collide with those of the scene. A scene from `MakeScene` has its own world.
class Scene final : public Handled {
public:
    ~Scene() override;
    const std::string& Name() const { return name_; }
    const std::vector<Object*>& Roots() const { return roots_; }
    /// Created lazily.
    PhysicsWorld& Physics();
    std::string LogName() const override { return name_; }

private:
    friend class SceneWorld;
    friend class Object;
    friend class TreeBuilder;
    explicit Scene(std::string name);

    std::string name_;
    bool isAlive_ = true;  ///< false: its objects are never active, as in `SceneWorld::InactiveScene` and in a scene that is being unloaded
    bool isSteppedByHand_ = false;  ///< whoever made the scene steps its physics world, not the engine
    std::vector<Object*> roots_;
    std::unique_ptr<PhysicsWorld> physics_;
    Scene* physicsOwner_ = this;  ///< the scene whose `physics_` this one uses
};

/// The state of a `LoadScene`. Poll it, or wait for it in a routine: `co_await load`.
class SceneLoad {
public:
    /// True once the file is read, even if the scene isn't the current one yet.
    bool IsReady() const { return ready_; }
    bool IsDone() const { return done_; }  ///< the scene is the current one, or the load has failed
    /// True if the load ended without effect: its content is missing or broken, or a later `LoadScene` has replaced it.
    bool HasFailed() const { return failed_; }
    float Progress() const { return done_ ? 1.0f : ready_ ? 0.9f : 0.0f; }
    /// Lets a scene that was loaded with `Activation::HeldBack` become the current one, at the start of the next frame.
    void AllowActivation() { allowed_ = true; }

private:
    friend class SceneWorld;
    bool ready_ = false, done_ = false, failed_ = false, allowed_ = true;
};

/// When a loaded scene becomes the current one: by itself, or only after `SceneLoad::AllowActivation`.
enum class Activation { WhenReady, HeldBack };

/// Loads a scene, which replaces the current one at the start of a later frame. The file is read inside the call, so `HasFailed` is right
/// as soon as it returns. Replaces an earlier load whose scene isn't the current one yet.
std::shared_ptr<SceneLoad> LoadScene(std::string_view name, Activation activation = Activation::WhenReady);
/// The same for the scene at this place of content/scenes/order.json.
std::shared_ptr<SceneLoad> LoadScene(int buildIndex, Activation activation = Activation::WhenReady);
Scene& CurrentScene();
/// Creates an empty scene beside the current one. It has its own physics world, which the caller must step (`PhysicsWorld::Step`).
Scene& MakeScene(std::string name);
/// Destroys the scene with its objects. Not allowed for the current scene, which ends when `LoadScene` replaces it.
void UnloadScene(Scene& scene);
void MoveToScene(Object& root, Scene& scene);

/// Creates an active object without components: the last child of `parent`, or a root of the current scene if `parent` is null.
Object& MakeObject(std::string name, Object* parent = nullptr);

/// Destroys an object with all below it, or one component, as described at the top of this file. Null does nothing.
void Destroy(Object* object);
void Destroy(Component* component);
/// Like `Destroy`, but calls `OnDestroyed` before it returns instead of at the end of the frame.
void DestroyNow(Object* object);

/// Finds an active object by its name, or by the last names of its path: "SkipButton/Text". Returns the first one in tree order, null if
/// there is none.
Object* FindObject(std::string_view nameOrChain);
/// Returns the active objects with this tag, in tree order.
std::vector<Object*> FindObjectsWithTag(std::string_view tag);
/// Returns the roots of all scenes, beginning with the objects that survive scene changes.
std::vector<Object*> AllRoots();

/// Returns the first component of class `T` in all scenes; null if there is none.
template <class T>
T* FindComponent(Inactive inactive = Inactive::Excluded) {
    for (Object* root : AllRoots())
        if (T* found = root->GetInChildren<T>(inactive)) return found;
    return nullptr;
}

}  // namespace engine

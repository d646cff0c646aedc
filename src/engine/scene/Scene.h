// Scenes, and the free functions by which code makes, finds and destroys objects.
//
// Destroying marks at once: moments and routines end, every `Ref` reads null, look-ups, layout, physics and hit tests
// pass the tree by. The destroyed moments run and the memory goes at the end of the frame.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/scene/Object.h"

namespace engine {

class PhysicsWorld;

/// Owns its root objects. The current scene shares one physics world with the objects that outlive scene changes, since what is
/// pooled there must meet what stands here; a further scene has its own.
class Scene final : public Handled {
public:
    ~Scene() override;
    const std::string& Name() const { return name_; }
    const std::vector<Object*>& Roots() const { return roots_; }
    /// Made when first asked for.
    PhysicsWorld& Physics();
    std::string LogName() const override { return name_; }

private:
    friend class SceneWorld;
    friend class Object;
    friend class TreeBuilder;
    explicit Scene(std::string name);

    std::string name_;
    bool isAlive_ = true;  ///< off for the shelf of prototypes, whose objects are never active
    bool isSteppedByHand_ = false;
    std::vector<Object*> roots_;
    std::unique_ptr<PhysicsWorld> physics_;
    Scene* physicsOwner_ = this;
};

/// A scene being loaded; poll it or wait for it in a routine.
class SceneLoad {
public:
    /// Everything is read; activation may still be held back.
    bool IsReady() const { return ready_; }
    bool IsDone() const { return done_; }
    /// Nothing came of it and the old scene stays as it is: something is missing or broken, or a later load took its place.
    bool HasFailed() const { return failed_; }
    float Progress() const { return done_ ? 1.0f : ready_ ? 0.9f : 0.0f; }
    /// Off: everything is read, nothing is created. Releasing twice does nothing.
    void AllowActivation() { allowed_ = true; }

private:
    friend class SceneWorld;
    bool ready_ = false, done_ = false, failed_ = false, allowed_ = true;
};

enum class Activation { WhenReady, HeldBack };

/// Reads everything at once, so that a failure is known on return, and replaces the current scene at the start of a later
/// frame. A second load replaces one that still waits.
std::shared_ptr<SceneLoad> LoadScene(std::string_view name, Activation activation = Activation::WhenReady);
std::shared_ptr<SceneLoad> LoadScene(int buildIndex, Activation activation = Activation::WhenReady);
Scene& CurrentScene();
/// A further empty scene with a physics world of its own, stepped by hand.
Scene& MakeScene(std::string name);
/// Destroys its objects. Not for the current scene, which only another one can replace.
void UnloadScene(Scene& scene);
void MoveToScene(Object& root, Scene& scene);

/// An empty object; active, below `parent` or a root of the current scene.
Object& MakeObject(std::string name, Object* parent = nullptr);

void Destroy(Object* object);
void Destroy(Component* component);
/// Runs the destroyed moments inside the call; for the few callers that need it.
void DestroyNow(Object* object);

/// Among active objects, first in tree order: a name, or a chain "SkipButton/Text".
Object* FindObject(std::string_view nameOrChain);
std::vector<Object*> FindObjectsWithTag(std::string_view tag);
/// Every root of every loaded scene, those that survive scene changes first.
std::vector<Object*> AllRoots();

/// The first component of a class in all loaded scenes.
template <class T>
T* FindComponent(Inactive inactive = Inactive::Excluded) {
    for (Object* root : AllRoots())
        if (T* found = root->GetInChildren<T>(inactive)) return found;
    return nullptr;
}

}  // namespace engine

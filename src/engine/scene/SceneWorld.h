// SceneWorld: owns all scenes and calls the callbacks of their components. Game code uses the free functions of Scene.h instead.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Scene.h"

namespace engine {

class SceneWorld {
public:
    SceneWorld();
    ~SceneWorld();
    static SceneWorld& Get();
    /// Destroys every scene except `InactiveScene`, and calls `OnDisabled` and `OnDestroyed` of the components.
    void End();

    // --- Phases of the frame, which `Engine::Frame` calls ---
    /// Replaces the current scene if `LoadScene` has loaded another one that may become current.
    void ActivateReadyScene();
    /// Calls `OnFirstFrame` of all components that are new, active and enabled, in the order of `ComponentClass::firstFrameOrder`. Repeats that for
    /// components that these calls create.
    void RunFirstFrames();
    /// Moves the bodies of the current scene, and of the objects that survive scene changes, by one step, and reports their contacts. The code that
    /// has created a scene with `engine::MakeScene` must step its physics itself.
    void StepPhysics();
    void RunSteps() { Run(Moment::Step, "OnStep", &Component::OnStep); }
    void RunFrames() { Run(Moment::Frame, "OnFrame", &Component::OnFrame); }
    void RunLateFrames() { Run(Moment::LateFrame, "OnLateFrame", &Component::OnLateFrame); }
    /// Calls `OnDestroyed` of all objects and components that were destroyed in this frame, then frees their memory.
    void FreeTheDead();

    /// Called before drawing, so that movement looks smooth. Moves bodies with `Body::isSmooth` to a position between their last two physics steps:
    /// `share` is 0 for the older step and 1 for the newer one. `ShowTruePlaces` moves the bodies back.
    void ShowBetweenSteps(float share);
    void ShowTruePlaces();

    // --- Notices to every active and enabled component ---
    void SendPaused(bool paused);
    void SendFocus(bool focus);
    void SendQuit();

    // --- For the other files of engine/scene ---
    /// Calls the callbacks that a component on an active object still lacks: `OnCreated` and, if the component is enabled, `OnEnabled`.
    void WakeUp(Component& component);
    /// Call it after an object was added or moved in the tree, so that `UpdateTreeOrder` numbers all objects anew.
    void MarkTreeChanged() { isTreeOrderStale_ = true; }
    /// Sets `Object::TreeOrder` of all objects, if the tree has changed since the last call.
    void UpdateTreeOrder();
    void Keep(Object& root) { Move(root, *kept_); }  ///< lets the tree of `root` survive when another scene replaces the current one
    void Move(Object& root, Scene& scene);
    void Destroy(Object& object);
    void Destroy(Component& component);
    void DestroyNow(Object& object);
    Object& Make(Scene& scene, std::string name, Object* parent);
    /// Holds the objects that must stay inactive: the trees of templates, which are only copied, and the objects of a loaded scene until it becomes
    /// the current one.
    Scene& InactiveScene() { return *inactiveScene_; }
    Scene& Current() { return *current_; }
    const std::vector<std::unique_ptr<Scene>>& Scenes() const { return scenes_; }
    Scene& MakeScene(std::string name);
    void Unload(Scene& scene);
    /// Moves finished trees from `InactiveScene` to another scene. Activates the objects only after all have moved, so that each can find the others
    /// in `OnCreated`.
    void MoveAndActivate(const std::vector<Object*>& roots, Scene& scene);
    std::shared_ptr<SceneLoad> Load(std::string name, Activation activation);

private:
    struct PendingScene;

    void Run(Moment moment, const char* name, void (Component::*call)());
    template <class F>
    void Tell(F&& notice);
    void RunDestroyed(Object& object);
    void RunDestroyed(Component& component);
    static void SetTreeReadable(Object& object, bool readable);
    void MakeCurrent(std::string name);

    std::vector<std::unique_ptr<Scene>> scenes_;  ///< all scenes except `inactiveScene_`; the first one holds the objects that survive scene changes
    Scene* kept_;  ///< the scene of the objects that survive scene changes
    Scene* current_;
    std::unique_ptr<Scene> inactiveScene_;
    std::unique_ptr<PendingScene> pending_;

    bool isTreeOrderStale_ = true;
    std::vector<Component*> awaitingFirstFrame_;
    /// For each `Moment`: the components that override its callback, in order of creation. Empty for `Moment::FirstFrame`.
    std::vector<Component*> lists_[4];
    std::vector<Object*> deadObjects_;
    std::vector<Component*> deadComponents_;
    std::vector<std::unique_ptr<Scene>> deadScenes_;
};

}  // namespace engine

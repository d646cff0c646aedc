// All scenes and the moments of their components; the engine's frame calls the phases in order.
// Game code uses the free functions of Scene.h.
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
    /// Destroys every scene, with its moments.
    void End();

    // --- Phases of the frame ---
    void ActivateReadyScene();
    /// All that are due, in the order of their kinds' numbers; also those that appear through them.
    void RunFirstFrames();
    void StepPhysics();  ///< one step of every world that steps by itself, with its contacts
    void RunSteps() { Run(Moment::Step, "OnStep", &Component::OnStep); }
    void RunFrames() { Run(Moment::Frame, "OnFrame", &Component::OnFrame); }
    void RunLateFrames() { Run(Moment::LateFrame, "OnLateFrame", &Component::OnLateFrame); }
    /// Destroyed moments, then memory.
    void FreeTheDead();

    /// Around rendering: smooth bodies stand between their last two steps.
    void ShowBetweenSteps(float share);
    void ShowTruePlaces();

    // --- Notices to every active and enabled component ---
    void SendPaused(bool paused);
    void SendFocus(bool focus);
    void SendQuit();

    // --- For the scene layer ---
    /// Created, if it is new, and enabled, if it is on.
    void Awake(Component& component);
    void TreeChanged() { isTreeOrderStale_ = true; }
    void UpdateTreeOrder();
    void Keep(Object& root) { Move(root, *kept_); }
    void Move(Object& root, Scene& scene);
    void Destroy(Object& object);
    void Destroy(Component& component);
    void DestroyNow(Object& object);
    Object& Make(Scene& scene, std::string name, Object* parent);
    /// The shelf where the trees of templates stand, never active.
    Scene& Shelf() { return *shelf_; }
    Scene& Current() { return *current_; }
    const std::vector<std::unique_ptr<Scene>>& Scenes() const { return scenes_; }
    Scene& MakeScene(std::string name);
    void Unload(Scene& scene);
    static void StepByHand(Scene& scene) { scene.isSteppedByHand_ = true; }
    /// Puts finished trees that stood on the shelf into a scene: first all of them, then their moments.
    void Place(const std::vector<Object*>& roots, Scene& scene);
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

    std::vector<std::unique_ptr<Scene>> scenes_;  ///< the kept objects' scene first
    Scene* kept_;
    Scene* current_;
    std::unique_ptr<Scene> shelf_;
    std::unique_ptr<PendingScene> pending_;

    bool isTreeOrderStale_ = true;
    std::vector<Component*> awaitingFirstFrame_;
    std::vector<Component*> lists_[4];  ///< by Moment: only kinds that override it, in order of creation
    std::vector<Object*> deadObjects_;
    std::vector<Component*> deadComponents_;
    std::vector<std::unique_ptr<Scene>> deadScenes_;
};

}  // namespace engine

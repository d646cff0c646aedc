// An object of a scene: it has a name, a transform (position, rotation and scale), components and child objects. Create one with `MakeObject`
// (Scene.h) or `Copy` (Template.h), and destroy it with `Destroy`.
//
// The parent owns the object; a root is owned by its scene. To keep an object for longer than a call, use a `Ref`, which reads null after `Destroy`.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Transform.h"

namespace engine {

/// What `SetParent` keeps when it moves an object in the tree: position, rotation and scale in the world, or those relative to the parent.
enum class Place { KeepWorld, KeepLocal };
/// Whether a search also finds components of inactive objects.
enum class Inactive { Excluded, Included };

class Object final : public Handled {
public:
    ~Object() override;

    const std::string& Name() const { return name_; }
    void SetName(std::string name) { name_ = std::move(name); }
    /// Returns the names from the root down to this object: "Root/Child/This".
    std::string Path() const;
    std::string LogName() const override { return Path(); }

    /// The number of the object's `Layer`, which decides which cameras draw the object and what it collides with.
    int LayerNumber() const { return layer_; }
    void SetLayer(int layer);
    void SetLayer(Layer layer) { SetLayer(static_cast<int>(layer)); }
    const std::string& Tag() const { return tag_; }
    void SetTag(std::string tag) { tag_ = std::move(tag); }
    Scene& GetScene() const { return *scene_; }
    Transform& GetTransform() const { return *transform_; }
    /// Replaces the transform by one of another kind, such as a `RectTransform` for a canvas. The old position, rotation and scale are lost.
    void SetTransform(std::unique_ptr<Transform> transform);

    int hideFlags = 0;  ///< flags that are copied with the object; 1: the UI never counts the object as hovered

    // --- Active ---
    bool IsActiveSelf() const { return activeSelf_; }  ///< the object's own flag, as last set by `SetActive`; an ancestor may be inactive
    /// True if this object and all its ancestors are set active. Always false for the objects of a template, which are only copied.
    bool IsActive() const { return activeInHierarchy_; }
    void SetActive(bool active);

    // --- Tree ---
    Object* Parent() const { return parent_; }
    /// Makes the object the last child of `parent`, or a root of its scene if `parent` is null. Changes nothing if the parent stays the same.
    /// If `parent` is destroyed or a descendant of this object, only logs an error.
    void SetParent(Object* parent, Place place = Place::KeepWorld);
    const std::vector<Object*>& Children() const { return children_; }
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    void MoveToFirst() { SetSiblingIndex(0); }
    void MoveToLast();
    bool IsLastSibling() const;
    /// The object's position in the order of all objects of all scenes, where a parent comes before its children. Before you read it, call
    /// `SceneWorld::UpdateTreeOrder`, as drawing does.
    int TreeOrder() const { return treeOrder_; }
    bool IsChildOf(const Object& ancestor) const;  ///< true if `ancestor` is an ancestor of this object at any depth, or this object itself
    /// Finds a descendant by its path below this object, such as "a/b/c". Also finds inactive objects. Null if there is none.
    Object* FindChild(std::string_view path) const;
    /// Lets the object survive when another scene replaces the current one, together with the whole tree to which it belongs.
    void KeepThroughSceneChanges();

    // --- Components ---
    /// Adds a component. If the object is active, the component's `OnCreated` and `OnEnabled` are called before this returns.
    template <class T>
    T& Add() {
        return static_cast<T&>(AddComponent(ClassOf<T>()));
    }
    Component& AddComponent(const ComponentClass& kind);
    const std::vector<Component*>& Components() const { return components_; }

    /// Returns the first component whose class is `T` or derived from `T`, which may also be an interface; null if there is none.
    template <class T>
    T* Get() const {
        for (Component* component : components_)
            if (T* found = dynamic_cast<T*>(component)) return found;
        return nullptr;
    }
    /// Returns the first component whose class is exactly `T`, not derived from it; null if there is none.
    template <class T>
    T* GetExact() const {
        for (Component* component : components_)
            if (component->Class().type && *component->Class().type == typeid(T)) return static_cast<T*>(component);
        return nullptr;
    }
    template <class T>
    T& GetOrAdd() {
        T* found = Get<T>();
        return found ? *found : Add<T>();
    }
    template <class T>
    std::vector<T*> GetAll() const {
        std::vector<T*> found;
        Collect(found);
        return found;
    }
    /// Returns the first component of class `T` on this object or its ancestors, the nearest first; null if none. Skips inactive objects by default.
    template <class T>
    T* GetInParents(Inactive inactive = Inactive::Excluded) const {
        for (const Object* object = this; object; object = object->parent_)
            if (inactive == Inactive::Included || object->IsActive())
                if (T* found = object->Get<T>()) return found;
        return nullptr;
    }
    /// Returns the first component of class `T` on this object or its descendants, in tree order; null if none. Skips inactive objects by default.
    template <class T>
    T* GetInChildren(Inactive inactive = Inactive::Excluded) const {
        if (inactive == Inactive::Excluded && !IsActive()) return nullptr;
        if (T* found = Get<T>()) return found;
        for (const Object* child : children_)
            if (T* found = child->GetInChildren<T>(inactive)) return found;
        return nullptr;
    }
    template <class T>
    std::vector<T*> GetAllInChildren(Inactive inactive = Inactive::Excluded) const {
        std::vector<T*> found;
        CollectInChildren(found, inactive);
        return found;
    }

private:
    friend class SceneWorld;
    friend class TreeBuilder;
    friend class TreeCopier;
    friend class Scene;
    friend class Component;
    friend class Transform;

    Object(Scene& scene, std::string name);

    /// Recomputes `IsActive` for all objects of these trees. Then calls `OnCreated`, `OnEnabled` and `OnDisabled` on the objects that have changed.
    static void UpdateActivity(const std::vector<Object*>& roots);
    void UpdateActivity() { UpdateActivity({this}); }
    void UpdateFlags(std::vector<Object*>& changed);
    void RunActivityMoments();
    /// True if the object or one of its ancestors is being destroyed.
    bool IsDying() const;
    void EnterScene(Scene& scene);
    void TellSceneChanged();
    std::vector<Object*>& SiblingList() const;
    void NotifyTree(void (Component::*notice)());

    template <class T>
    void Collect(std::vector<T*>& found) const {
        for (Component* component : components_)
            if (T* match = dynamic_cast<T*>(component)) found.push_back(match);
    }
    template <class T>
    void CollectInChildren(std::vector<T*>& found, Inactive inactive) const {
        if (inactive == Inactive::Excluded && !IsActive()) return;
        Collect(found);
        for (const Object* child : children_) child->CollectInChildren(found, inactive);
    }

    std::string name_;
    std::string tag_;
    int layer_ = 0;
    Scene* scene_;
    std::unique_ptr<Transform> transform_;
    Object* parent_ = nullptr;
    std::vector<Object*> children_;
    std::vector<Component*> components_;
    bool activeSelf_ = true;
    bool activeInHierarchy_ = false;
    int treeOrder_ = 0;
    bool wasActivated_ = false;
    bool dying_ = false;
};

}  // namespace engine

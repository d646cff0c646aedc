// An object of a scene: a name, a place, an ordered list of components and of children. Its parent owns it, the scene
// owns the roots; everybody else keeps a `Ref<Object>`.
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

enum class Place { KeepWorld, KeepLocal };
enum class Inactive { Excluded, Included };

class Object final : public Handled {
public:
    ~Object() override;

    const std::string& Name() const { return name_; }
    void SetName(std::string name) { name_ = std::move(name); }
    /// "Root/Child/This"
    std::string Path() const;
    std::string LogName() const override { return Path(); }

    /// One number for drawing (culling masks) and physics; see Layers.h.
    int LayerNumber() const { return layer_; }
    void SetLayer(int layer);
    void SetLayer(Layer layer) { SetLayer(static_cast<int>(layer)); }
    const std::string& Tag() const { return tag_; }
    void SetTag(std::string tag) { tag_ = std::move(tag); }
    Scene& GetScene() const { return *scene_; }
    Transform& GetTransform() const { return *transform_; }
    /// Gives the object another kind of transform, in place of the one it has; local values start anew.
    void SetTransform(std::unique_ptr<Transform> transform);

    int hideFlags = 0;  ///< kept for whoever wants it; without effect

    // --- Active ---
    bool IsActiveSelf() const { return activeSelf_; }
    /// Own flag and all ancestors'.
    bool IsActive() const { return activeInHierarchy_; }
    void SetActive(bool active);

    // --- Tree ---
    Object* Parent() const { return parent_; }
    /// Null: a root of the scene. A cycle is refused with an error.
    void SetParent(Object* parent, Place place = Place::KeepWorld);
    const std::vector<Object*>& Children() const { return children_; }
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    void MoveToFirst() { SetSiblingIndex(0); }
    void MoveToLast();
    bool IsLastSibling() const;
    /// Place among all objects, an object before its children; brought up to date before drawing.
    int TreeOrder() const { return treeOrder_; }
    bool IsChildOf(const Object& ancestor) const;  ///< true for the object itself
    /// "a/b/c", inactive children too; null when missing.
    Object* FindChild(std::string_view path) const;
    /// Marks the whole tree of the object's root: it outlives scene changes.
    void KeepThroughSceneChanges();

    // --- Components ---
    /// Created and enabled run inside the call when the object is active.
    template <class T>
    T& Add() {
        return static_cast<T&>(AddComponent(ClassOf<T>()));
    }
    Component& AddComponent(const ComponentClass& kind);
    const std::vector<Component*>& Components() const { return components_; }

    /// The first component of this class, of a derived one, or with this interface; null when there is none.
    template <class T>
    T* Get() const {
        for (Component* component : components_)
            if (T* found = dynamic_cast<T*>(component)) return found;
        return nullptr;
    }
    /// Of exactly this class.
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
    /// Nearest first, beginning with this object.
    template <class T>
    T* GetInParents(Inactive inactive = Inactive::Excluded) const {
        for (const Object* object = this; object; object = object->parent_)
            if (inactive == Inactive::Included || object->IsActive())
                if (T* found = object->Get<T>()) return found;
        return nullptr;
    }
    /// An object before its children, in child order.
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

    /// Brings these trees in line with their own flags and their parents: all flags first, then the moments.
    static void UpdateActivity(const std::vector<Object*>& roots);
    void UpdateActivity() { UpdateActivity({this}); }
    void UpdateFlags(std::vector<Object*>& changed);
    void RunActivityMoments();
    /// The object or one of its ancestors is being destroyed.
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

// Builds trees of objects from JSON, in the form that Template.h describes. Used for templates and scene files.
//
// First creates all objects and components, then reads their fields. So a reference may lead to an object further down in the text. The trees are
// built in `SceneWorld::InactiveScene`, where nothing is active, and wait there until they are copied or moved to a scene.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Json.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Object.h"

namespace engine {

class RectTransform;

class TreeBuilder {
public:
    /// What is built. A template has one root object, a scene has several. So in a scene, absolute references begin with a root's name: "/Camera".
    enum class Kind { Template, Scene };
    TreeBuilder(Kind kind, std::string source) : kind_(kind), references_(std::move(source), kind == Kind::Scene ? &roots_ : nullptr) {}
    /// Destroys the built objects, unless `Finish` has given them to the caller.
    ~TreeBuilder();

    /// Creates a root object from its JSON description, with all descendants and components. Keep `description` until `Finish`, which reads the
    /// components' fields from it.
    void AddRoot(const Json& description);
    /// Sets the fields of all components to the values in the JSON. Returns the root objects, which the caller owns from then on. Throws
    /// `DataError` if a field is wrong.
    std::vector<Object*> Finish();

private:
    /// Reads fields that refer to objects or components of the trees that are being built, or to assets.
    class References final : public AssetReferences {
    public:
        References(std::string source, const std::vector<Object*>* sceneRoots) : AssetReferences(std::move(source)), sceneRoots_(sceneRoots) {}
        void Read(const ReferenceType& type, void* field, const Json& json, const std::string& path) override;
        const std::string& Source() const { return source_; }

        Object* holder = nullptr;  ///< the object whose component is being read, where relative paths start

    private:
        Object* Find(std::string_view path) const;
        const std::vector<Object*>* sceneRoots_;
    };

    /// A component whose fields are still to be read.
    struct Unread {
        Object* object;
        Component* component;
        const Json* fields;
        std::string path;
    };

    [[noreturn]] void Fail(const std::string& path, const std::string& problem) const;
    template <class T>
    T Read(const Json& json, const std::string& path, T value = {}) const {
        ReadField(FieldTypeOf<T>(), &value, json, ReadRules::STRICT, references_.Source(), path);
        return value;
    }
    Object& Make(const Json& description, const std::string& path);
    void Describe(Object& object, const Json& description, const std::string& path);
    void AddComponents(Object& object, const Json& components, const std::string& path);
    void ReadPlace(Object& object, const std::string& key, const Json& value, const std::string& path);
    void ReadRect(Object& object, const Json& value, const std::string& path);
    /// Places the rectangle by the anchor word in `value`, such as "top", and returns `value` without that word.
    Json ReadAnchor(RectTransform& rect, const Json& value, const std::string& path);
    void ReadComponent(const Unread& unread);

    Kind kind_;
    std::vector<Object*> roots_;
    std::vector<Unread> unread_;
    References references_;
};

/// Copies an object with all its descendants, in two steps: `Copy`, then `Attach`. `Copy` in Template.h says what a copy contains.
class TreeCopier {
public:
    explicit TreeCopier(std::function<bool(const Component&)> keep = nullptr) : keep_(std::move(keep)) {}
    /// Returns a finished copy that isn't part of the scene's tree yet: call `Attach` next.
    Object* Copy(const Object& source, Scene& scene);
    /// Adds the result of `Copy` to the tree, as the last child of `parent` or, if `parent` is null, as a root of its scene. If that makes the copy
    /// active, calls `OnCreated` and `OnEnabled`.
    static void Attach(Object& copy, Object* parent);

private:
    Object* CopyTree(const Object& source, Scene& scene);

    std::function<bool(const Component&)> keep_;
    std::vector<std::pair<const Component*, Component*>> components_;
    /// The copy of each object, transform and component, by its source. Null for components that are left out.
    std::unordered_map<const Handled*, Handled*> copies_;
};

}  // namespace engine

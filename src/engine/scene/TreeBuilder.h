// Builds trees of objects from JSON, in the form that Template.h describes. Used for templates and scene files.
//
// First creates all objects and components, then reads their fields, so that a reference may lead to an object further down in the text. The
// trees are built on `SceneWorld::InactiveScene`, where nothing is active, and wait there until they are copied or moved to a scene.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Json.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Object.h"

namespace engine {

/// Registers the anchor words of a `TransformKind`, given by its key: "rect": "fill", or "rect": { "anchor": "top", ... }. `take` sets the
/// transform as the word says, and returns false if it doesn't know the word.
bool RegisterAnchors(std::string key, bool (*take)(Transform& transform, std::string_view word));

class TreeBuilder {
public:
    /// In a scene an absolute reference begins with the name of a root: "/Camera".
    enum class Kind { Template, Scene };
    TreeBuilder(Kind kind, std::string source) : kind_(kind), references_(std::move(source), kind == Kind::Scene ? &roots_ : nullptr) {}
    /// Destroys the trees if `Finish` has not given them to the caller, as after an error in the text.
    ~TreeBuilder();

    void AddRoot(const Json& description);
    /// Reads all fields and returns the roots, which the caller has to destroy or move. Throws `DataError` at the first error.
    std::vector<Object*> Finish();

private:
    /// Reads references to objects and components of these trees, besides those to assets.
    class References final : public AssetReferences {
    public:
        References(std::string source, const std::vector<Object*>* sceneRoots) : AssetReferences(std::move(source)), sceneRoots_(sceneRoots) {}
        void Read(const ReferenceType& type, void* field, const Json& json, const std::string& path) override;
        const std::string& Source() const { return source_; }

        Object* holder = nullptr;  ///< the object whose component is being read: relative paths start here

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
    /// Sets the transform as the anchor word in `value` says, and returns the other fields of `value`.
    Json ReadAnchor(Transform& transform, const std::string& key, const Json& value, const std::string& path);
    void ReadComponent(const Unread& unread);

    Kind kind_;
    std::vector<Object*> roots_;
    std::vector<Unread> unread_;
    References references_;
};

/// Copies trees of objects; `Copy` in Template.h says what a copy contains.
class TreeCopier {
public:
    explicit TreeCopier(std::function<bool(const Component&)> keep = nullptr) : keep_(std::move(keep)) {}
    /// Returns a finished copy that has no parent and isn't among the scene's roots yet: `Attach` has to follow.
    Object* Copy(const Object& source, Scene& scene);
    /// Makes the copy the last child of `parent`, or a root of its scene if `parent` is null, and activates it.
    static void Attach(Object& copy, Object* parent);

private:
    Object* CopyTree(const Object& source, Scene& scene);

    std::function<bool(const Component&)> keep_;
    std::vector<std::pair<const Component*, Component*>> components_;
    std::unordered_map<const Handled*, Handled*> copies_;  ///< by source: the copied object, transform or component; null if left out
};

}  // namespace engine

// Builds trees of objects from their text form; see Template.h for the form.
//
// All objects and components are made first, then their fields are read, so that references may lead anywhere in the text.
// The trees stand on the scene world's shelf, without any moment, until somebody places or copies them.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Json.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Object.h"

namespace engine {

/// Words for the usual places of a further kind of transform: "rect": "fill", or "rect": { "anchor": "top", ... }. `take` gives the place to
/// a transform of that kind; false for a word that it doesn't know.
bool RegisterAnchors(std::string key, bool (*take)(Transform& transform, std::string_view word));

class TreeBuilder {
public:
    /// In a scene an absolute reference begins with the name of a root: "/Camera".
    enum class Kind { Template, Scene };
    TreeBuilder(Kind kind, std::string source) : kind_(kind), references_(std::move(source), kind == Kind::Scene ? &roots_ : nullptr) {}
    /// Takes back what was built when nobody asked for it: a broken text leaves nothing behind.
    ~TreeBuilder();

    void AddRoot(const Json& description);
    /// Reads all fields and gives the roots out. Throws `DataError` at the first thing that is wrong.
    std::vector<Object*> Finish();

private:
    /// Paths within the trees, beside the paths of assets.
    class References final : public AssetReferences {
    public:
        References(std::string source, const std::vector<Object*>* sceneRoots) : AssetReferences(std::move(source)), sceneRoots_(sceneRoots) {}
        void Read(const ReferenceType& type, void* field, const Json& json, const std::string& path) override;
        const std::string& Source() const { return source_; }

        Object* holder = nullptr;  ///< whose fields are being read

    private:
        Object* Find(std::string_view path) const;
        const std::vector<Object*>* sceneRoots_;
    };

    /// Fields still to be read: of an object itself or of one of its components.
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
    /// Gives the place that a word stands for, and answers with the fields that are left.
    Json ReadAnchor(Transform& transform, const std::string& key, const Json& value, const std::string& path);
    void ReadComponent(const Unread& unread);

    Kind kind_;
    std::vector<Object*> roots_;
    std::vector<Unread> unread_;
    References references_;
};

/// Copies trees: fields deeply, references inside the tree into the copy.
class TreeCopier {
public:
    explicit TreeCopier(std::function<bool(const Component&)> keep = nullptr) : keep_(std::move(keep)) {}
    /// A finished copy that belongs to no tree yet.
    Object* Copy(const Object& source, Scene& scene);
    /// Puts the copy in its place, with all its moments.
    static void Attach(Object& copy, Object* parent);

private:
    Object* CopyTree(const Object& source, Scene& scene);

    std::function<bool(const Component&)> keep_;
    std::vector<std::pair<const Component*, Component*>> components_;
    std::unordered_map<const Handled*, Handled*> copies_;
};

}  // namespace engine

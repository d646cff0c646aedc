#include "engine/scene/Template.h"

#include <nlohmann/json.hpp>

#include "engine/base/Log.h"
#include "engine/scene/SceneWorld.h"
#include "engine/scene/TreeBuilder.h"
#include "engine/system/Files.h"

namespace engine {

Template::Template(std::shared_ptr<const Json> tree, std::string source) : tree_(std::move(tree)), source_(std::move(source)) {}

Template::~Template() { Destroy(prototype_.Get()); }

Object* Template::Prototype() const {
    if (prototype_ || isBroken_) return prototype_.Get();
    isBroken_ = true;  // also while it is being built, so that a template that contains itself is an error and no endless recursion
    try {
        TreeBuilder builder(TreeBuilder::Kind::Template, source_);
        builder.AddRoot(*tree_);
        prototype_ = builder.Finish().front();
        isBroken_ = false;
    } catch (const DataError& problem) {
        LogError("{}", problem.what());
    }
    return prototype_.Get();
}

Object& Copy(const Template& source, Object* parent) {
    Object* prototype = source.Prototype();
    return prototype ? Copy(*prototype, parent) : MakeObject("Broken template", parent);
}

Object& Copy(const Object& source, Object* parent) { return CopyParts(source, parent, nullptr); }

Object& CopyParts(const Object& source, Object* parent, const std::function<bool(const Component&)>& keep) {
    Object* copy = TreeCopier(keep).Copy(source, parent ? parent->GetScene() : CurrentScene());
    TreeCopier::Attach(*copy, parent);
    return *copy;
}

std::unique_ptr<Template> ParseTemplate(std::string_view text, std::string source) {
    auto tree = std::make_shared<const Json>(ParseJson(text, source, Comments::Allowed));
    return std::make_unique<Template>(std::move(tree), std::move(source));
}

namespace {

std::unique_ptr<Asset> LoadTemplate(const std::string& path) {
    std::string file = "templates/" + path + ".json";
    auto text = ReadFile(FileRoot::Content, file);
    return text ? ParseTemplate(*text, file) : nullptr;
}

AT_START = RegisterAssetLoader({&typeid(Template), "Template", "templates/", ".json", LoadTemplate});

}  // namespace

}  // namespace engine

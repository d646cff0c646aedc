#include "engine/scene/TreeBuilder.h"

#include <fmt/core.h>

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/canvas/RectTransform.h"
#include "engine/scene/SceneWorld.h"
#include "engine/scene/Template.h"

namespace engine {

TreeBuilder::~TreeBuilder() {
    for (Object* root : roots_) Destroy(root);
}

void TreeBuilder::Fail(const std::string& path, const std::string& problem) const { throw DataError(references_.Source(), path, problem); }

void TreeBuilder::AddRoot(const Json& description) {
    std::string path = kind_ == Kind::Scene ? fmt::format("objects[{}]", roots_.size()) : "";
    Object& root = Make(description, path);
    roots_.push_back(&root);
    Describe(root, description, path);
}

Object& TreeBuilder::Make(const Json& description, const std::string& path) {
    if (!description.is_object()) Fail(path, "expected an object");
    Scene& inactive = SceneWorld::Get().InactiveScene();
    auto base = description.find("template");
    if (base == description.end()) return SceneWorld::Get().Make(inactive, "Object", nullptr);

    const auto* source = base->is_string() ? Load<Template>(base->get_ref<const std::string&>()) : nullptr;
    Object* prototype = source ? source->Prototype() : nullptr;
    if (!prototype) Fail(path, fmt::format("the template {} is missing or broken", base->dump()));
    Object* copy = TreeCopier().Copy(*prototype, inactive);
    inactive.roots_.push_back(copy);
    return *copy;
}

void TreeBuilder::Describe(Object& object, const Json& description, const std::string& path) {
    if (!description.is_object()) Fail(path, "expected an object, found " + description.dump());
    for (const auto& [key, value] : description.items()) {
        std::string here = path.empty() ? key : path + "." + key;
        if (key == "template") continue;
        if (key == "name") object.name_ = Read<std::string>(value, here);
        else if (key == "tag") object.tag_ = Read<std::string>(value, here);
        else if (key == "active") object.activeSelf_ = Read<bool>(value, here);
        else if (key == "layer") object.layer_ = static_cast<int>(Read<Layer>(value, here));
        else if (key == "components") AddComponents(object, value, here);
        else if (key == "children") {
            if (!value.is_array()) Fail(here, "expected a list of objects");
            for (size_t i = 0; i < value.size(); ++i) {
                std::string childPath = fmt::format("{}[{}]", here, i);
                Object& child = Make(value[i], childPath);
                std::erase(child.SiblingList(), &child);
                TreeCopier::Attach(child, &object);
                Describe(child, value[i], childPath);
            }
        } else if (key == "at") {
            if (!value.is_object()) Fail(here, "expected an object whose keys are paths of children");
            for (const auto& [childPath, changes] : value.items()) {
                Object* child = object.FindChild(childPath);
                if (!child) Fail(here, fmt::format("there is no child \"{}\"", childPath));
                Describe(*child, changes, here + "." + childPath);
            }
        } else ReadPlace(object, key, value, here);
    }
}

void TreeBuilder::AddComponents(Object& object, const Json& components, const std::string& path) {
    if (!components.is_object()) Fail(path, "expected an object whose keys are classes of components");
    for (const auto& [key, fields] : components.items()) {
        // "BoxCollider#2" means the second component of this class, which is added if the object has only one.
        size_t mark = std::min(key.find('#'), key.size());
        std::string name = key.substr(0, mark);
        const ComponentClass* kind = FindComponentClass(name);
        if (!kind) Fail(path, fmt::format("there is no component class \"{}\"", name));
        std::vector<Component*> present;
        for (Component* candidate : object.components_)
            if (&candidate->Class() == kind) present.push_back(candidate);
        int64_t number = mark < key.size() ? ParseInteger(key.substr(mark + 1)).value_or(0) : 1;
        int64_t next = static_cast<int64_t>(present.size()) + 1;
        if (number < 1 || number > next)
            Fail(path, fmt::format("\"{}\": expected a number from 1 to {}, because the object has {} such components", key, next, next - 1));
        Component& component = number < next ? *present[static_cast<size_t>(number - 1)] : object.AddComponent(*kind);
        unread_.push_back({&object, &component, &fields, path + "." + key});
    }
}

void TreeBuilder::ReadPlace(Object& object, const std::string& key, const Json& value, const std::string& path) {
    Transform& transform = object.GetTransform();
    if (key == "position") return transform.SetLocalPosition(Read<Vector3>(value, path));
    if (key == "angle") return transform.SetLocalAngle(Read<float>(value, path));
    if (key == "rotation") return transform.SetLocalRotation(Quaternion::FromEuler(Read<Vector3>(value, path)));
    if (key == "scale")
        return transform.SetLocalScale(value.is_number() ? Vector3(1, 1, 1) * Read<float>(value, path) : Read(value, path, Vector3(1, 1, 1)));
    if (key == "rect") return ReadRect(object, value, path);
    Fail(path, "unknown key; known are: template, name, tag, active, layer, components, children, at, position, angle, rotation, scale, rect");
}

void TreeBuilder::ReadRect(Object& object, const Json& value, const std::string& path) {
    const Transform& present = object.GetTransform();
    if (!dynamic_cast<const RectTransform*>(&present)) {
        auto fresh = std::make_unique<RectTransform>();
        fresh->SetLocalPosition(present.LocalPosition());  // keeps what earlier keys have set, such as "position"
        fresh->SetLocalRotation(present.LocalRotation());
        fresh->SetLocalScale(present.LocalScale());
        object.SetTransform(std::move(fresh));
    }
    auto& rect = static_cast<RectTransform&>(object.GetTransform());
    const bool hasAnchor = value.is_string() || value.contains("anchor");
    ReadFields(FieldsOf<RectTransform>(), &rect, hasAnchor ? ReadAnchor(rect, value, path) : value, ReadRules::STRICT, references_.Source(), path);
    rect.Arrange();
}

Json TreeBuilder::ReadAnchor(RectTransform& rect, const Json& value, const std::string& path) {
    const Json& word = value.is_string() ? value : value.at("anchor");
    if (!word.is_string() || !rect.TakeAnchor(word.get_ref<const std::string&>()))
        Fail(path, fmt::format("unknown anchor {}; expected for example \"fill\", \"top\", \"topLeft\" or \"topEdge\"", word.dump()));
    Json fields = value.is_string() ? Json::object() : value;
    fields.erase("anchor");
    return fields;
}

std::vector<Object*> TreeBuilder::Finish() {
    for (const Unread& unread : unread_) ReadComponent(unread);
    return std::exchange(roots_, {});
}

void TreeBuilder::ReadComponent(const Unread& unread) {
    if (!unread.fields->is_object()) Fail(unread.path, "expected an object with the component's fields");
    references_.holder = unread.object;
    ReadRules rules = ReadRules::STRICT;
    rules.references = &references_;
    Component& component = *unread.component;
    const ComponentClass& kind = component.Class();

    // "enabled" is valid for every component, so the classes don't list it among their fields.
    Json fields = *unread.fields;
    if (auto enabled = fields.find("enabled"); enabled != fields.end()) {
        component.enabled_ = Read<bool>(*enabled, unread.path + ".enabled");
        fields.erase(enabled);
    }
    ReadFields(*kind.fields(), kind.address(component), fields, rules, references_.Source(), unread.path);
}

// --- References ----------------------------------------------------------------------------------------------------

void TreeBuilder::References::Read(const ReferenceType& type, void* field, const Json& json, const std::string& path) {
    if (type.IsAsset()) return AssetReferences::Read(type, field, json, path);
    if (json.is_null()) return static_cast<void>(type.Set(field, nullptr));
    if (!json.is_string()) throw DataError(source_, path, "expected the path of an object or component");

    std::string_view text = json.get_ref<const std::string&>();
    size_t colon = std::min(text.rfind(':'), text.size());
    std::string_view className = colon < text.size() ? text.substr(colon + 1) : std::string_view();
    Object* object = Find(text.substr(0, colon));
    if (!object)
        throw DataError(source_, path,
                        fmt::format("there is no object \"{}\" seen from {}; paths from the root begin with \"/\"", text, holder->Path()));
    if (className.empty() && (type.Set(field, object) || type.Set(field, &object->GetTransform()))) return;
    const Component* found = nullptr;
    for (Component* component : object->Components()) {
        if (!className.empty() && component->Class().name != className) continue;
        if (!type.Set(field, component)) continue;
        if (!className.empty()) return;
        if (found)
            throw DataError(source_, path,
                            fmt::format("\"{0}\" may mean its {1} or its {2}: add the class, such as \"{0}:{1}\"", text, found->Class().name,
                                        component->Class().name));
        found = component;
    }
    if (found) return;
    throw DataError(source_, path,
                    fmt::format("the object \"{}\" has no {}", text, className.empty() ? ReadableClassName(type.Target()) : className));
}

Object* TreeBuilder::References::Find(std::string_view path) const {
    Object* object = holder;
    if (path.starts_with('/')) {
        path.remove_prefix(1);
        while (object->Parent()) object = object->Parent();
        if (sceneRoots_ && !path.empty()) {
            size_t end = std::min(path.find('/'), path.size());
            auto root = std::find_if(sceneRoots_->begin(), sceneRoots_->end(), [&](Object* named) { return named->Name() == path.substr(0, end); });
            object = root == sceneRoots_->end() ? nullptr : *root;
            path.remove_prefix(std::min(end + 1, path.size()));
        }
    }
    while (object && !path.empty()) {
        size_t end = std::min(path.find('/'), path.size());
        std::string_view step = path.substr(0, end);
        if (step == "..") object = object->Parent();
        else if (step != ".") object = object->FindChild(step);
        path.remove_prefix(std::min(end + 1, path.size()));
    }
    return object;
}

// --- Copies --------------------------------------------------------------------------------------------------------

Object* TreeCopier::CopyTree(const Object& source, Scene& scene) {
    auto* copy = new Object(scene, source.name_);
    copy->tag_ = source.tag_;
    copy->layer_ = source.layer_;
    copy->activeSelf_ = source.activeSelf_;
    copy->hideFlags = source.hideFlags;
    copy->SetTransform(source.transform_->Clone());
    copies_[&source] = copy;
    copies_[source.transform_.get()] = copy->transform_.get();
    for (const Component* component : source.components_) {
        copies_[component] = nullptr;  // references to a component that is left out become null instead of leading to the source
        if (keep_ && !keep_(*component)) continue;
        Component& made = copy->AddComponent(component->Class());
        made.enabled_ = component->enabled_;
        copies_[component] = &made;
        components_.emplace_back(component, &made);
    }
    for (const Object* child : source.children_) {
        Object* made = CopyTree(*child, scene);
        made->parent_ = copy;
        copy->children_.push_back(made);
    }
    return copy;
}

Object* TreeCopier::Copy(const Object& source, Scene& scene) {
    Object* copy = CopyTree(source, scene);
    auto redirect = [this](Handled* target) {
        auto found = copies_.find(target);
        return found == copies_.end() ? target : found->second;
    };
    for (auto [from, to] : components_) {
        const ComponentClass& kind = from->Class();
        CopyFields(*kind.fields(), kind.address(*to), kind.address(const_cast<Component&>(*from)), redirect);
    }
    for (auto [from, to] : components_) {
        const ComponentClass& kind = to->Class();
        Guarded(to, "a copied field", [&] { DecodeFields(*kind.fields(), kind.address(*to)); });
    }
    return copy;
}

void TreeCopier::Attach(Object& copy, Object* parent) {
    copy.parent_ = parent;
    copy.SiblingList().push_back(&copy);
    SceneWorld::Get().MarkTreeChanged();
    copy.transform_->Touch();
    copy.transform_->Arrange();
    copy.UpdateActivity();
}

}  // namespace engine

#include "engine/base/Fields.h"

#include <algorithm>
#include <cassert>
#include <stdexcept>
#include <typeinfo>
#include <unordered_map>
#include <unordered_set>

#include "engine/base/Json.h"
#include "engine/base/Text.h"

namespace engine {

const Field* FieldTable::Find(std::string_view name) const {
    for (const Field& field : fields_)
        if (field.name == name) return &field;
    return nullptr;
}

void FieldList::AddOne(const char* at, const FieldType& type) { table_.fields_.push_back({"", static_cast<size_t>(at - origin_), &type, "", ""}); }

void FieldList::Name(size_t first, std::string_view names) {
    // `names` is the text of the macro's arguments: identifiers between commas.
    for (size_t i = first; i < table_.fields_.size(); ++i) {
        size_t comma = std::min(names.find(','), names.size());
        std::string_view name = names.substr(0, comma);
        name.remove_prefix(std::min(name.find_first_not_of(" \n\t"), name.size()));
        name = name.substr(0, name.find_last_not_of(" \n\t_") + 1);  // private members end in an underscore, fields do not
        table_.fields_[i].name = name;
        names.remove_prefix(std::min(comma + 1, names.size()));
    }
}

Field& FieldList::Listed(std::string_view name) {
    auto found = std::find_if(table_.fields_.begin(), table_.fields_.end(), [name](const Field& field) { return field.name == name; });
    assert(found != table_.fields_.end() && "Add the field before calls such as Key that describe it");
    return *found;
}

void FieldList::Key(std::string_view field, std::string_view key) { Listed(field).key = key; }

void FieldList::OmitDefault(std::string_view field) {
    Field& listed = Listed(field);
    listed.omitted = WriteFieldText(*listed.type, listed.In(origin_), {});
}

namespace {
std::vector<RecordClass>& RecordClasses() {
    static std::vector<RecordClass> classes;
    return classes;
}
}  // namespace

bool RegisterRecordClass(RecordClass record) {
    RecordClasses().push_back(std::move(record));
    return true;
}

const RecordClass* FindRecordClass(std::string_view name) {
    for (const RecordClass& record : RecordClasses())
        if (record.name == name) return &record;
    return nullptr;
}

const RecordClass& RecordClassOf(const PolymorphicRecord& record) {
    for (const RecordClass& candidate : RecordClasses())
        if (*candidate.identity == typeid(record)) return candidate;
    throw std::logic_error(std::string(typeid(record).name()) + " needs REGISTER_RECORD");
}

// --- Copying and finding fields ----------------------------------------------------------------------------------------

namespace {

class Copier {
public:
    explicit Copier(const std::function<Handled*(Handled*)>& redirect) : redirect_(redirect) {}

    void CopyTable(const FieldTable& table, void* to, const void* from) {
        for (const Field& field : table.Fields()) Copy(*field.type, field.In(to), field.In(from));
    }

private:
    void Copy(const FieldType& type, void* to, const void* from) {
        switch (type.kind) {
            case FieldKind::Boolean: BooleanType::Value(to) = BooleanType::Value(from); break;
            case FieldKind::Integer: {
                const auto& integer = static_cast<const IntegerType&>(type);
                static_cast<void>(integer.Set(to, integer.Get(from)));  // the same type: it fits
                break;
            }
            case FieldKind::Real: {
                const auto& real = static_cast<const RealType&>(type);
                real.Set(to, real.Get(from));
                break;
            }
            case FieldKind::Text: TextType::Value(to) = TextType::Value(from); break;
            case FieldKind::Enumeration: {
                const auto& enumeration = static_cast<const EnumerationType&>(type);
                enumeration.Set(to, enumeration.Get(from));
                break;
            }
            case FieldKind::Record: CopyTable(static_cast<const RecordType&>(type).Table(), to, from); break;
            case FieldKind::Sequence: CopySequence(static_cast<const SequenceType&>(type), to, from); break;
            case FieldKind::Map: CopyMap(static_cast<const MapType&>(type), to, from); break;
            case FieldKind::Polymorphic: CopyPolymorphic(static_cast<const PolymorphicType&>(type), to, from); break;
            case FieldKind::Reference: {
                const auto& reference = static_cast<const ReferenceType&>(type);
                Handled* target = reference.Get(from);
                static_cast<void>(reference.Set(to, redirect_ && target ? redirect_(target) : target));
                break;
            }
        }
    }

    void CopySequence(const SequenceType& type, void* to, const void* from) {
        type.Clear(to);
        for (size_t i = 0; i < type.Count(from); ++i) {
            const void* element = type.At(from, i);
            if (type.FixedCount()) Copy(type.Element(), type.At(to, i), element);
            else
                static_cast<void>(type.Append(to, [&](void* copy) {
                    Copy(type.Element(), copy, element);
                    return true;
                }));
        }
    }

    void CopyMap(const MapType& type, void* to, const void* from) {
        type.Clear(to);
        type.ForEach(from, [&](const void* key, const void* value) {
            static_cast<void>(type.Insert(to, [&](void* keyCopy, void* valueCopy) {
                Copy(type.Key(), keyCopy, key);
                Copy(type.Value(), valueCopy, value);
                return true;
            }));
        });
    }

    void CopyPolymorphic(const PolymorphicType& type, void* to, const void* from) {
        PolymorphicRecord* source = type.Get(from);
        std::shared_ptr<PolymorphicRecord>& copy = copies_[source];
        if (source && !copy) {
            const RecordClass& kind = RecordClassOf(*source);
            copy = kind.create();
            CopyTable(kind.type().Table(), kind.address(copy.get()), kind.address(source));
        }
        static_cast<void>(type.Set(to, copy));
    }

    const std::function<Handled*(Handled*)>& redirect_;
    std::unordered_map<const PolymorphicRecord*, std::shared_ptr<PolymorphicRecord>> copies_;
};

}  // namespace

void CopyFields(const FieldTable& table, void* to, const void* from, const std::function<Handled*(Handled*)>& redirect) {
    Copier(redirect).CopyTable(table, to, from);
}

namespace {

/// True if fields of this type may contain a record with a `Decode` function. Most don't, so that `DecodeFields` can skip them.
bool CanDecode(const FieldTable& table);
bool CanDecode(const FieldType& type) {
    switch (type.kind) {
        case FieldKind::Record: {
            const auto& record = static_cast<const RecordType&>(type);
            return record.HasDecode() || CanDecode(record.Table());
        }
        case FieldKind::Sequence: return CanDecode(static_cast<const SequenceType&>(type).Element());
        case FieldKind::Map: return CanDecode(static_cast<const MapType&>(type).Value());
        case FieldKind::Polymorphic: return true;
        default: return false;
    }
}
bool CanDecode(const FieldTable& table) {
    static std::unordered_map<const FieldTable*, bool> known;
    auto [found, isNew] = known.try_emplace(&table, true);  // true until known, because a record may contain records of its own type
    if (!isNew) return found->second;
    bool can = std::ranges::any_of(table.Fields(), [](const Field& field) { return CanDecode(*field.type); });
    return known[&table] = can;
}

class Decoder {
public:
    void DecodeTable(const FieldTable& table, void* record) {
        if (!CanDecode(table)) return;
        for (const Field& field : table.Fields()) Decode(*field.type, field.In(record));
    }

private:
    void Decode(const FieldType& type, void* at) {
        if (!CanDecode(type)) return;
        switch (type.kind) {
            case FieldKind::Record: return DecodeRecord(static_cast<const RecordType&>(type), at);
            case FieldKind::Sequence: {
                const auto& list = static_cast<const SequenceType&>(type);
                for (size_t i = 0; i < list.Count(at); ++i)
                    if (void* element = list.At(at, i)) Decode(list.Element(), element);
                return;
            }
            case FieldKind::Map: {
                const auto& map = static_cast<const MapType&>(type);
                return map.ForEach(at, [&](const void*, const void* value) { Decode(map.Value(), const_cast<void*>(value)); });
            }
            case FieldKind::Polymorphic: {
                PolymorphicRecord* record = static_cast<const PolymorphicType&>(type).Get(at);
                if (!record || !decoded_.insert(record).second) return;
                const RecordClass& kind = RecordClassOf(*record);
                return DecodeRecord(kind.type(), kind.address(record));
            }
            default: return;
        }
    }
    void DecodeRecord(const RecordType& type, void* at) {
        DecodeTable(type.Table(), at);
        type.AfterReading(at);
    }

    std::unordered_set<const PolymorphicRecord*> decoded_;
};

}  // namespace

void DecodeFields(const FieldTable& table, void* record) { Decoder().DecodeTable(table, record); }

FieldPlace FindField(const FieldTable& table, void* record, std::string_view path) {
    size_t end = std::min(path.find_first_of(".["), path.size());
    const Field* field = table.Find(path.substr(0, end));
    if (!field) return {};
    FieldPlace place{field->type, field->In(record)};
    path.remove_prefix(end);

    while (path.starts_with('[')) {
        size_t close = path.find(']');
        if (place.type->kind != FieldKind::Sequence || close == std::string_view::npos) return {};
        const auto& list = static_cast<const SequenceType&>(*place.type);
        auto index = ParseInteger(path.substr(1, close - 1));
        if (!index || *index < 0 || static_cast<size_t>(*index) >= list.Count(place.at)) return {};
        place = {&list.Element(), list.At(place.at, static_cast<size_t>(*index))};
        if (!place.at) return {};
        path.remove_prefix(close + 1);
    }
    if (path.empty()) return place;
    if (path[0] != '.' || place.type->kind != FieldKind::Record) return {};
    return FindField(static_cast<const RecordType&>(*place.type).Table(), place.at, path.substr(1));
}

}  // namespace engine

#include "engine/base/Fields.h"

#include <typeinfo>

#include "engine/base/Json.h"

namespace engine {

const Field* FieldTable::Find(std::string_view name) const {
    for (const Field& field : fields_)
        if (field.name == name) return &field;
    return nullptr;
}

void FieldList::AddOne(const char* at, const FieldType& type) {
    table_.fields_.push_back({"", static_cast<size_t>(at - origin_), &type, "", ""});
}

void FieldList::Name(size_t first, std::string_view names) {
    // `names` is the text of the macro's arguments: identifiers between commas.
    for (size_t i = first; i < table_.fields_.size(); ++i) {
        size_t comma = std::min(names.find(','), names.size());
        std::string_view name = names.substr(0, comma);
        name.remove_prefix(std::min(name.find_first_not_of(" \n\t"), name.size()));
        name = name.substr(0, name.find_last_not_of(" \n\t") + 1);
        table_.fields_[i].name = name;
        names.remove_prefix(std::min(comma + 1, names.size()));
    }
}

void FieldList::Key(std::string_view field, std::string_view key) {
    for (Field& listed : table_.fields_)
        if (listed.name == field) listed.key = key;
}

void FieldList::OmitDefault(std::string_view field) {
    for (Field& listed : table_.fields_)
        if (listed.name == field) listed.omitted = WriteFieldText(*listed.type, listed.In(origin_), {});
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

const RecordClass* FindRecordClass(const PolymorphicRecord& record) {
    for (const RecordClass& candidate : RecordClasses())
        if (*candidate.type == typeid(record)) return &candidate;
    return nullptr;
}

}  // namespace engine

// FIELDS: lists the fields of a type once, for all code that reads, writes, copies or animates them.
//
//     struct AccelerateConfig {
//         float accelerateTime = 0, accelerateZoom = 1;
//         FIELDS(accelerateTime, accelerateZoom)
//     };
//
// `FieldsOf<T>()` returns the table of these fields: the name, offset and type of each. Code that handles fields (JSON, templates, saves, animation
// clips, the content checker) works with this table, and is therefore written once for all records.
//
// A derived record names its base: `FIELDS_AND(Base, own, fields)`.
// A private member `opacity_` is the field "opacity". A list of `std::shared_ptr` to records is written like a list of records.
// Members that aren't listed are run-time state: they are never saved, and a copy begins with their defaults.
#pragma once

#include <array>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/base/Ref.h"

namespace engine {

enum class FieldKind {
    Boolean,
    Integer,
    Real,
    Text,
    Enumeration,
    Record,  ///< a struct with `FIELDS` of its own
    Sequence,  ///< list, set or fixed array
    Map,
    Polymorphic,  ///< a `std::shared_ptr` to a `PolymorphicRecord`; JSON also holds the class name
    Reference,  ///< a `Ref` to an object or component, or an `AssetRef`
};

/// Describes the C++ type of a field. To read or write a value, cast this to the subclass for `kind`, such as `IntegerType`, and pass the value's
/// address as `at`.
class FieldType {
public:
    const FieldKind kind;
    virtual ~FieldType() = default;

protected:
    explicit FieldType(FieldKind kind) : kind(kind) {}
};

/// One field of a record type: its name, its offset in the record and its type.
struct Field {
    std::string name;
    size_t offset;
    const FieldType* type;
    std::string key;  ///< another name for the field in JSON, given by `FieldList::Key`; empty: none
    /// The field's default value as JSON text, if the field is left out of the JSON while it has this value (`FieldList::OmitDefault`). Empty for all
    /// other fields.
    std::string omitted;

    const std::string& JsonKey() const { return key.empty() ? name : key; }
    void* In(void* record) const { return static_cast<char*>(record) + offset; }
    const void* In(const void* record) const { return static_cast<const char*>(record) + offset; }
};

/// The fields of one record type, as its `FIELDS` lists them. `FieldsOf<T>()` returns it.
class FieldTable {
public:
    const std::vector<Field>& Fields() const { return fields_; }
    const Field* Find(std::string_view name) const;

private:
    friend class FieldList;
    std::vector<Field> fields_;
};

// --- Field types by kind -------------------------------------------------------------------------------------------

class BooleanType : public FieldType {
public:
    BooleanType() : FieldType(FieldKind::Boolean) {}
    static bool& Value(void* at) { return *static_cast<bool*>(at); }
    static bool Value(const void* at) { return *static_cast<const bool*>(at); }
};

class IntegerType : public FieldType {
public:
    IntegerType() : FieldType(FieldKind::Integer) {}
    virtual int64_t Get(const void* at) const = 0;
    /// Writes the value to the integer at this address. If the integer's type is too small for it, returns false and changes nothing.
    [[nodiscard]] virtual bool Set(void* at, int64_t value) const = 0;
};

class RealType : public FieldType {
public:
    RealType(bool isSingle) : FieldType(FieldKind::Real), isSingle(isSingle) {}
    const bool isSingle;
    double Get(const void* at) const { return isSingle ? *static_cast<const float*>(at) : *static_cast<const double*>(at); }
    void Set(void* at, double value) const {
        if (isSingle) *static_cast<float*>(at) = static_cast<float>(value);
        else *static_cast<double*>(at) = value;
    }
};

class TextType : public FieldType {
public:
    TextType() : FieldType(FieldKind::Text) {}
    static std::string& Value(void* at) { return *static_cast<std::string*>(at); }
    static const std::string& Value(const void* at) { return *static_cast<const std::string*>(at); }
};

class EnumerationType : public FieldType {
public:
    EnumerationType(const EnumInfo& names, bool areFlags) : FieldType(FieldKind::Enumeration), names(names), areFlags(areFlags) {}
    const EnumInfo& names;
    const bool areFlags;
    virtual int64_t Get(const void* at) const = 0;
    virtual void Set(void* at, int64_t value) const = 0;
};

class RecordType : public FieldType {
public:
    RecordType() : FieldType(FieldKind::Record) {}
    virtual const FieldTable& Table() const = 0;
    /// True for small records, such as vectors and colours, that are written as the list of their values.
    virtual bool IsWrittenAsList() const = 0;
    /// True if JSON may contain only the value of the first field instead of the whole record: "gold" instead of { "name": "gold" }.
    virtual bool IsWrapper() const = 0;
    /// Reads a record that JSON contains as a text, such as "#FF0000" for a colour. Returns false if the text isn't valid.
    [[nodiscard]] virtual bool FromText(void* at, std::string_view text) const = 0;
    virtual bool HasTextForm() const = 0;
    virtual void BeforeWriting(void* at) const = 0;  ///< calls the record's `Encode`, if it has one, which prepares its fields
    virtual void AfterReading(void* at) const = 0;  ///< calls the record's `Decode`, if it has one; throws `std::invalid_argument` for bad values
    virtual bool HasDecode() const = 0;
};

class SequenceType : public FieldType {
public:
    SequenceType() : FieldType(FieldKind::Sequence) {}
    virtual const FieldType& Element() const = 0;
    virtual size_t Count(const void* at) const = 0;
    virtual const void* At(const void* at, size_t index) const = 0;
    /// Returns an element's address, through which the element may be changed. Null for sets, whose elements can't be changed.
    virtual void* At(void* at, size_t index) const = 0;
    virtual void Clear(void* at) const = 0;
    /// Adds an element. `fill` is called with the new element's address and sets its value. Returns false and adds nothing if `fill` returns false,
    /// if a set has the element already, or if this is a fixed array.
    [[nodiscard]] virtual bool Append(void* at, const std::function<bool(void* element)>& fill) const = 0;
    /// The number of elements of a fixed array; 0 for lists and sets.
    virtual size_t FixedCount() const = 0;
};

class MapType : public FieldType {
public:
    MapType() : FieldType(FieldKind::Map) {}
    virtual const FieldType& Key() const = 0;
    virtual const FieldType& Value() const = 0;
    virtual size_t Count(const void* at) const = 0;
    virtual void ForEach(const void* at, const std::function<void(const void* key, const void* value)>& visit) const = 0;
    virtual void Clear(void* at) const = 0;
    /// Adds an entry to the map at the address `at`. `fill` is called with the addresses of the new key and value, and sets both. Returns false and
    /// adds nothing if `fill` returns false, or if the map has the key already.
    [[nodiscard]] virtual bool Insert(void* at, const std::function<bool(void* key, void* value)>& fill) const = 0;
};

/// Base class of records that are stored with their class name, so that one field can hold records of several classes; see `REGISTER_RECORD`.
class PolymorphicRecord {
public:
    virtual ~PolymorphicRecord() = default;
};

class PolymorphicType : public FieldType {
public:
    PolymorphicType() : FieldType(FieldKind::Polymorphic) {}
    /// Returns the field's record; null if the field is empty.
    virtual PolymorphicRecord* Get(const void* at) const = 0;
    /// Makes the field point to this record. Other fields may point to the same record. False if the field can't hold records of this class.
    [[nodiscard]] virtual bool Set(void* at, std::shared_ptr<PolymorphicRecord> record) const = 0;
    virtual std::shared_ptr<PolymorphicRecord> GetShared(const void* at) const = 0;
};

class ReferenceType : public FieldType {
public:
    ReferenceType() : FieldType(FieldKind::Reference) {}
    virtual Handled* Get(const void* at) const = 0;
    /// Makes the field refer to `target`, which may be null. False if the target's class doesn't fit the field.
    [[nodiscard]] virtual bool Set(void* at, Handled* target) const = 0;
    /// Returns the type `T` of the field's `Ref<T>` or `AssetRef<T>`. The field can only refer to instances of this class.
    virtual const std::type_info& Target() const = 0;
    /// True for an `AssetRef`, which JSON holds as the asset's path; false for a `Ref` to an object or component.
    virtual bool IsAsset() const = 0;
};

/// Describes a class derived from `PolymorphicRecord`, so that its records can be created by the class name; see `REGISTER_RECORD`.
struct RecordClass {
    std::string name;
    const std::type_info* identity;
    std::function<std::shared_ptr<PolymorphicRecord>()> create;
    const RecordType& (*type)();
    /// Converts a pointer to the base class into the address that the functions of `type` expect.
    void* (*address)(PolymorphicRecord*);
};
/// Returns the description of the record class with this name; null if none is registered.
const RecordClass* FindRecordClass(std::string_view name);
/// Returns the description of the record's class. Throws `std::logic_error` if the class isn't registered.
const RecordClass& RecordClassOf(const PolymorphicRecord& record);
bool RegisterRecordClass(RecordClass record);

// --- Building the tables -------------------------------------------------------------------------------------------

template <class T>
const FieldType& FieldTypeOf();

/// Collects the fields of a record type for its `FieldTable`. Usually `FIELDS` does this. To rename a field in JSON (`Key`), or to leave it out while
/// it has its default value (`OmitDefault`), write a function `ListFields(FieldList&)` instead, which first calls `Add`.
class FieldList {
public:
    FieldList(FieldTable& table, const void* origin) : table_(table), origin_(static_cast<const char*>(origin)) {}

    template <class... F>
    void Add(std::string_view names, F&... fields) {
        [[maybe_unused]] size_t first = table_.fields_.size();
        (AddOne(reinterpret_cast<const char*>(&fields), FieldTypeOf<F>()), ...);
        Name(first, names);
    }
    /// Gives a field another name in JSON.
    void Key(std::string_view field, std::string_view key);
    /// Leaves a field out of the JSON while it has its default value. Use it for a field that is added to an existing record: JSON texts that were
    /// stored and hashed before then stay the same.
    void OmitDefault(std::string_view field);

private:
    void AddOne(const char* at, const FieldType& type);
    void Name(size_t first, std::string_view names);
    Field& Listed(std::string_view name);

    FieldTable& table_;
    const char* origin_;
};

template <class T>
concept HasFields = requires(T& record, FieldList& list) { record.ListFields(list); };

template <HasFields T>
const FieldTable& FieldsOf() {
    static const FieldTable table = [] {
        FieldTable built;
        auto instance = std::make_unique<T>();
        FieldList list(built, instance.get());
        instance->ListFields(list);
        return built;
    }();
    return table;
}

// Lists the fields of the class in which it stands, for reading, writing and copying. It defines a template, so that the list is only compiled in
// sources that use it, not wherever the header is included.
#define FIELDS(...)                                             \
    template <class List>                                       \
    void ListFields(List& fieldList) {                          \
        fieldList.Add(#__VA_ARGS__ __VA_OPT__(, ) __VA_ARGS__); \
    }
/// `FIELDS` for a derived class: lists the fields of `Base` and then its own, for reading, writing and copying.
#define FIELDS_AND(Base, ...)                                   \
    template <class List>                                       \
    void ListFields(List& fieldList) {                          \
        Base::ListFields(fieldList);                            \
        fieldList.Add(#__VA_ARGS__ __VA_OPT__(, ) __VA_ARGS__); \
    }
/// Lists the fields of a small record that JSON holds as the list of its values, such as [1, 2] for a vector.
#define LIST_FIELDS(...)                             \
    static constexpr bool IS_WRITTEN_AS_LIST = true; \
    FIELDS(__VA_ARGS__)

/// In a .cpp file: lets records of a class derived from `PolymorphicRecord` be read, written and copied.
#define REGISTER_RECORD(Class)                                                                                                     \
    [[maybe_unused]] static const bool registered##Class = ::engine::RegisterRecordClass(                                          \
        {#Class, &typeid(Class), [] { return std::make_shared<Class>(); },                                                         \
         []() -> const ::engine::RecordType& { return static_cast<const ::engine::RecordType&>(::engine::FieldTypeOf<Class>()); }, \
         [](::engine::PolymorphicRecord* record) -> void* { return dynamic_cast<Class*>(record); }});

// --- Copying and finding fields ------------------------------------------------------------------------------------

/// Copies the values of all fields that `FIELDS` lists; other members of `to` stay as they are. `redirect`, if set, is called with the target of each
/// reference and returns the target for the copy. So a copied tree can refer to its own objects.
void CopyFields(const FieldTable& table, void* to, const void* from, const std::function<Handled*(Handled*)>& redirect = nullptr);

/// Calls `Decode` for all records inside `record` that have this function, but not for `record` itself. In `Decode` a record checks its new values,
/// or prepares what depends on them. Reading from JSON calls `Decode` by itself; after `CopyFields`, call this function.
void DecodeFields(const FieldTable& table, void* record);

/// The type and the address of a field.
struct FieldPlace {
    const FieldType* type = nullptr;
    void* at = nullptr;
};
/// Finds a field by its path, such as "color.a" or "keys[2].value". If there is none, `type` is null.
[[nodiscard]] FieldPlace FindField(const FieldTable& table, void* record, std::string_view path);

}  // namespace engine

#include "engine/base/FieldTypes.h"

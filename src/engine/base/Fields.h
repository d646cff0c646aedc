// One list of fields a type, many readers.
//
//     struct AccelerateConfig {
//         float accelerateTime = 0, accelerateZoom = 1;
//         FIELDS(accelerateTime, accelerateZoom)
//     };
//
// `FieldsOf<T>()` is a static table of {name, offset, type}, built once from a default instance. A field's type is
// described by one object for each C++ type, so a reader (JSON, templates, saves, animation clips, values by name, the
// content checker) is written once against `FieldType` and adds no code for each record.
//
// A derived record names its base: `FIELDS_AND(Base, own, fields)`.
// A private member `opacity_` is the field "opacity". A list of shared records is written like a list of records.
// Fields not listed are run-time state: fresh in every copy, never saved.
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
    Record,     ///< has a table of its own
    Sequence,   ///< list, set or fixed array
    Map,
    Polymorphic,  ///< owned record of some derived class, stored with its class name
    Reference,  ///< to an object or component (weak) or to an asset (owning)
};

/// What can be done with a value of one C++ type, given its address. Cast to the class that belongs to `kind`.
class FieldType {
public:
    const FieldKind kind;
    virtual ~FieldType() = default;

protected:
    explicit FieldType(FieldKind kind) : kind(kind) {}
};

struct Field {
    std::string name;
    size_t offset;
    const FieldType* type;
    std::string key;  ///< the name in JSON where it differs from `name`, else empty
    std::string omitted;  ///< JSON text with which the field is left out of what is written; empty: always written

    const std::string& JsonKey() const { return key.empty() ? name : key; }
    void* In(void* record) const { return static_cast<char*>(record) + offset; }
    const void* In(const void* record) const { return static_cast<const char*>(record) + offset; }
};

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
    /// False when the value does not fit.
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
    /// Small records (vectors, colours) are written as the list of their values.
    virtual bool IsWrittenAsList() const = 0;
    /// Wrappers (a value with overrides) may be written as their first field alone.
    virtual bool IsWrapper() const = 0;
    /// Records with a text form (colours) may be written so in content. False: not understood.
    [[nodiscard]] virtual bool FromText(void* at, std::string_view text) const = 0;
    virtual bool HasTextForm() const = 0;
    virtual void BeforeWriting(void* at) const = 0;  ///< calls the record's `Encode`, if it has one
    virtual void AfterReading(void* at) const = 0;   ///< calls the record's `Decode`, if it has one; `std::invalid_argument` refuses what was read
    virtual bool HasDecode() const = 0;
};

class SequenceType : public FieldType {
public:
    SequenceType() : FieldType(FieldKind::Sequence) {}
    virtual const FieldType& Element() const = 0;
    virtual size_t Count(const void* at) const = 0;
    virtual const void* At(const void* at, size_t index) const = 0;
    /// Null for sets, whose elements cannot change.
    virtual void* At(void* at, size_t index) const = 0;
    virtual void Clear(void* at) const = 0;
    /// Makes an element, lets `fill` write it, adds it. False when `fill` says so, or when there is no room for it
    /// (a full array, an element that the set has already).
    [[nodiscard]] virtual bool Append(void* at, const std::function<bool(void* element)>& fill) const = 0;
    /// Number of elements of a fixed array, else 0.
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
    /// Makes a pair, lets `fill` write it, adds it. False when `fill` says so or when the key is there already.
    [[nodiscard]] virtual bool Insert(void* at, const std::function<bool(void* key, void* value)>& fill) const = 0;
};

/// Base of records that are stored with their class name; see `REGISTER_RECORD`.
class PolymorphicRecord {
public:
    virtual ~PolymorphicRecord() = default;
};

class PolymorphicType : public FieldType {
public:
    PolymorphicType() : FieldType(FieldKind::Polymorphic) {}
    /// Null when the field is empty.
    virtual PolymorphicRecord* Get(const void* at) const = 0;
    /// Takes the record over; one record given twice is shared. False when it is of a class that does not fit.
    [[nodiscard]] virtual bool Set(void* at, std::shared_ptr<PolymorphicRecord> record) const = 0;
    virtual std::shared_ptr<PolymorphicRecord> GetShared(const void* at) const = 0;
};

class ReferenceType : public FieldType {
public:
    ReferenceType() : FieldType(FieldKind::Reference) {}
    virtual Handled* Get(const void* at) const = 0;
    /// False when the target is of a class that does not fit. Null always fits.
    [[nodiscard]] virtual bool Set(void* at, Handled* target) const = 0;
    /// The class that the target must have.
    virtual const std::type_info& Target() const = 0;
    /// True for `AssetRef`: written as a path, keeps its target loaded.
    virtual bool IsAsset() const = 0;
};

/// Every class that a `PolymorphicRecord` field may hold, by name.
struct RecordClass {
    std::string name;
    const std::type_info* identity;
    std::function<std::shared_ptr<PolymorphicRecord>()> create;
    const RecordType& (*type)();
    /// From the shared base to the address that the type's operations take.
    void* (*address)(PolymorphicRecord*);
};
const RecordClass* FindRecordClass(std::string_view name);
/// Every class that is saved or copied must have been registered: throws `std::logic_error`.
const RecordClass& RecordClassOf(const PolymorphicRecord& record);
bool RegisterRecordClass(RecordClass record);

// --- Building the tables -------------------------------------------------------------------------------------------

template <class T>
const FieldType& FieldTypeOf();

/// Collects the fields of a default instance; see `FIELDS`.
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
    /// Leaves a field out of the JSON while it has its default: for fields added after texts were stored and hashed.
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

// Templates, so that a list compiles only in the sources that ask for it, and not wherever the header is included.
#define FIELDS(...)                                             \
    template <class List>                                       \
    void ListFields(List& fieldList) {                          \
        fieldList.Add(#__VA_ARGS__ __VA_OPT__(, ) __VA_ARGS__); \
    }
#define FIELDS_AND(Base, ...)                                   \
    template <class List>                                       \
    void ListFields(List& fieldList) {                          \
        Base::ListFields(fieldList);                            \
        fieldList.Add(#__VA_ARGS__ __VA_OPT__(, ) __VA_ARGS__); \
    }
/// For small records whose JSON form is the list of their values.
#define LIST_FIELDS(...)                             \
    static constexpr bool IS_WRITTEN_AS_LIST = true; \
    FIELDS(__VA_ARGS__)

#define REGISTER_RECORD(Class)                                                                                                     \
    [[maybe_unused]] static const bool registered##Class = ::engine::RegisterRecordClass(                                          \
        {#Class, &typeid(Class), [] { return std::make_shared<Class>(); },                                                         \
         []() -> const ::engine::RecordType& { return static_cast<const ::engine::RecordType&>(::engine::FieldTypeOf<Class>()); }, \
         [](::engine::PolymorphicRecord* record) -> void* { return dynamic_cast<Class*>(record); }});

// --- Readers for everybody -----------------------------------------------------------------------------------------

/// Deep copy by field lists: unlisted state of the target stays as it is. References are passed through `redirect`
/// (null: copied as they are), which lets a copied tree refer into itself.
void CopyFields(const FieldTable& table, void* to, const void* from, const std::function<Handled*(Handled*)>& redirect = nullptr);

/// Calls `Decode` of every record in these fields, inner ones first, as reading them does. For copies, once they are whole.
void DecodeFields(const FieldTable& table, void* record);

/// A field by its name path, "color.a" or "keys[2].value"; null type when there is none.
struct FieldPlace {
    const FieldType* type = nullptr;
    void* at = nullptr;
};
[[nodiscard]] FieldPlace FindField(const FieldTable& table, void* record, std::string_view path);

}  // namespace engine

#include "engine/base/FieldTypes.h"

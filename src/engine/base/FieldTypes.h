// Implements `FieldTypeOf<T>()` with one small class for each family of C++ types. Include Fields.h instead, which includes this file.
#pragma once

#include <algorithm>
#include <limits>
#include <map>
#include <unordered_map>

#include "engine/base/AssetRef.h"
#include "engine/base/Collections.h"

namespace engine::detail {

template <class T>
class IntegerTypeOf final : public IntegerType {
public:
    int64_t Get(const void* at) const override { return static_cast<int64_t>(*static_cast<const T*>(at)); }
    bool Set(void* at, int64_t value) const override {
        if (!std::in_range<T>(value)) return false;
        *static_cast<T*>(at) = static_cast<T>(value);
        return true;
    }
};

template <class T>
class EnumerationTypeOf final : public EnumerationType {
public:
    EnumerationTypeOf() : EnumerationType(EnumOf<T>(), FlagEnum<T>) {}
    int64_t Get(const void* at) const override { return static_cast<int64_t>(*static_cast<const T*>(at)); }
    void Set(void* at, int64_t value) const override { *static_cast<T*>(at) = static_cast<T>(value); }
};

template <class T>
class RecordTypeOf final : public RecordType {
public:
    const FieldTable& Table() const override { return FieldsOf<T>(); }
    bool IsWrittenAsList() const override {
        if constexpr (requires { T::IS_WRITTEN_AS_LIST; }) return T::IS_WRITTEN_AS_LIST;
        return false;
    }
    bool IsWrapper() const override {
        return requires { T::IS_WRAPPER; };
    }
    bool HasTextForm() const override {
        return requires { T::HAS_TEXT_FORM; };
    }
    bool FromText(void* at, std::string_view text) const override {
        if constexpr (requires { T::HAS_TEXT_FORM; }) return T::FromText(text, *static_cast<T*>(at));
        return false;
    }
    void BeforeWriting(void* at) const override {
        if constexpr (requires(T& record) { record.Encode(); }) static_cast<T*>(at)->Encode();
    }
    void AfterReading(void* at) const override {
        if constexpr (requires(T& record) { record.Decode(); }) static_cast<T*>(at)->Decode();
    }
    bool HasDecode() const override {
        return requires(T& record) { record.Decode(); };
    }
};

template <class T>
class VectorTypeOf final : public SequenceType {
    using Element_ = typename T::value_type;
    static T& Of(void* at) { return *static_cast<T*>(at); }
    static const T& Of(const void* at) { return *static_cast<const T*>(at); }

public:
    const FieldType& Element() const override { return FieldTypeOf<Element_>(); }
    size_t Count(const void* at) const override { return Of(at).size(); }
    const void* At(const void* at, size_t index) const override {
        static_assert(!std::is_same_v<Element_, bool>, "use std::vector<uint8_t>: the elements of std::vector<bool> have no addresses");
        return &Of(at)[index];
    }
    void* At(void* at, size_t index) const override { return &Of(at)[index]; }
    void Clear(void* at) const override { Of(at).clear(); }
    bool Append(void* at, const std::function<bool(void*)>& fill) const override {
        Element_ element{};
        if (!fill(&element)) return false;
        Of(at).push_back(std::move(element));
        return true;
    }
    size_t FixedCount() const override { return 0; }
};

/// Describes fields that are a list of `std::shared_ptr` to records. Other code can then keep a record while the list changes. JSON shows such a
/// field as a list of records. None of the pointers may be null.
template <class E>
class SharedRecordsTypeOf final : public SequenceType {
    using List = std::vector<std::shared_ptr<E>>;

public:
    const FieldType& Element() const override { return FieldTypeOf<E>(); }
    size_t Count(const void* at) const override { return static_cast<const List*>(at)->size(); }
    const void* At(const void* at, size_t index) const override { return (*static_cast<const List*>(at))[index].get(); }
    void* At(void* at, size_t index) const override { return (*static_cast<List*>(at))[index].get(); }
    void Clear(void* at) const override { static_cast<List*>(at)->clear(); }
    bool Append(void* at, const std::function<bool(void*)>& fill) const override {
        auto record = std::make_shared<E>();
        if (!fill(record.get())) return false;
        static_cast<List*>(at)->push_back(std::move(record));
        return true;
    }
    size_t FixedCount() const override { return 0; }
};

template <class T, size_t N>
class ArrayTypeOf final : public SequenceType {
    static std::array<T, N>& Of(void* at) { return *static_cast<std::array<T, N>*>(at); }

public:
    const FieldType& Element() const override { return FieldTypeOf<T>(); }
    size_t Count(const void*) const override { return N; }
    const void* At(const void* at, size_t index) const override { return &Of(const_cast<void*>(at))[index]; }
    void* At(void* at, size_t index) const override { return &Of(at)[index]; }
    void Clear(void*) const override {}
    bool Append(void*, const std::function<bool(void*)>&) const override { return false; }  // set its elements by `At`
    size_t FixedCount() const override { return N; }
};

template <class T>
class SetTypeOf final : public SequenceType {
    using Element_ = typename T::key_type;

public:
    const FieldType& Element() const override { return FieldTypeOf<Element_>(); }
    size_t Count(const void* at) const override { return static_cast<const T*>(at)->size(); }
    const void* At(const void* at, size_t index) const override { return &(*static_cast<const T*>(at))[index]; }
    void* At(void*, size_t) const override { return nullptr; }
    void Clear(void* at) const override { static_cast<T*>(at)->Clear(); }
    bool Append(void* at, const std::function<bool(void*)>& fill) const override {
        Element_ element{};
        return fill(&element) && static_cast<T*>(at)->Add(element);
    }
    size_t FixedCount() const override { return 0; }
};

template <class T>
class OrderedMapTypeOf final : public MapType {
    using Key_ = typename T::key_type;
    using Value_ = typename T::mapped_type;

public:
    const FieldType& Key() const override { return FieldTypeOf<Key_>(); }
    const FieldType& Value() const override { return FieldTypeOf<Value_>(); }
    size_t Count(const void* at) const override { return static_cast<const T*>(at)->size(); }
    void ForEach(const void* at, const std::function<void(const void*, const void*)>& visit) const override {
        for (const auto& [key, value] : *static_cast<const T*>(at)) visit(&key, &value);
    }
    void Clear(void* at) const override { static_cast<T*>(at)->Clear(); }
    bool Insert(void* at, const std::function<bool(void*, void*)>& fill) const override {
        Key_ key{};
        Value_ value{};
        return fill(&key, &value) && static_cast<T*>(at)->Add(key, std::move(value));
    }
};

template <class T>
class PolymorphicTypeOf final : public PolymorphicType {
    static std::shared_ptr<T>& Of(const void* at) { return *static_cast<std::shared_ptr<T>*>(const_cast<void*>(at)); }

public:
    PolymorphicRecord* Get(const void* at) const override { return Of(at).get(); }
    std::shared_ptr<PolymorphicRecord> GetShared(const void* at) const override { return Of(at); }
    bool Set(void* at, std::shared_ptr<PolymorphicRecord> record) const override {
        auto fitting = std::dynamic_pointer_cast<T>(record);
        if (record && !fitting) return false;
        Of(at) = std::move(fitting);
        return true;
    }
};

template <class R, class T, bool ASSET>
class ReferenceTypeOf final : public ReferenceType {
public:
    Handled* Get(const void* at) const override {
        return dynamic_cast<Handled*>(const_cast<std::remove_const_t<T>*>(static_cast<const R*>(at)->Get()));
    }
    bool Set(void* at, Handled* target) const override {
        T* fitting = dynamic_cast<T*>(target);
        if (target && !fitting) return false;
        *static_cast<R*>(at) = fitting;
        return true;
    }
    const std::type_info& Target() const override { return typeid(T); }
    bool IsAsset() const override { return ASSET; }
};

/// Chooses the `FieldType` for a C++ type that is neither a boolean, a number, a text nor an enumeration. Specialise it for a container of your own.
template <class T>
struct FieldTypeFor {
    static_assert(HasFields<T>, "a field's type needs FIELDS, ENUM_NAMES or a FieldTypeFor of its own");
    static auto Make() { return RecordTypeOf<T>(); }
};
template <class E>
struct FieldTypeFor<std::vector<E>> {
    static auto Make() { return VectorTypeOf<std::vector<E>>(); }
};
template <class E>
    requires(!std::is_base_of_v<PolymorphicRecord, E>)
struct FieldTypeFor<std::vector<std::shared_ptr<E>>> {
    static auto Make() { return SharedRecordsTypeOf<E>(); }
};
template <class E, size_t N>
struct FieldTypeFor<std::array<E, N>> {
    static auto Make() { return ArrayTypeOf<E, N>(); }
};
template <class K, class H>
struct FieldTypeFor<OrderedSet<K, H>> {
    static auto Make() { return SetTypeOf<OrderedSet<K, H>>(); }
};
template <class K, class V, class H>
struct FieldTypeFor<OrderedMap<K, V, H>> {
    static auto Make() { return OrderedMapTypeOf<OrderedMap<K, V, H>>(); }
};
template <class E>
struct FieldTypeFor<std::shared_ptr<E>> {
    static auto Make() { return PolymorphicTypeOf<E>(); }
};
template <class E>
struct FieldTypeFor<Ref<E>> {
    static auto Make() { return ReferenceTypeOf<Ref<E>, E, false>(); }
};
template <class E>
struct FieldTypeFor<AssetRef<E>> {
    static auto Make() { return ReferenceTypeOf<AssetRef<E>, E, true>(); }
};

template <class T>
auto MakeFieldType() {
    if constexpr (std::is_same_v<T, bool>) return BooleanType();
    else if constexpr (std::is_integral_v<T>) return IntegerTypeOf<T>();
    else if constexpr (std::is_floating_point_v<T>) return RealType(sizeof(T) == sizeof(float));
    else if constexpr (std::is_same_v<T, std::string>) return TextType();
    else if constexpr (NamedEnum<T>) return EnumerationTypeOf<T>();
    else return FieldTypeFor<T>::Make();
}

}  // namespace engine::detail

namespace engine {

template <class T>
const FieldType& FieldTypeOf() {
    static const auto type = detail::MakeFieldType<T>();
    return type;
}

}  // namespace engine

// A set of pages (states) of one `FController`. The empty set stands for all pages. Templates write it as a list of page indices.
#pragma once

#include <array>
#include <bit>
#include <cstdint>

#include "engine/base/Fields.h"

namespace Lumora {

struct FSelectedPages {
    static constexpr int MAX_PAGES = 32;

    uint32_t selectID = 0;  ///< the `FPage::pageID` bits of all pages in the set; 0: all pages

    bool IsAnyPage() const { return selectID == 0; }
    bool Contains(uint32_t pageID) const { return (selectID & pageID) == pageID; }
    bool operator==(const FSelectedPages&) const = default;
};

}  // namespace Lumora

namespace engine::detail {

template <>
struct FieldTypeFor<Lumora::FSelectedPages> {
    class Type final : public SequenceType {
        static constexpr auto INDICES = [] {
            std::array<int, Lumora::FSelectedPages::MAX_PAGES> indices{};
            for (int i = 0; i < Lumora::FSelectedPages::MAX_PAGES; ++i) indices[static_cast<size_t>(i)] = i;
            return indices;
        }();
        static uint32_t& Of(void* at) { return static_cast<Lumora::FSelectedPages*>(at)->selectID; }

    public:
        const FieldType& Element() const override { return FieldTypeOf<int>(); }
        size_t Count(const void* at) const override {
            return static_cast<size_t>(std::popcount(static_cast<const Lumora::FSelectedPages*>(at)->selectID));
        }
        const void* At(const void* at, size_t index) const override {
            uint32_t rest = static_cast<const Lumora::FSelectedPages*>(at)->selectID;
            while (index-- > 0) rest &= rest - 1;
            return &INDICES[static_cast<size_t>(std::countr_zero(rest))];
        }
        void* At(void*, size_t) const override { return nullptr; }
        void Clear(void* at) const override { Of(at) = 0; }
        bool Append(void* at, const std::function<bool(void*)>& fill) const override {
            int index = -1;
            if (!fill(&index) || index < 0 || index >= Lumora::FSelectedPages::MAX_PAGES) return false;
            uint32_t page = uint32_t(1) << index;
            if (Of(at) & page) return false;
            Of(at) |= page;
            return true;
        }
        size_t FixedCount() const override { return 0; }
    };
    static auto Make() { return Type(); }
};

}  // namespace engine::detail

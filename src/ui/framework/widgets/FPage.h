// One page of a controller. Written in templates as its name alone; its place in the list gives it its index.
#pragma once

#include <cstdint>
#include <vector>

#include "ui/framework/core/FText.h"

namespace Lumora {

struct FPage {
    int pageIndex = 0;
    uint32_t pageID = 0;  ///< one bit; 0 for the invalid page
    FText pageNameText, pageDescText;

    static const FPage invalidPage;

    FPage() = default;
    explicit FPage(int index, FText name = {}, FText desc = {})
        : pageIndex(index), pageID(uint32_t(1) << (static_cast<uint32_t>(index) % 32)), pageNameText(name), pageDescText(desc) {}

    bool IsValid() const { return pageID != 0; }
    bool operator==(const FPage& other) const { return pageID == other.pageID; }

    static constexpr bool IS_WRAPPER = true;
    FIELDS(pageNameText, pageDescText)

    // --- What controllers of well-known names have, the first page at `startIndex` ---
    using Pages = std::vector<FPage>;
    static Pages BaseButtonPages(int startIndex);  ///< these three depend on how the player points
    static Pages SelectedButtonPages(int startIndex);
    static Pages SelectedContentPages(int startIndex);
    static Pages ExpandPages(int startIndex);
    static Pages SortPages(int startIndex);
    static Pages ActivePages(int startIndex);
    static Pages PlatformPages(int startIndex);
    static Pages LocalizationPages(int startIndex);
    static Pages RedDotPages(int startIndex);
    static Pages DirectionPages(int startIndex);
};

inline const FPage FPage::invalidPage;

}  // namespace Lumora

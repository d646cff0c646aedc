// One page, that is one named state, of an `FController`, such as "normal" or "pressed". Templates write only its name, as a plain text. Its index is
// its position in the controller's list.
#pragma once

#include <cstdint>
#include <vector>

#include "ui/core/FText.h"

namespace Lumora {

struct FPage {
    int pageIndex = 0;
    uint32_t pageID = 0;  ///< a single bit that stands for this page (state) in an `FSelectedPages`, a set of pages; 0: not a valid page
    FText pageNameText, pageDescText;

    static const FPage invalidPage;

    FPage() = default;
    explicit FPage(int index, FText name = {}, FText desc = {})
        : pageIndex(index), pageID(uint32_t(1) << (static_cast<uint32_t>(index) % 32)), pageNameText(name), pageDescText(desc) {}

    bool IsValid() const { return pageID != 0; }
    bool operator==(const FPage& other) const { return pageID == other.pageID; }

    static constexpr bool IS_WRAPPER = true;
    FIELDS(pageNameText, pageDescText)

    // --- The pages of controllers with well-known names; the first page gets the index `startIndex` ---
    using Pages = std::vector<FPage>;
    /// Returns the states of a simple button, numbered from `startIndex`: normal, pressed, highlight, focus, disabled. Without highlight and focus if
    /// `UIConfig::interactivePlatform` is `Mobile`.
    static Pages BaseButtonPages(int startIndex);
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

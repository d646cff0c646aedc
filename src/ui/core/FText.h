// A text that is stored as its hash. For names that are often compared but seldom read, such as the names of an `FController` and its states.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/Fields.h"

namespace Lumora {

class FText {
public:
    FText() = default;  ///< the empty text
    explicit FText(std::string_view text);

    /// Looks the text up by its hash, since an `FText` stores nothing else. If two texts have the same hash, returns the one that was created later.
    const std::string& Text() const;
    int32_t TextHash() const { return entityID; }
    bool IsEmpty() const { return entityID == 0; }
    bool operator==(const FText&) const = default;

    int32_t entityID = 0;  ///< the text's hash, from `Utils::GetFNV1aHashCode`; 0 for the empty text

    static constexpr bool HAS_TEXT_FORM = true;
    [[nodiscard]] static bool FromText(std::string_view text, FText& value);
    FIELDS(entityID)
};

/// All texts from which an `FText` was made, by their hash. If two texts have the same hash, the later one replaces the first.
class FTextPool {
public:
    static int32_t StoreText(std::string_view text);
    /// Returns the text that `StoreText` stored under the hash `entityID`; empty if there is none.
    static const std::string& GetStoredText(int32_t entityID);
    /// Returns the pairs of different texts that have the same hash, one pair a line. For the content checker.
    static const std::string& Clashes();
};

}  // namespace Lumora

template <>
struct std::hash<Lumora::FText> {
    size_t operator()(Lumora::FText text) const { return static_cast<size_t>(text.entityID); }
};

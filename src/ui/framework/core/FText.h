// Texts as numbers: controllers, pages and remarks are compared far more often than they are read.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/Fields.h"

namespace Lumora {

class FText {
public:
    FText() = default;  ///< the empty text
    explicit FText(std::string_view text);

    /// As it was given; the text of all whose number this is.
    const std::string& Text() const;
    int32_t TextHash() const { return entityID; }
    bool IsEmpty() const { return entityID == 0; }
    bool operator==(const FText&) const = default;

    int32_t entityID = 0;  ///< see `Utils::GetFNV1aHashCode`

    static constexpr bool HAS_TEXT_FORM = true;
    [[nodiscard]] static bool FromText(std::string_view text, FText& value);
    FIELDS(entityID)
};

/// Every text that was ever an `FText`. Two with the same number are one, and the later spelling stays.
class FTextPool {
public:
    static int32_t StoreText(std::string_view text);
    /// Empty for a number that nobody stored.
    static const std::string& GetStoredText(int32_t entityID);
    /// Two different texts that got the same number, one pair a line; for the content checker.
    static const std::string& Clashes();
};

}  // namespace Lumora

template <>
struct std::hash<Lumora::FText> {
    size_t operator()(Lumora::FText text) const { return static_cast<size_t>(text.entityID); }
};

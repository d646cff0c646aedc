// Reads and writes records as JSON files, and lists and maps as short texts.
//
// A file holds one record, as plain JSON or packed (gzip and Base64). It is looked for in the data folder first, then in the content that
// is shipped with the game. If the first copy is damaged, the second one is used.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/base/Json.h"
#include "engine/base/PackedText.h"
#include "engine/base/Text.h"
#include "engine/system/Files.h"

namespace Vantorel {

class SerializeUtil {
public:
    /// Returns a file's text; empty, with an error in the log, if it can't be read. A `timeout` of 0 or less always fails; it has no other
    /// effect.
    static std::string LoadJson(engine::FileRoot root, std::string_view path, float timeout = 2.5f);

    /// Reads a JSON file into `object`. Fields that the file doesn't contain keep their values. Returns false, with an error in the log, if the file
    /// is missing or damaged.
    template <class T>
    [[nodiscard]] static bool TryLoadJsonObject(std::string_view file, T& object) {
        return TryLoad(file, Form::Plain, object);
    }
    /// Does the same as `TryLoadJsonObject`, for a packed file (gzip and Base64).
    template <class T>
    [[nodiscard]] static bool TryLoadZipObject(std::string_view file, T& object) {
        return TryLoad(file, Form::Packed, object);
    }
    /// Writes `object` as a JSON file. `path` is relative to the data folder. Returns false if that fails.
    template <class T>
    [[nodiscard]] static bool SaveJson(std::string_view path, const T& object) {
        return engine::WriteSafely(path, engine::WriteJsonText(object));
    }
    /// Does the same as `SaveJson`, but packs the file (gzip and Base64).
    template <class T>
    [[nodiscard]] static bool SaveZip(std::string_view path, const T& object) {
        return engine::WriteSafely(path, engine::Pack(engine::WriteJsonText(object)));
    }

    static std::string CompressString(std::string_view text) { return engine::Pack(text); }
    static std::string DecompressString(std::string_view text) { return engine::Unpack(text, "packed text"); }

    /// Returns a list as text, such as "3;4". `text` converts an element; the result must not contain the separator.
    template <class List, class F>
    static std::string Encode(const List& list, F&& text, char separator) {
        std::string result;
        for (const auto& element : list) {
            if (!result.empty()) result += separator;
            result += text(element);
        }
        return result;
    }
    /// Returns a map as text, such as "3:10;7:2". Keys and values must not contain a separator.
    template <class Map, class K, class V>
    static std::string Encode(const Map& map, K&& keyText, V&& valueText, char pairSeparator, char entrySeparator) {
        return Encode(map, [&](const auto& entry) { return keyText(entry.first) + pairSeparator + valueText(entry.second); }, entrySeparator);
    }
    /// Splits a text such as "3;4" and calls `add` for each element. Empty elements are skipped.
    static void Decode(std::string_view text, char separator, const std::function<void(const std::string&)>& add);
    /// Splits a text such as "3:10;7:2" and calls `add` for each pair. Pairs without a key or a value are skipped. A key that occurs twice is passed
    /// twice.
    static void Decode(std::string_view text, char pairSeparator, char entrySeparator,
                       const std::function<void(const std::string& key, const std::string& value)>& add);
    /// Returns the whole number that a text contains; throws if it contains anything else.
    static int ToNumber(const std::string& text);

private:
    enum class Form { Plain, Packed };
    /// Reads a file from the data folder or, if `read` throws because that copy is damaged, from the content that is shipped with the game. Returns
    /// false if no copy could be read.
    static bool TryCopies(std::string_view file, Form form, const std::function<void(std::string_view text)>& read);
    template <class T>
    static bool TryLoad(std::string_view file, Form form, T& object) {
        return TryCopies(file, form, [&](std::string_view text) {
            T whole = object;  // so that `object` keeps nothing of a damaged copy
            engine::ReadJsonText(text, whole, engine::ReadRules::FETCHED, file);
            object = std::move(whole);
        });
    }
};

}  // namespace Vantorel

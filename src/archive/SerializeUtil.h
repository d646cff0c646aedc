// Reads and writes objects as JSON files, and converts lists and maps to short texts and back.
//
// A file holds one object, as plain JSON or packed (gzip and Base64). A file is read from the data folder or, if it is missing or damaged there,
// from the content that is shipped with the game.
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
    /// Returns a file's text; empty, with an error in the log, if it can't be read. `timeout`: has no purpose, leave it at its default.
    static std::string LoadJson(engine::FileRoot root, std::string_view path, float timeout = 2.5f);

    /// Reads a JSON file into `object`: from the data folder or, if it is missing or damaged there, from the content that is shipped with the game.
    /// Fields that the file does not contain keep their values. If neither file can be read, returns false and leaves `object` as it is.
    template <class T>
    [[nodiscard]] static bool TryLoadJsonObject(std::string_view file, T& object) {
        return TryLoad(file, Form::Plain, object);
    }
    /// Reads a packed JSON file (gzip and Base64) into `object`; otherwise the same as `TryLoadJsonObject`.
    template <class T>
    [[nodiscard]] static bool TryLoadZipObject(std::string_view file, T& object) {
        return TryLoad(file, Form::Packed, object);
    }
    /// Writes `object` as a JSON file. `path` is relative to the data folder. Returns false if that fails.
    template <class T>
    [[nodiscard]] static bool SaveJson(std::string_view path, const T& object) {
        return engine::WriteSafely(path, engine::WriteJsonText(object));
    }
    /// Writes `object` as a packed JSON file (gzip and Base64). `path` is relative to the data folder. Returns false if that fails.
    template <class T>
    [[nodiscard]] static bool SaveZip(std::string_view path, const T& object) {
        return engine::WriteSafely(path, engine::Pack(engine::WriteJsonText(object)));
    }

    static std::string CompressString(std::string_view text) { return engine::Pack(text); }
    static std::string DecompressString(std::string_view text) { return engine::Unpack(text, "packed text"); }

    /// Returns a list as text, such as "3;4". `text` is a function that converts an element to text, which must not contain the separator.
    template <class List, class F>
    static std::string Encode(const List& list, F&& text, char separator) {
        std::string result;
        for (const auto& element : list) {
            if (!result.empty()) result += separator;
            result += text(element);
        }
        return result;
    }
    /// Returns a map as text, such as "3:10;7:2". `pairSeparator` (here ':') stands between key and value, `entrySeparator` (here ';') between the
    /// pairs. `keyText` and `valueText` are functions that convert a key and a value to text, which must not contain a separator.
    template <class Map, class K, class V>
    static std::string Encode(const Map& map, K&& keyText, V&& valueText, char pairSeparator, char entrySeparator) {
        return Encode(map, [&](const auto& entry) { return keyText(entry.first) + pairSeparator + valueText(entry.second); }, entrySeparator);
    }
    /// Splits a text such as "3;4" and calls `add` for each element. Empty elements are skipped.
    static void Decode(std::string_view text, char separator, const std::function<void(const std::string&)>& add);
    /// Splits a text such as "3:10;7:2" and calls `add` for each pair. `pairSeparator` (here ':') stands between key and value, `entrySeparator`
    /// (here ';') between the pairs. Pairs without a key or a value are skipped.
    static void Decode(std::string_view text, char pairSeparator, char entrySeparator,
                       const std::function<void(const std::string& key, const std::string& value)>& add);
    /// Returns the whole number that a text contains; throws if it contains anything else.
    static int ToNumber(const std::string& text);

private:
    enum class Form { Plain, Packed };
    /// Calls `read` with the text of a file: the one in the data folder or, if that is missing or `read` throws, the one in the content that is
    /// shipped with the game. Returns false if neither could be read.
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

// Records as files and as texts.
//
// Object files hold one record as JSON, plain or packed (gzip and Base64). A copy in the data folder wins over the one shipped with the
// game; a damaged copy gives way to it.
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
    /// A file's text; empty, with an error in the log, when it cannot be read in time.
    static std::string LoadJson(engine::FileRoot root, std::string_view path, float timeout = 2.5f);

    /// Fields that the file does not name keep their values. False, after a line in the log, when no copy can be used.
    template <class T>
    [[nodiscard]] static bool TryLoadJsonObject(std::string_view file, T& object) {
        return TryLoad(file, Form::Plain, object);
    }
    template <class T>
    [[nodiscard]] static bool TryLoadZipObject(std::string_view file, T& object) {
        return TryLoad(file, Form::Packed, object);
    }
    /// A machine's path is not needed: `path` lies in the data folder.
    template <class T>
    [[nodiscard]] static bool SaveJson(std::string_view path, const T& object) {
        return engine::WriteSafely(path, engine::WriteJsonText(object));
    }
    template <class T>
    [[nodiscard]] static bool SaveZip(std::string_view path, const T& object) {
        return engine::WriteSafely(path, engine::Pack(engine::WriteJsonText(object)));
    }

    static std::string CompressString(std::string_view text) { return engine::Pack(text); }
    static std::string DecompressString(std::string_view text) { return engine::Unpack(text, "packed text"); }

    // Lists and maps in saved texts: "3;4" and "3:10;7:2". Keys and values never hold a separator.
    template <class List, class F>
    static std::string Encode(const List& list, F&& text, char separator) {
        std::string result;
        for (const auto& element : list) {
            if (!result.empty()) result += separator;
            result += text(element);
        }
        return result;
    }
    template <class Map, class K, class V>
    static std::string Encode(const Map& map, K&& keyText, V&& valueText, char pairSeparator, char entrySeparator) {
        return Encode(map, [&](const auto& entry) { return keyText(entry.first) + pairSeparator + valueText(entry.second); }, entrySeparator);
    }
    /// Empty pieces are skipped.
    static void Decode(std::string_view text, char separator, const std::function<void(const std::string&)>& add);
    /// Entries without a key or a value are skipped; the caller keeps the first of a key.
    static void Decode(std::string_view text, char pairSeparator, char entrySeparator,
                       const std::function<void(const std::string& key, const std::string& value)>& add);
    /// A whole number in a saved text; anything else throws.
    static int ToNumber(const std::string& text);

private:
    enum class Form { Plain, Packed };
    /// `read` gets the text of one copy after the other until it does not throw.
    static bool TryCopies(std::string_view file, Form form, const std::function<void(std::string_view text)>& read);
    template <class T>
    static bool TryLoad(std::string_view file, Form form, T& object) {
        return TryCopies(file, form, [&](std::string_view text) {
            T whole = object;  // nothing of a damaged copy stays
            engine::ReadJsonText(text, whole, engine::ReadRules::FETCHED, file);
            object = std::move(whole);
        });
    }
};

}  // namespace Vantorel

// The checksum of a downloaded file. It is made in two steps: the file's MD5 digest, written as text, and then the hash of this text
// (`HashText` in archive/PlayerData.h).
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

struct evp_md_ctx_st;

namespace Vantorel {

/// Computes an MD5 digest piece by piece.
class Md5 {
public:
    Md5();
    void Add(std::string_view bytes);
    /// Returns the digest of all bytes that were added so far, as 32 lower-case hexadecimal digits.
    std::string Text() const;

private:
    std::unique_ptr<evp_md_ctx_st, void (*)(evp_md_ctx_st*)> state_;
};

struct HashUtils {
    static constexpr int64_t NONE = 0;  ///< no checksum: the file is not checked, and an interrupted download starts over
    static int64_t HashCode(std::string_view text);
    static int64_t HashCode(const Md5& digest) { return HashCode(digest.Text()); }
};

}  // namespace Vantorel

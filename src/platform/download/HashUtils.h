// The checksum of downloads: a hash of the file's MD5 digest.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

struct evp_md_ctx_st;

namespace Vantorel {

/// Grows with the bytes; its text can be asked for at any time.
class Md5 {
public:
    Md5();
    void Add(std::string_view bytes);
    /// 32 lower-case hexadecimal digits, of all bytes so far.
    std::string Text() const;

private:
    std::unique_ptr<evp_md_ctx_st, void (*)(evp_md_ctx_st*)> state_;
};

struct HashUtils {
    static constexpr int64_t NONE = 0;  ///< no checksum: nothing is tested
    static int64_t HashCode(std::string_view text);
    static int64_t HashCode(const Md5& digest) { return HashCode(digest.Text()); }
};

}  // namespace Vantorel

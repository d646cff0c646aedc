#include "platform/download/HashUtils.h"

#include <fmt/core.h>
#include <openssl/evp.h>

#include <stdexcept>

#include "archive/PlayerData.h"

namespace Vantorel {

Md5::Md5() : state_(EVP_MD_CTX_new(), EVP_MD_CTX_free) {
    if (EVP_DigestInit_ex(state_.get(), EVP_md5(), nullptr) != 1) throw std::runtime_error("MD5 is not available");
}

void Md5::Add(std::string_view bytes) { EVP_DigestUpdate(state_.get(), bytes.data(), bytes.size()); }

std::string Md5::Text() const {
    std::unique_ptr<EVP_MD_CTX, void (*)(EVP_MD_CTX*)> copy(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    EVP_MD_CTX_copy_ex(copy.get(), state_.get());
    EVP_DigestFinal_ex(copy.get(), digest, &length);
    std::string text;
    for (unsigned i = 0; i < length; ++i) text += fmt::format("{:02x}", digest[i]);
    return text;
}

int64_t HashUtils::HashCode(std::string_view text) { return HashText(text); }

}  // namespace Vantorel

#include "engine/core/Hash.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <limits>
#include <memory>
#include <stdexcept>

namespace engine {

namespace {

struct Free {
    void operator()(EVP_MD* method) const { EVP_MD_free(method); }
    void operator()(EVP_MD_CTX* context) const { EVP_MD_CTX_free(context); }
};

// Made once a thread: looking up the method and making a context cost more than a short hash.
class Digest {
public:
    explicit Digest(const char* name) : method(EVP_MD_fetch(nullptr, name, nullptr)), context(EVP_MD_CTX_new()) {
        if (!method || !context) throw std::runtime_error(std::string("no digest ") + name);
    }
    void Compute(std::span<const uint8_t> bytes, uint8_t* result) {
        if (!EVP_DigestInit_ex2(context.get(), method.get(), nullptr) ||
            !EVP_DigestUpdate(context.get(), bytes.data(), bytes.size()) || !EVP_DigestFinal_ex(context.get(), result, nullptr))
            throw std::runtime_error("a digest failed");
    }

private:
    std::unique_ptr<EVP_MD, Free> method;
    std::unique_ptr<EVP_MD_CTX, Free> context;
};

}  // namespace

std::array<uint8_t, 64> Sha512(std::span<const uint8_t> bytes) {
    thread_local Digest digest("SHA2-512");
    std::array<uint8_t, 64> result;
    digest.Compute(bytes, result.data());
    return result;
}

std::array<uint8_t, 16> Md5(std::span<const uint8_t> bytes) {
    thread_local Digest digest("MD5");
    std::array<uint8_t, 16> result;
    digest.Compute(bytes, result.data());
    return result;
}

std::string ToBase64(std::span<const uint8_t> bytes) {
    std::string text((bytes.size() + 2) / 3 * 4, '\0');
    EVP_EncodeBlock(reinterpret_cast<uint8_t*>(text.data()), bytes.data(), static_cast<int>(bytes.size()));
    return text;
}

std::optional<std::vector<uint8_t>> FromBase64(std::string_view text) {
    constexpr std::string_view letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    size_t padding = text.ends_with("==") ? 2 : text.ends_with("=") ? 1 : 0;
    if (text.size() % 4 != 0 || text.substr(0, text.size() - padding).find_first_not_of(letters) != std::string_view::npos)
        return std::nullopt;
    std::vector<uint8_t> bytes(text.size() / 4 * 3);
    EVP_DecodeBlock(bytes.data(), BytesOf(text).data(), static_cast<int>(text.size()));
    bytes.resize(bytes.size() - padding);
    return bytes;
}

void FillSecurely(std::span<uint8_t> bytes) {
    if (RAND_bytes(bytes.data(), static_cast<int>(bytes.size())) != 1) throw std::runtime_error("no secure random bytes");
}

}  // namespace engine

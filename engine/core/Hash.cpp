/*
 * Wraps OpenSSL's digests, Base64 block coder and random generator, so that callers deal in spans,
 * strings and vectors instead of contexts and raw pointers.
 */
#include "engine/core/Hash.h"

// The newer interface allocates for each digest.
#define OPENSSL_SUPPRESS_DEPRECATED
#include <openssl/evp.h>
#include <openssl/md5.h>
#include <openssl/rand.h>
#include <openssl/sha.h>

#include <stdexcept>

namespace engine {

std::array<uint8_t, 64> Sha512(std::span<const uint8_t> bytes) {
    std::array<uint8_t, 64> digest;
    SHA512_CTX state;
    SHA512_Init(&state);
    SHA512_Update(&state, bytes.data(), bytes.size());
    SHA512_Final(digest.data(), &state);
    return digest;
}

std::array<uint8_t, 16> Md5(std::span<const uint8_t> bytes) {
    std::array<uint8_t, 16> digest;
    MD5_CTX state;
    MD5_Init(&state);
    MD5_Update(&state, bytes.data(), bytes.size());
    MD5_Final(digest.data(), &state);
    return digest;
}

// Every started group of three bytes takes four characters: 4 bytes give (4 + 2) / 3 * 4 = 8.
// EVP_EncodeBlock also writes a terminating zero, which lands on the string's own terminator.
std::string ToBase64(std::span<const uint8_t> bytes) {
    std::string text((bytes.size() + 2) / 3 * 4, '\0');
    EVP_EncodeBlock(reinterpret_cast<uint8_t*>(text.data()), bytes.data(), static_cast<int>(bytes.size()));
    return text;
}

std::optional<std::vector<uint8_t>> FromBase64(std::string_view text) {
    constexpr std::string_view letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    size_t padding = text.ends_with("==") ? 2 : text.ends_with("=") ? 1 : 0;
    // The decoder would tolerate blanks around the text, so the letters are checked here. "===="
    // fails, since only two signs count as padding; an empty text passes and gives an empty
    // vector.
    if (text.size() % 4 != 0 || text.substr(0, text.size() - padding).find_first_not_of(letters) != std::string_view::npos)
        return std::nullopt;
    std::vector<uint8_t> bytes(text.size() / 4 * 3);
    EVP_DecodeBlock(bytes.data(), BytesOf(text).data(), static_cast<int>(text.size()));
    // The decoder turns padding into zero bytes: "TQ==" fills 3 bytes, of which 1 remains.
    bytes.resize(bytes.size() - padding);
    return bytes;
}

void FillSecurely(std::span<uint8_t> bytes) {
    if (RAND_bytes(bytes.data(), static_cast<int>(bytes.size())) != 1) throw std::runtime_error("no secure random bytes");
}

}  // namespace engine

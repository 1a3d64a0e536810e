/*
 * Encrypts texts through OpenSSL and packs the result into Base64, and undoes both. Either way the
 * key comes from Key, which reads it from the persistent folder or makes and stores one there.
 * Without a key, or when a step of the cipher fails, the caller gets nothing.
 */
#include "engine/platform/Secret.h"

#include <openssl/evp.h>

#include <filesystem>
#include <memory>

#include "engine/core/Hash.h"
#include "engine/core/Log.h"
#include "engine/platform/Application.h"

namespace engine {

namespace {

// AES-256 in Galois/counter mode. A protected secret is the nonce, the encrypted bytes and the tag.
constexpr size_t KeySize = 32, NonceSize = 12, TagSize = 16;
using Bytes = std::vector<uint8_t>;

struct FreeCipher {
    void operator()(EVP_CIPHER_CTX* context) const { EVP_CIPHER_CTX_free(context); }
};
using Cipher = std::unique_ptr<EVP_CIPHER_CTX, FreeCipher>;

std::optional<std::string> Key() {
    const std::string file = Application::PersistentFolder() + "/key";
    std::string key;
    // One that is there but can't be read now is not replaced: it still opens what it has closed.
    std::error_code error;
    if (std::filesystem::exists(file, error) && !ReadFile(file, key)) {
        Log::Error("can't read {}", file);
        return std::nullopt;
    }
    // Without a file the key is still empty, and a new one is made. A file of another length is
    // replaced too.
    if (key.size() == KeySize) return key;
    std::array<uint8_t, KeySize> made;
    FillSecurely(made);
    key.assign(made.begin(), made.end());
    // A key that can't be stored is not used, or its secrets would be lost with it.
    if (!WriteFile(file, key, Readers::OnlyTheUser)) return std::nullopt;
    return key;
}

}  // namespace

std::optional<std::string> ProtectSecret(std::string_view secret) {
    auto key = Key();
    if (!key) return std::nullopt;
    // A secret of 5 bytes takes 12 + 5 + 16 = 33.
    Bytes bytes(NonceSize + secret.size() + TagSize);
    // Fresh for each secret: this mode loses its protection when a nonce is used twice with one
    // key.
    FillSecurely(std::span(bytes).first(NonceSize));
    uint8_t* encrypted = bytes.data() + NonceSize;
    int size = 0;
    Cipher cipher(EVP_CIPHER_CTX_new());
    // The tag can be fetched only after the final step, which adds no bytes in this mode.
    bool done = EVP_EncryptInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, BytesOf(*key).data(), bytes.data()) &&
                EVP_EncryptUpdate(cipher.get(), encrypted, &size, BytesOf(secret).data(), static_cast<int>(secret.size())) &&
                EVP_EncryptFinal_ex(cipher.get(), encrypted + size, &size) &&
                EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_GET_TAG, TagSize, encrypted + secret.size());
    if (!done) return std::nullopt;
    return ToBase64(bytes);
}

std::optional<std::string> UnprotectSecret(std::string_view text) {
    std::optional<Bytes> bytes = FromBase64(text);
    // With fewer than 28 bytes the subtraction below would wrap around.
    if (!bytes || bytes->size() < NonceSize + TagSize) return std::nullopt;
    auto key = Key();
    if (!key) return std::nullopt;
    std::string secret(bytes->size() - NonceSize - TagSize, '\0');
    auto* decrypted = reinterpret_cast<uint8_t*>(secret.data());
    uint8_t* encrypted = bytes->data() + NonceSize;
    int size = 0;
    Cipher cipher(EVP_CIPHER_CTX_new());
    // The final step compares the tag, so the tag is set before it. Until then the decrypted bytes
    // are unproved, and `secret` is given out only after success.
    bool done = EVP_DecryptInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, BytesOf(*key).data(), bytes->data()) &&
                EVP_DecryptUpdate(cipher.get(), decrypted, &size, encrypted, static_cast<int>(secret.size())) &&
                EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_SET_TAG, TagSize, encrypted + secret.size()) &&
                EVP_DecryptFinal_ex(cipher.get(), decrypted + size, &size) > 0;
    if (!done) return std::nullopt;
    return secret;
}

}  // namespace engine

#pragma once
#include <sodium.h>
#include <string>

inline std::string inHex(const std::string& bytes) {
    std::string text(bytes.size() * 2 + 1, '\0');
    sodium_bin2hex(text.data(), text.size(), reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size());
    text.pop_back();
    return text;
}

// A secret that nobody guesses, in hexadecimal digits.
inline std::string randomText(std::size_t bytes) {
    std::string random(bytes, '\0');
    randombytes_buf(random.data(), bytes);
    return inHex(random);
}

// What is kept of such a secret: enough to know it again.
inline std::string digestOf(const std::string& secret) {
    std::string digest(crypto_generichash_BYTES, '\0');
    crypto_generichash(reinterpret_cast<unsigned char*>(digest.data()), digest.size(), reinterpret_cast<const unsigned char*>(secret.data()),
                       secret.size(), nullptr, 0);
    return inHex(digest);
}

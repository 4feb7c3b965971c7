#pragma once

#include "engine/core/Any.h"

namespace Engine {

Bytes Digest(std::string_view kind, std::string_view data);  // "md5", "sha1", "sha256"
Bytes Hmac(std::string_view kind, std::string_view key, std::string_view data);
Bytes DeriveKey(std::string_view password, const Bytes& salt, int32_t rounds, int32_t length);  // PBKDF2, HMAC-SHA-1
uint32_t Crc32(const Bytes& data, uint32_t before = 0);
uint32_t Crc32OfFile(const std::string& path);  // reads in small parts, so it works for any file size; throws FileError
Bytes RandomBytes(size_t count);
std::string Uuid();  // version 4, 36 lower-case characters
std::string Hex(const Bytes& data);
std::string Base64(const Bytes& data, bool forUrl = false);  // forUrl: "-" and "_", without "=" at the end
Bytes FromBase64(std::string_view text);                     // accepts both alphabets; throws FormatError

// Encrypts with AES-256-GCM, a 32-byte key and a new nonce for each text. Decrypt throws SerializationError for a
// modified text or another key.
Bytes Encrypt(const Bytes& key, std::string_view plain);
std::string Decrypt(const Bytes& key, const Bytes& encrypted);

}  // namespace Engine

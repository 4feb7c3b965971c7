#include "engine/files/Crypto.h"

#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>

#include <algorithm>

#include "engine/core/Error.h"
#include "engine/core/Math.h"

namespace Engine {

static const unsigned char* Raw(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }

static void Check(int result) {
  if (result != 1) throw Error("The cryptographic library failed.");
}

static const EVP_MD* DigestKind(std::string_view kind) {
  const EVP_MD* digest = EVP_get_digestbyname(std::string(kind).c_str());
  if (!digest) throw ArgumentError("Unknown digest: '" + std::string(kind) + "'.", std::string(kind));
  return digest;
}

Bytes Digest(std::string_view kind, std::string_view data) {
  Bytes result(EVP_MAX_MD_SIZE);
  unsigned length = 0;
  Check(EVP_Digest(data.data(), data.size(), result.data(), &length, DigestKind(kind), nullptr));
  result.resize(length);
  return result;
}

Bytes Hmac(std::string_view kind, std::string_view key, std::string_view data) {
  Bytes result(EVP_MAX_MD_SIZE);
  unsigned length = 0;
  Check(HMAC(DigestKind(kind), key.data(), int(key.size()), Raw(data), data.size(), result.data(), &length) != nullptr);
  result.resize(length);
  return result;
}

Bytes DeriveKey(std::string_view password, const Bytes& salt, int32_t rounds, int32_t length) {
  if (rounds < 1 || length < 1) throw OutOfRangeError("A key needs at least one round and one byte.");
  Bytes key(size_t(length), 0);
  Check(PKCS5_PBKDF2_HMAC_SHA1(password.data(), int(password.size()), salt.data(), int(salt.size()), rounds, length,
                               key.data()));
  return key;
}

uint32_t Crc32(const Bytes& data, uint32_t before) { return Crc32(data.data(), data.size(), before); }

Bytes RandomBytes(size_t count) {
  Bytes bytes(count);
  Check(RAND_bytes(bytes.data(), int(count)));
  return bytes;
}

std::string Uuid() {
  Bytes bytes = RandomBytes(16);
  bytes[6] = (bytes[6] & 0x0F) | 0x40;
  bytes[8] = (bytes[8] & 0x3F) | 0x80;
  std::string text = Hex(bytes);
  for (size_t dash : {8, 13, 18, 23}) text.insert(dash, 1, '-');
  return text;
}

std::string Hex(const Bytes& data) {
  static constexpr char digits[] = "0123456789abcdef";
  std::string text;
  text.reserve(data.size() * 2);
  for (uint8_t byte : data) text += {digits[byte >> 4], digits[byte & 15]};
  return text;
}

// ---- Base64

std::string Base64(const Bytes& data, bool forUrl) {
  std::string text((data.size() + 2) / 3 * 4 + 1, 0);  // the library adds a null character
  text.resize(size_t(EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), data.data(), int(data.size()))));
  if (!forUrl) return text;
  std::ranges::replace(text, '+', '-');
  std::ranges::replace(text, '/', '_');
  text.resize(text.find_last_not_of('=') + 1);
  return text;
}

Bytes FromBase64(std::string_view text) {
  std::string plain(text);
  std::erase_if(plain, [](char c) { return c == ' ' || c == '\n' || c == '\r' || c == '\t'; });
  std::ranges::replace(plain, '-', '+');
  std::ranges::replace(plain, '_', '/');
  plain.resize(plain.find_last_not_of('=') + 1);
  size_t length = plain.size() * 3 / 4;
  bool isWhole = plain.size() % 4 != 1 && plain.find('=') == std::string::npos;
  plain.resize((plain.size() + 3) / 4 * 4, '=');
  Bytes bytes(plain.size() / 4 * 3 + 1);
  if (!isWhole || EVP_DecodeBlock(bytes.data(), Raw(plain), int(plain.size())) < 0) {
    throw FormatError("This isn't Base64 text.");
  }
  bytes.resize(length);
  return bytes;
}

// ---- Encrypted texts: nonce, tag, cipher text

static constexpr size_t _nonceSize = 12, _tagSize = 16, _keySize = 32;

using Cipher = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;
static Cipher StartCipher(const Bytes& key, const uint8_t* nonce, int isEncrypting) {
  if (key.size() != _keySize) throw ArgumentError("The key must have 32 bytes.");
  Cipher cipher(EVP_CIPHER_CTX_new(), &EVP_CIPHER_CTX_free);
  Check(EVP_CipherInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, key.data(), nonce, isEncrypting));
  return cipher;
}

Bytes Encrypt(const Bytes& key, std::string_view plain) {
  Bytes encrypted = RandomBytes(_nonceSize);
  Cipher cipher = StartCipher(key, encrypted.data(), 1);
  encrypted.resize(_nonceSize + _tagSize + plain.size());
  int length = 0;
  uint8_t* text = encrypted.data() + _nonceSize + _tagSize;
  Check(EVP_CipherUpdate(cipher.get(), text, &length, Raw(plain), int(plain.size())));
  Check(EVP_CipherFinal_ex(cipher.get(), text + length, &length));
  Check(EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_GET_TAG, _tagSize, encrypted.data() + _nonceSize));
  return encrypted;
}

std::string Decrypt(const Bytes& key, const Bytes& encrypted) {
  if (encrypted.size() < _nonceSize + _tagSize) throw SerializationError("The encrypted text is incomplete.");
  Cipher cipher = StartCipher(key, encrypted.data(), 0);
  Bytes tag(encrypted.begin() + _nonceSize, encrypted.begin() + _nonceSize + _tagSize);
  std::string plain(encrypted.size() - _nonceSize - _tagSize, 0);
  auto* text = reinterpret_cast<unsigned char*>(plain.data());
  int length = 0;
  Check(EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_SET_TAG, _tagSize, tag.data()));
  Check(EVP_CipherUpdate(cipher.get(), text, &length, encrypted.data() + _nonceSize + _tagSize, int(plain.size())));
  if (EVP_CipherFinal_ex(cipher.get(), text + length, &length) != 1) {
    throw SerializationError("The encrypted text was changed, or the key is wrong.");
  }
  return plain;
}

}  // namespace Engine

#pragma once

#include <array>

#include "engine/core/Any.h"

namespace Quib {

// The cipher of the picture cache: Rijndael with keys and blocks of 256 bits (AES has blocks of 128, so libraries don't
// offer it), in CBC mode, with PKCS #7 padding.
class Rijndael256 {
 public:
  static constexpr size_t BlockSize = 32;
  explicit Rijndael256(const Engine::Bytes& key);  // as large as one block, like the vectors; else throws ArgumentError

  Engine::Bytes Encrypt(const Engine::Bytes& plain, const Engine::Bytes& initialisationVector) const;
  // Throws SerializationError, in most cases, if the key is wrong or the bytes are damaged.
  Engine::Bytes Decrypt(const Engine::Bytes& encrypted, const Engine::Bytes& initialisationVector) const;

  using Block = std::array<uint32_t, BlockSize / 4>;  // by columns; the first byte of each is its lowest
  static constexpr size_t Rounds = 14;
  using RoundKeys = std::array<Block, Rounds + 1>;

 private:
  RoundKeys _encryptionKeys, _decryptionKeys;
};

}  // namespace Quib

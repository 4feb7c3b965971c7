/*
 * Encrypts and decrypts byte sequences in blocks of 32 bytes. The tables are computed at compile
 * time and combine the substitution of a byte with the mixing of its column, so a round is only
 * lookups, rotations and XOR. The constructor derives one key per round for each direction, and
 * Pass runs both directions with different keys, shifts and tables. Encrypt and Decrypt chain the
 * blocks and handle the padding.
 */
#include "source/Common/Downloads/Rijndael256.h"

#include <algorithm>
#include <bit>
#include <cstring>

#include "engine/core/Error.h"

namespace Quib {

using Block = Rijndael256::Block;
static_assert(std::endian::native == std::endian::little, "Blocks are copied as they lie in memory.");

// ---- Tables: what becomes of a byte, and of the column that it is mixed into

static constexpr uint8_t Multiply(uint32_t a, uint32_t b) {  // in GF(2^8)
  uint32_t product = 0;
  for (; b != 0; b >>= 1) {
    if (b & 1) product ^= a;
    // Doubles a and, if it outgrows 8 bits, reduces it by the field's polynomial. Multiply(0x80,
    // 2) first turns a into 0x100 ^ 0x11B = 0x1B, which the next bit of b adds to the product.
    a = a << 1 ^ (a & 0x80 ? 0x11B : 0);
  }
  return uint8_t(product);
}
static constexpr uint32_t Column(uint8_t value, uint32_t first, uint32_t second, uint32_t third, uint32_t fourth) {
  // The first factor goes to the lowest byte, as in a Block. Column(1, 2, 1, 1, 3) is 0x03010102.
  return Multiply(value, first) | uint32_t(Multiply(value, second)) << 8 | uint32_t(Multiply(value, third)) << 16 |
         uint32_t(Multiply(value, fourth)) << 24;
}

struct CipherTables {
  std::array<uint8_t, 256> Substitute{}, Restore{};
  std::array<uint32_t, 256> SubstituteAndMix{}, Unmix{}, RestoreAndUnmix{};

  constexpr CipherTables() {
    uint8_t power = 1, inverse = 1;
    do {  // the powers of 3 are all values but 0; 0xF6 is its inverse
      power = Multiply(power, 3);
      inverse = Multiply(inverse, 0xF6);
      Substitute[power] = 0x63 ^ inverse;
      // XORs the inverse with its four rotations. For power 1 the inverse is 1, so 0x63 ^ 1 ^ 2 ^
      // 4 ^ 8 ^ 16 gives 0x7C.
      for (int turn = 1; turn <= 4; ++turn) Substitute[power] ^= std::rotl(inverse, turn);
    } while (power != 1);
    // The loop never reaches 0, which has no inverse and counts as its own.
    Substitute[0] = 0x63;
    for (size_t i = 0; i < 256; ++i) {
      Restore[Substitute[i]] = uint8_t(i);
      SubstituteAndMix[i] = Column(Substitute[i], 2, 1, 1, 3);
      Unmix[i] = Column(uint8_t(i), 14, 9, 13, 11);
    }
    // Needs a loop of its own, because Restore is complete only after the one above.
    for (size_t i = 0; i < 256; ++i) RestoreAndUnmix[i] = Unmix[Restore[i]];
  }
};
static constexpr CipherTables _table;

// ---- One block

// How far the bytes of each row move, in columns, to the left and back again.
static constexpr std::array<size_t, 4> _unmoved{0, 0, 0, 0}, _toTheLeft{0, 1, 3, 4}, _back{0, 7, 5, 4};

// Moves the rows, looks up each byte and joins the results to columns. An entry of one byte is
// rotated back into its row. An entry of four bytes is the mixed column for row 0, and rotating it
// gives the one for the other rows.
template <class T>
static Block Replace(const Block& block, const std::array<size_t, 4>& shifts, const std::array<T, 256>& table) {
  Block result{};
  for (size_t i = 0; i < result.size(); ++i) {
    for (size_t row = 0; row < 4; ++row) {
      // Wraps around the 8 columns: with _toTheLeft, row 1 of column 7 comes from column 0.
      uint8_t byte = uint8_t(block[(i + shifts[row]) % block.size()] >> 8 * row);
      result[i] ^= std::rotl(uint32_t(table[byte]), int(8 * row));
    }
  }
  return result;
}
static void Add(Block& block, const Block& other) {
  for (size_t i = 0; i < block.size(); ++i) block[i] ^= other[i];
}

// Uses all 15 keys: one before the first round, 13 for the rounds with mixing, and the last after
// a round that only substitutes and shifts.
static void Pass(Block& block, const Rijndael256::RoundKeys& keys, const std::array<size_t, 4>& shifts,
                 const std::array<uint32_t, 256>& table, const std::array<uint8_t, 256>& lastTable) {
  Add(block, keys[0]);
  for (size_t round = 1; round < Rijndael256::Rounds; ++round) {
    block = Replace(block, shifts, table);
    Add(block, keys[round]);
  }
  block = Replace(block, shifts, lastTable);
  Add(block, keys.back());
}

// ---- Keys

static Block BlockOf(const Engine::Bytes& bytes) {
  if (bytes.size() != Rijndael256::BlockSize) throw Engine::ArgumentError("The key and the vector need 32 bytes each.");
  Block block;
  std::memcpy(block.data(), bytes.data(), sizeof block);
  return block;
}

// The other seven columns are zero and, without shifts, don't affect the first.
static uint32_t SubstituteColumn(uint32_t column) { return Replace({column}, _unmoved, _table.Substitute)[0]; }

Rijndael256::Rijndael256(const Engine::Bytes& key) {
  Block words = BlockOf(key);
  uint8_t constant = 1;
  for (Block& roundKey : _encryptionKeys) {
    roundKey = words;
    // The first byte is the lowest, so rotating right by 8 moves the second byte to the front.
    words[0] ^= SubstituteColumn(std::rotr(words[7], 8)) ^ constant;
    // Each word builds on the one just changed before it, so the order matters. The middle word
    // gets an extra substitution, as the key has eight words.
    for (size_t i = 1; i < words.size(); ++i) words[i] ^= i == 4 ? SubstituteColumn(words[3]) : words[i - 1];
    constant = Multiply(constant, 2);
  }
  std::ranges::reverse_copy(_encryptionKeys, _decryptionKeys.begin());
  // Decryption adds each inner key after unmixing instead of before it, so these keys have to be
  // unmixed too. The first and last are added where no mixing takes place.
  for (size_t i = 1; i < Rounds; ++i) _decryptionKeys[i] = Replace(_decryptionKeys[i], _unmoved, _table.Unmix);
}

// ---- Texts: each block is mixed with the one before it

Engine::Bytes Rijndael256::Encrypt(const Engine::Bytes& plain, const Engine::Bytes& initialisationVector) const {
  // Between 1 and 32, never 0, so Decrypt always finds padding to remove. 30 bytes get two bytes
  // of value 2, and 32 bytes get a whole block of value 32.
  size_t padding = BlockSize - plain.size() % BlockSize;
  Engine::Bytes result = plain;
  result.resize(plain.size() + padding, uint8_t(padding));
  Block before = BlockOf(initialisationVector), block;
  for (size_t at = 0; at < result.size(); at += BlockSize) {
    std::memcpy(block.data(), &result[at], BlockSize);
    Add(block, before);
    Pass(block, _encryptionKeys, _toTheLeft, _table.SubstituteAndMix, _table.Substitute);
    std::memcpy(&result[at], block.data(), BlockSize);
    before = block;
  }
  return result;
}

Engine::Bytes Rijndael256::Decrypt(const Engine::Bytes& encrypted, const Engine::Bytes& initialisationVector) const {
  // Encrypt writes at least one block, so empty input can't come from it. This also makes sure
  // that back() below has a byte to read.
  if (encrypted.empty() || encrypted.size() % BlockSize != 0) {
    throw Engine::SerializationError("The encrypted data is incomplete.");
  }
  Engine::Bytes result = encrypted;
  Block before = BlockOf(initialisationVector), block;
  for (size_t at = 0; at < result.size(); at += BlockSize) {
    std::memcpy(block.data(), &result[at], BlockSize);
    // The encrypted block is needed for the next one, but Pass overwrites it.
    Block next = block;
    Pass(block, _decryptionKeys, _back, _table.RestoreAndUnmix, _table.Restore);
    Add(block, before);
    std::memcpy(&result[at], block.data(), BlockSize);
    before = next;
  }
  size_t padding = result.back();
  // The range is checked first, so the iterator can't go before the start. If the last byte is 3,
  // the last three all have to be 3.
  bool isPadded = padding >= 1 && padding <= BlockSize &&
                  std::all_of(result.end() - std::ptrdiff_t(padding), result.end(),
                              [padding](uint8_t byte) { return byte == padding; });
  if (!isPadded) throw Engine::SerializationError("The encrypted data is damaged, or the key is wrong.");
  result.resize(result.size() - padding);
  return result;
}

}  // namespace Quib

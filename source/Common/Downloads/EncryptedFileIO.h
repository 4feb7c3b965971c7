#pragma once

#include "engine/core/Error.h"
#include "source/Common/Storage/FileIO.h"

namespace Quib {

struct EncryptedFileException : Engine::Error {
  using Error::Error;
};

// Files that only this game reads: 32 random bytes as salt of the key, 32 more as initialisation vector, then the
// content under Rijndael256 and a key that PBKDF2 makes of the pass phrase. Any thread.
struct EncryptedFileIO {
  static void Save(const std::string& filepath, const Engine::Bytes& bytes, const std::string& passphrase);
  static void WriteAllBytes(const std::string& filePath, const std::string& passPhrase, const Engine::Bytes& bytes);
  // Throws SerializationError, in most cases, if the file is damaged or the pass phrase is wrong, and
  // EncryptedFileException if the file is too short.
  static Engine::Bytes ReadAllBytes(const std::string& filePath, const std::string& passPhrase);
  static FileLoadOperation Load(const std::string& filepath, const std::string& passphrase);  // a failure: no bytes
  static Engine::Bytes GenerateBitsOfRandomEntropy();                                         // 32 bytes
};

}  // namespace Quib

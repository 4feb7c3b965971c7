/*
 * Writes and reads files whose key depends on a pass phrase and on a salt stored in the file
 * itself. Saving draws a new salt and vector each time, so equal contents give different files.
 * Reading cuts both off the front, derives the same key and decrypts the rest.
 */
#include "source/Common/Downloads/EncryptedFileIO.h"

#include "engine/files/Crypto.h"
#include "engine/files/Files.h"
#include "source/Common/Downloads/Rijndael256.h"

namespace Quib {

// Also the length of the salt and of the vector. A change here or to the iterations makes existing
// files unreadable.
static constexpr int32_t _keySizeInBytes = 32;
static constexpr int32_t _iterations = 1000;

static Rijndael256 CipherOf(const std::string& passphrase, const Engine::Bytes& salt) {
  return Rijndael256(Engine::DeriveKey(passphrase, salt, _iterations, _keySizeInBytes));
}

Engine::Bytes EncryptedFileIO::GenerateBitsOfRandomEntropy() { return Engine::RandomBytes(_keySizeInBytes); }

void EncryptedFileIO::Save(const std::string& filepath, const Engine::Bytes& bytes, const std::string& passphrase) {
  Engine::Bytes content = GenerateBitsOfRandomEntropy();
  Engine::Bytes initialisationVector = GenerateBitsOfRandomEntropy();
  // At this point `content` holds just the salt, so the key has to be derived before anything is
  // appended. For 100 bytes, the padded text has 128 and the file 192.
  Engine::Bytes encrypted = CipherOf(passphrase, content).Encrypt(bytes, initialisationVector);
  content.insert(content.end(), initialisationVector.begin(), initialisationVector.end());
  content.insert(content.end(), encrypted.begin(), encrypted.end());
  Engine::Files::Write(filepath, content);
}

void EncryptedFileIO::WriteAllBytes(const std::string& filePath, const std::string& passPhrase,
                                    const Engine::Bytes& bytes) {
  Save(filePath, bytes, passPhrase);
}

Engine::Bytes EncryptedFileIO::ReadAllBytes(const std::string& filePath, const std::string& passPhrase) {
  Engine::Bytes content = Engine::Files::ReadBytes(filePath);
  // A file of exactly 64 bytes passes, but Decrypt then throws because no block follows.
  if (content.size() < 2 * _keySizeInBytes) throw EncryptedFileException("File length mismatch on load.", filePath);
  auto start = content.begin();
  // Salt and vector are copied out before the erase below removes them.
  Engine::Bytes salt(start, start + _keySizeInBytes);
  Engine::Bytes initialisationVector(start + _keySizeInBytes, start + 2 * _keySizeInBytes);
  content.erase(start, start + 2 * _keySizeInBytes);
  return CipherOf(passPhrase, salt).Decrypt(content, initialisationVector);
}

FileLoadOperation EncryptedFileIO::Load(const std::string& filepath, const std::string& passphrase) {
  return Engine::RunInBackground([filepath, passphrase] { return ReadAllBytes(filepath, passphrase); });
}

}  // namespace Quib

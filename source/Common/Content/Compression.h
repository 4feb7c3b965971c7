#pragma once

#include <istream>
#include <sstream>

#include "engine/core/Any.h"

namespace Quib {

// Compresses bytes with gzip.
struct ICompressionManager {
  virtual ~ICompressionManager() = default;
  virtual Engine::Bytes Decompress(const Engine::Bytes& bytes) = 0;  // FormatError "Invalid file: …"
  virtual Engine::Bytes Compress(const Engine::Bytes& bytes) = 0;
};
struct DefaultCompressionManager : ICompressionManager {
  Engine::Bytes Decompress(const Engine::Bytes& bytes) override;
  Engine::Bytes Compress(const Engine::Bytes& bytes) override;
  // Returns what the function makes of the std::istream&.
  template <class F>
  auto Decompress(const Engine::Bytes& bytes, F streamToObjectFunction) {
    Engine::Bytes plain = Decompress(bytes);
    std::istringstream stream(std::string(plain.begin(), plain.end()));
    return streamToObjectFunction(static_cast<std::istream&>(stream));
  }
};

// Packs a folder into a zip archive. Unpacking keeps the other files in the target folder. An archive is rejected if
// any name in it leads out of that folder.
struct IFileCompressor {
  virtual ~IFileCompressor() = default;
  virtual void CompressDirectory(const std::string& directoryPath, const std::string& compressedFilePath) = 0;
  virtual void DecompressToDirectory(const std::string& compressedFilePath, const std::string& directoryPath) = 0;
  virtual void DecompressToDirectory(const Engine::Bytes& compressedFile, const std::string& directoryPath) = 0;
};
struct ZipFileCompressor : IFileCompressor {  // packs the files of all subfolders on one level
  void CompressDirectory(const std::string& directoryPath, const std::string& compressedFilePath) override;
  void DecompressToDirectory(const std::string& compressedFilePath, const std::string& directoryPath) override;
  void DecompressToDirectory(const Engine::Bytes& compressedFile, const std::string& directoryPath) override;
};
struct FastZipFileCompressor : ZipFileCompressor {  // keeps subfolders, also those of names like "skills\fire"
  void CompressDirectory(const std::string& directoryPath, const std::string& compressedFilePath) override;
  using ZipFileCompressor::DecompressToDirectory;
  void DecompressToDirectory(const Engine::Bytes& compressedFile, const std::string& directoryPath) override;
};

}  // namespace Quib

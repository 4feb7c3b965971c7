#pragma once

#include "engine/core/Any.h"
#include "engine/core/Error.h"

namespace Engine {

// Thread-safe; failures throw FileError. For other file operations use std::filesystem.
struct Files {
  static std::string ReadText(const std::string& path);                // without a leading byte-order mark
  static std::vector<std::string> ReadLines(const std::string& path);  // LF, CR, CRLF
  static Bytes ReadBytes(const std::string& path);
  // Writes with a FileWriter. A folder of the same name is deleted first, with all its content.
  static void Write(const std::string& path, std::string_view content, bool isSecret = false);
  static void Write(const std::string& path, const Bytes& content, bool isSecret = false);
  static void Append(const std::string& path, std::string_view text);  // creates missing folders
  static bool Exists(const std::string& path);
  static void Delete(const std::string& path);  // a file or a whole folder; does nothing if absent
  // Joins folder and name. Throws ArgumentError if the result is outside the folder or the folder itself; use it for
  // every name from an external source.
  static std::string Inside(const std::string& folder, std::string_view name);
};

// Writes a file that replaces the old one only when it is finished. Creates missing folders.
class FileWriter {
 public:
  explicit FileWriter(std::string path, bool isSecret = false);  // secret: readable by its owner only
  FileWriter(const FileWriter&) = delete;
  ~FileWriter();  // deletes an unfinished file
  void Add(std::string_view part);
  void Finish();

 private:
  std::string _path, _partPath;
  int _file = -1;
};

Bytes Gzip(const Bytes& plain);
constexpr size_t MaxUnpackedBytes = 128 << 20;  // limits archives that unpack to a huge size
// Throws FormatError if damaged or longer than `maxSize`.
Bytes Gunzip(const Bytes& packed, size_t maxSize = MaxUnpackedBytes);
// Unpacks a tar, tar.gz or zip archive into a new folder, which then replaces the old one. Fails completely if an entry
// would lie outside the folder or is a link, or if the content exceeds MaxUnpackedBytes.
void Unpack(const std::string& archive, const std::string& folder);
void Unpack(Bytes archive, const std::string& folder);
// Creates a zip archive if the name ends in .zip, otherwise a tar.gz. File names are stored as given.
void PackFiles(const std::string& archive, const std::vector<std::pair<std::string, Bytes>>& files);

}  // namespace Engine

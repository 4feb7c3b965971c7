#pragma once

#include "engine/core/Any.h"
#include "engine/core/Error.h"

namespace Engine {

// any thread; failures are FileError; for the rest std::filesystem
struct Files {
  static std::string ReadText(const std::string& path);                // a leading byte-order mark is dropped
  static std::vector<std::string> ReadLines(const std::string& path);  // LF, CR, CRLF
  static Bytes ReadBytes(const std::string& path);
  // By a FileWriter. A folder of that name gives way, with all that is in it.
  static void Write(const std::string& path, std::string_view content, bool isSecret = false);
  static void Write(const std::string& path, const Bytes& content, bool isSecret = false);
  static void Append(const std::string& path, std::string_view text);  // makes folders
  static bool Exists(const std::string& path);
  static void Delete(const std::string& path);  // file or whole folder; absent: nothing
  // Joined; ArgumentError when it would leave the folder or mean the folder itself: for every name from outside.
  static std::string Inside(const std::string& folder, std::string_view name);
};

// A file that appears under its name when it is finished, whole; until then what was there stays. Makes folders.
class FileWriter {
 public:
  explicit FileWriter(std::string path, bool isSecret = false);  // secret: readable by its owner only
  FileWriter(const FileWriter&) = delete;
  ~FileWriter();  // unfinished: nothing of it stays
  void Add(std::string_view part);
  void Finish();

 private:
  std::string _path, _partPath;
  int _file = -1;
};

Bytes Gzip(const Bytes& plain);
constexpr size_t MostUnpackedBytes = 128 << 20;                      // a few packed megabytes may claim to be any size
Bytes Gunzip(const Bytes& packed, size_t most = MostUnpackedBytes);  // damaged, or longer than that: FormatError
// tar, tar.gz, zip: into a new folder beside, then swapped; an entry that would leave it fails the whole, and so do a
// link and more than MostUnpackedBytes.
void Unpack(const std::string& archive, const std::string& folder);
void Unpack(Bytes archive, const std::string& folder);
// Into a zip archive when its name ends so, else tar.gz. Names as they are given.
void PackFiles(const std::string& archive, const std::vector<std::pair<std::string, Bytes>>& files);

}  // namespace Engine

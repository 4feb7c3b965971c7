#pragma once

#include "engine/core/Any.h"
#include "engine/core/Error.h"

namespace Engine {

// any thread; failures are FileError; for the rest std::filesystem
struct Files {
  static std::string ReadText(const std::string& path);                // a leading byte-order mark is dropped
  static std::vector<std::string> ReadLines(const std::string& path);  // LF, CR, CRLF
  static Bytes ReadBytes(const std::string& path);
  static void Write(const std::string& path,
                    std::string_view content);  // beside it, then renamed; makes folders. Bytes too
  static void Write(const std::string& path, const Bytes& content);
  static void Append(const std::string& path, std::string_view text);
  static bool Exists(const std::string& path);
  static void Delete(const std::string& path);  // file or whole folder; absent: nothing
  static std::string Inside(
      const std::string& folder,
      std::string_view name);  // joined; ArgumentError when it would leave the folder: for every name from outside
};
Bytes Gzip(const Bytes& plain);
Bytes Gunzip(const Bytes& packed, size_t most = 1 << 30);
void Unpack(
    const std::string& archive,
    const std::string&
        folder);  // tar, tar.gz, zip: into a new folder beside, then swapped; an entry that would leave it fails the whole

}  // namespace Engine

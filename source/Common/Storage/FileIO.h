#pragma once

#include "engine/core/Any.h"
#include "engine/core/Routine.h"

namespace Quib {

using FileLoadOperation = Engine::Operation<Engine::Bytes>;  // without bytes if the file can't be read
using FileExistsOperation = Engine::Operation<bool>;

// Reads files without blocking a frame, and writes them. Files that ship with the game may be inside its package, where
// only the engine can read them.
struct FileIO {
  static FileLoadOperation LoadFromStreamingAssets(const std::string& filepath);
  static FileExistsOperation FileExistsInStreamingAssets(const std::string& filepath);  // false for an empty file

  static std::string_view TextOf(const Engine::Bytes& bytes [[clang::lifetimebound]]);  // without its byte-order mark

  static FileLoadOperation Load(const std::string& filepath);  // throws FileError at once if the file can't be opened
  static FileExistsOperation FileExists(const std::string& filepath);
  static void Save(const std::string& filepath, const Engine::Bytes& bytes);
  static void WriteAllTextWithDirectory(const std::string& path, std::string_view contents);  // failures are logged
};

}  // namespace Quib

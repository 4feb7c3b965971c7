#pragma once

#include "engine/core/Any.h"
#include "engine/core/Routine.h"

namespace Quib {

using FileLoadOperation = Engine::Operation<Engine::Bytes>;  // nothing there: no bytes
using FileExistsOperation = Engine::Operation<bool>;

// Files without keeping a frame waiting. Those that ship with the game may lie inside its package, where only the
// engine reaches them.
struct FileIO {
  static FileLoadOperation LoadFromStreamingAssets(const std::string& filepath);
  static FileExistsOperation FileExistsInStreamingAssets(const std::string& filepath);  // an empty one doesn't count

  static std::string_view TextOf(const Engine::Bytes& bytes [[clang::lifetimebound]]);  // less its byte-order mark

  static FileLoadOperation Load(const std::string& filepath);  // FileError at once for one that can't be opened
  static FileExistsOperation FileExists(const std::string& filepath);
  static void Save(const std::string& filepath, const Engine::Bytes& bytes);
  static void WriteAllTextWithDirectory(const std::string& path, std::string_view contents);  // failures are logged
};

}  // namespace Quib

#pragma once

#include <algorithm>
#include <filesystem>
#include <string>
#include <vector>

#include "engine/core/Error.h"

namespace Quib {

// Returns the paths of all sample files with this name: the one of the game first, then those of its features. For
// example Assets/Samples/game/texts.csv and Assets/Samples/game/Raids/texts.csv. Throws an error if there are none.
inline std::vector<std::string> SampleFiles(const std::string& name) {
  const std::filesystem::path folder = "Assets/Samples/game";
  if (!exists(folder)) {
    throw Engine::MissingError("There is no " + folder.string() +
                               " in this folder. Start the program in the project's root folder.");
  }
  std::vector<std::string> files;
  for (const auto& feature : std::filesystem::directory_iterator(folder)) {
    if (exists(feature.path() / name)) files.push_back((feature.path() / name).generic_string());
  }
  std::ranges::sort(files);  // the file system lists them in any order
  if (exists(folder / name)) files.insert(files.begin(), (folder / name).generic_string());
  if (files.empty()) throw Engine::MissingError("There is no " + name + " in " + folder.string() + ".");
  return files;
}

}  // namespace Quib

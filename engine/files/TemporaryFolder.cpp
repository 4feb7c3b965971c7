#include "engine/files/TemporaryFolder.h"

#include <cstdlib>
#include <filesystem>

#include "engine/core/Error.h"

namespace Engine {

std::string MakeTemporaryFolder() {
  std::error_code problem;
  std::string folder = (std::filesystem::temp_directory_path(problem) / "data-XXXXXX").string();
  if (!problem && !mkdtemp(folder.data())) problem = {errno, std::generic_category()};
  if (problem) throw FileError("Can't create a temporary folder: " + problem.message() + ".", folder, problem);
  return folder;
}

}  // namespace Engine

#pragma once

#include <string>

namespace Engine {

// Creates a new folder that the caller has to delete. Throws FileError if there is no place for it.
std::string MakeTemporaryFolder();

}  // namespace Engine

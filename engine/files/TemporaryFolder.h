#pragma once

#include <string>

namespace Engine {

// A new folder for whoever deletes it again. FileError: this machine has no place for any.
std::string MakeTemporaryFolder();

}  // namespace Engine

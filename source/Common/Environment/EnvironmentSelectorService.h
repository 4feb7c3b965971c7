#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/core/Object.h"
#include "source/Common/Environment/EnvironmentInfo.h"

namespace Quib {

// The server environments in the build: one text file for each, in Assets/BuiltIn/data/Environments. The file name is
// the prefix; the first line is the name, the second one the address of the game's server.
class EnvironmentSelectorService : public Engine::Object {
 public:
  using Environment = std::shared_ptr<const EnvironmentInfo>;

  EnvironmentSelectorService();
  const std::vector<Environment>& GetEnvironments() const { return _environments; }
  Environment GetEnvironmentByPrefix(std::string_view prefix) const;  // null if there is none
  Environment GetEnvironmentByName(std::string_view environmentName) const;
  Environment GetEnvironmentByUrl(const std::string& url) const;  // an environment that is in no list

 private:
  void InitializeEnvironments(std::string_view folder);

  std::vector<Environment> _environments;
};

}  // namespace Quib

#pragma once

#include <map>

#include "source/Game/Scenes/AmbianceConfigDataAsset.h"

namespace Quib {

// The moods that a battle's skills can request: The<VadovAmbianceStorage>(). Letter case and spaces around a name don't
// matter.
class VadovAmbianceStorage : public Engine::Object {
 public:
  using Config = Engine::Ref<AmbianceConfigDataAsset>;

  void AddAmbianceConfig(const std::string& name, const Config& config);  // an existing one stays
  Config TryGetAmbianceConfig(const std::string& name) const;             // null if unknown
  void Clear() { _configs.clear(); }                                      // the battle is over

 private:
  std::map<std::string, Config> _configs;
};

}  // namespace Quib

#include "source/Game/Scenes/VadovAmbianceStorage.h"

namespace Quib {

void VadovAmbianceStorage::AddAmbianceConfig(const std::string& name, const Config& config) {
  _configs.try_emplace(AmbianceConfigDataAsset::KeyOf(name), config);
}
VadovAmbianceStorage::Config VadovAmbianceStorage::TryGetAmbianceConfig(const std::string& name) const {
  const auto found = _configs.find(AmbianceConfigDataAsset::KeyOf(name));
  return found == _configs.end() ? nullptr : found->second;
}

}  // namespace Quib

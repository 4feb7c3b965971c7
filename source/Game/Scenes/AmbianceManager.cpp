#include "source/Game/Scenes/AmbianceManager.h"

#include "engine/core/Error.h"
#include "engine/core/Text.h"

namespace Quib {

DESCRIBE(AmbianceManager, Engine::Component, normalAssetPath);

void AmbianceManager::SetAmbiance(const std::string&) { Engine::NotBuilt("AmbianceManager::SetAmbiance"); }
void AmbianceManager::RegisterAmbiance(const Engine::Ref<AmbianceConfigDataAsset>&) {
  Engine::NotBuilt("AmbianceManager::RegisterAmbiance");
}

// ---- The moods of a battle

static std::string KeyOf(const std::string& name) {
  const size_t first = name.find_first_not_of(' ');
  if (first == std::string::npos) return "";
  return Engine::ToLower(name.substr(first, name.find_last_not_of(' ') + 1 - first));
}

void VadovAmbianceStorage::AddAmbianceConfig(const std::string& name,
                                             const Engine::Ref<AmbianceConfigDataAsset>& config) {
  _configs.try_emplace(KeyOf(name), config);
}
Engine::Ref<AmbianceConfigDataAsset> VadovAmbianceStorage::TryGetAmbianceConfig(const std::string& name) const {
  const auto found = _configs.find(KeyOf(name));
  return found == _configs.end() ? nullptr : found->second;
}

}  // namespace Quib

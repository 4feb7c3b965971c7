#include "source/Game/Scenes/AmbianceManager.h"

#include "engine/core/Error.h"

namespace Quib {

DESCRIBE(AmbianceManager, Engine::Component, normalAssetPath);

void AmbianceManager::SetAmbiance(const std::string&) { Engine::NotBuilt("AmbianceManager::SetAmbiance"); }
void AmbianceManager::RegisterAmbiance(const Engine::Ref<AmbianceConfigDataAsset>&) {
  Engine::NotBuilt("AmbianceManager::RegisterAmbiance");
}

void VadovAmbianceStorage::AddAmbianceConfig(const std::string&, const Engine::Ref<AmbianceConfigDataAsset>&) {
  Engine::NotBuilt("VadovAmbianceStorage::AddAmbianceConfig");
}
Engine::Ref<AmbianceConfigDataAsset> VadovAmbianceStorage::TryGetAmbianceConfig(const std::string&) const {
  Engine::NotBuilt("VadovAmbianceStorage::TryGetAmbianceConfig");
}
void VadovAmbianceStorage::Clear() { Engine::NotBuilt("VadovAmbianceStorage::Clear"); }

}  // namespace Quib

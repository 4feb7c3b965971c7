#pragma once

#include <map>

#include "source/Game/Scenes/AmbianceConfigDataAsset.h"

namespace Quib {

// Changes the mood of its scene, one step after the other.
class AmbianceManager : public Engine::Component {
 public:
  void SetAmbiance(const std::string& ambiance);  // behind what runs; an unknown one: nothing
  void RegisterAmbiance(const Engine::Ref<AmbianceConfigDataAsset>& configAsset);

 private:
  std::string normalAssetPath;  // of "Normal"
  DESCRIBED(AmbianceManager)
};

// The moods that a battle's skills may ask for: The<VadovAmbianceStorage>(). Letter case and spaces around a name don't
// matter.
class VadovAmbianceStorage : public Engine::Object {
 public:
  void AddAmbianceConfig(const std::string& name,
                         const Engine::Ref<AmbianceConfigDataAsset>& config);                // the first stays
  Engine::Ref<AmbianceConfigDataAsset> TryGetAmbianceConfig(const std::string& name) const;  // none: unknown
  void Clear() { _configs.clear(); }                                                         // the battle is over

 private:
  std::map<std::string, Engine::Ref<AmbianceConfigDataAsset>> _configs;
};

}  // namespace Quib

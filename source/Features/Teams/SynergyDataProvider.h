#pragma once

#include <map>
#include <memory>

#include "engine/assets/Bundle.h"
#include "source/Game/BattleData/SynergyData.h"

namespace Quib {

// The synergies of all skills, read from the bundle of the skills.
class SynergyDataProvider : public Engine::Object {
 public:
  using Synergies = std::vector<std::shared_ptr<const SynergyData>>;

  SynergyDataProvider();
  bool IsInitialized() const { return _isInitialized; }                  // true also if the synergies can't be loaded
  const Synergies& GetSynergiesBySkill(std::string_view skillId) const;  // none: the skill has no synergies

 private:
  using BySkill = std::map<std::string, Synergies, std::less<>>;
  void Load(Engine::Ref<Engine::Bundle> bundle);
  static BySkill Read(const Engine::Bytes& file);

  bool _isInitialized = false;
  BySkill _synergies;
};

}  // namespace Quib

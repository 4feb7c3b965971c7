#pragma once

#include "source/Battle/Common/TeamsAndStats.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// The bonus of an evolution to a stat.
struct StatEvolutionData {
  Battle::ECharacterStat Stat{};
  int32_t Increment = 0;
};
class CharacterEvolutionStatsViewModel : public ViewModel {
 public:
  PropertyBinding<std::vector<std::string>> Description;  // the stat's name and what is added

  void SetData(const Engine::Any& data) override;  // a StatEvolutionData
  DESCRIBED(CharacterEvolutionStatsViewModel)
};

}  // namespace Quib

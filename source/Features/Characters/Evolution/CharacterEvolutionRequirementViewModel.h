#pragma once

#include "source/Battle/Skills/Enumerations.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Characters/MaterialRequirementModel.h"
#include "source/Game/Catalogue/Models/GIModel.h"

namespace Quib {

// A material that an evolution takes. A tap leads to more of it, or tells what it is.
class CharacterEvolutionRequirementViewModel : public ViewModel {
 public:
  PropertyBinding<bool> HasEnough;
  PropertyBinding<std::shared_ptr<GIBaseItem>> GameItem;
  PropertyBinding<std::string> AmountLabel;

  void SetData(const Engine::Any& data) override;  // a MaterialRequirementModel
  void FindMaterial();

 private:
  std::shared_ptr<MaterialRequirementModel> _material;
  DESCRIBED(CharacterEvolutionRequirementViewModel)
};

// What an evolution adds to a stat.
struct StatEvolutionData {
  Battle::ECharacterStat Stat{};
  int32_t Increment = 0;
};
class CharacterEvolutionStatsViewModel : public ViewModel {
 public:
  PropertyBinding<std::vector<std::string>> Description;  // its name, the increment

  void SetData(const Engine::Any& data) override;  // a StatEvolutionData
  DESCRIBED(CharacterEvolutionStatsViewModel)
};

}  // namespace Quib

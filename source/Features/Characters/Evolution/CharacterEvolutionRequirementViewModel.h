#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Characters/MaterialRequirementModel.h"
#include "source/Game/Catalogue/Models/GIModel.h"

namespace Quib {

// A material for an evolution. A tap explains it, or shows where to get it if the player has too little.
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

}  // namespace Quib

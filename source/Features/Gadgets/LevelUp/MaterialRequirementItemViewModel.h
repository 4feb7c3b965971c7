#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Game/Catalogue/Models/GIModel.h"
#include "source/Game/Catalogue/Models/GIQuantifiedGameItemReference.h"

namespace Quib {

class MaterialDataInfo;

// A material that something costs. A tap leads to more of it, or tells what it is.
class MaterialRequirementItemViewModel : public ViewModel {
 public:
  PropertyBinding<std::shared_ptr<GIBaseItem>> MaterialIcon;
  PropertyBinding<std::string> MaterialAmount;  // "3/10"; of gold and gems only the price
  PropertyBinding<bool> MaterialAvailable;      // the player has enough

  void SetData(const Engine::Any& data) override;  // a MaterialDataInfo
  void MaterialClick();

 private:
  std::shared_ptr<MaterialDataInfo> _data;
  DESCRIBED(MaterialRequirementItemViewModel)
};

// The same below the popup that levels a gadget up, which stays where it is.
class GadgetLevelUpMaterialRequirementViewModel : public ViewModel {
 public:
  PropertyBinding<std::shared_ptr<GIBaseItem>> MaterialIcon;
  PropertyBinding<std::string> MaterialAmount;
  PropertyBinding<bool> HasRequiredAmount;

  void SetData(const Engine::Any& data) override;  // a GIQuantifiedGameItemReference
  void ResourceItemClick();

 private:
  GIQuantifiedGameItemReference _materialInfo;
  bool _showPlayerResources = false;  // also what the player has of it
  DESCRIBED(GadgetLevelUpMaterialRequirementViewModel)
};

}  // namespace Quib

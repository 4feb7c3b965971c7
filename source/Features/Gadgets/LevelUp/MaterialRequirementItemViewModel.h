#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Game/Catalogue/Models/GIModel.h"
#include "source/Game/Catalogue/Models/GIQuantifiedGameItemReference.h"

namespace Quib {

class MaterialDataInfo;

// A material that something costs. A tap shows where to find it, or explains it.
class MaterialRequirementItemViewModel : public ViewModel {
 public:
  PropertyBinding<std::shared_ptr<GIBaseItem>> MaterialIcon;
  PropertyBinding<std::string> MaterialAmount;  // "3/10"; for gold and gems only the price
  PropertyBinding<bool> MaterialAvailable;      // the player has enough

  void SetData(const Engine::Any& data) override;  // a MaterialDataInfo
  void MaterialClick();

 private:
  std::shared_ptr<MaterialDataInfo> _data;
  DESCRIBED(MaterialRequirementItemViewModel)
};

// A material that a level-up costs. The popup stays open when the player taps it.
class GadgetLevelUpMaterialRequirementViewModel : public ViewModel {
 public:
  PropertyBinding<std::shared_ptr<GIBaseItem>> MaterialIcon;
  PropertyBinding<std::string> MaterialAmount;
  PropertyBinding<bool> HasRequiredAmount;

  void SetData(const Engine::Any& data) override;  // a GIQuantifiedGameItemReference
  void ResourceItemClick();

 private:
  GIQuantifiedGameItemReference _materialInfo;
  bool _showPlayerResources = false;  // also shows how much the player has
  DESCRIBED(GadgetLevelUpMaterialRequirementViewModel)
};

}  // namespace Quib

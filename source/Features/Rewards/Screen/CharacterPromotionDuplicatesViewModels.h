#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Store/CharacterPromotionDuplicatesUpgradesData.h"

namespace Engine {
struct LayoutElement;
}

namespace Quib {

class GIModel;
class PromotionRewardViewModel;

// The popup after new promotions: which ones the player had already, and what he gets in their place.
class CharacterPromotionDuplicatesUpgradesViewModel : public ViewModel {
 public:
  using List = std::vector<std::shared_ptr<CharacterPromotionDuplicatesUpgradesData>>;
  PropertyBinding<List> Items;
  PropertyBinding<bool> IsScrollable;  // there are more than a line holds

  void SetData(const Engine::Any& data) override;
  void OnContinueClick();
  DESCRIBED(CharacterPromotionDuplicatesUpgradesViewModel)
};

class CharacterPromotionDuplicateUpgradeItemViewModel : public ViewModelOf<CharacterPromotionDuplicatesUpgradesData> {
 public:
  PropertyBinding<bool> IsDuplicate;  // else a better one of a character whose lower promotion he had
  PropertyBinding<int32_t> ConvertedLevel;
  PropertyBinding<std::shared_ptr<GIModel>> ConvertedMaterialIcon;
  PropertyBinding<int32_t> ConvertedMaterialAmount;

  void Initialize() override;
  void SetData(const Engine::Any& data) override;
  void OnShow() override;

 private:
  float _singleWidth = 0, _multipleWidth = 0;  // of the row, alone or beside others
  Engine::Ref<PromotionRewardViewModel> _promotionReward;
  Engine::Ref<Engine::LayoutElement> _layout;
  DESCRIBED(CharacterPromotionDuplicateUpgradeItemViewModel)
};

}  // namespace Quib

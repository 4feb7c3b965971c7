#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Store/CharacterPromotionDuplicatesUpgradesData.h"

namespace Engine {
struct LayoutElement;
}

namespace Quib {

class GIModel;
class PromotionRewardViewModel;

// The popup after new promotions: which ones the player already had, and what the player gets instead.
class CharacterPromotionDuplicatesUpgradesViewModel : public ViewModel {
 public:
  using List = std::vector<std::shared_ptr<CharacterPromotionDuplicatesUpgradesData>>;
  PropertyBinding<List> Items;
  PropertyBinding<bool> IsScrollable;  // there are more than fit into the row

  void SetData(const Engine::Any& data) override;
  void OnContinueClick();
  DESCRIBED(CharacterPromotionDuplicatesUpgradesViewModel)
};

class CharacterPromotionDuplicateUpgradeItemViewModel : public ViewModelOf<CharacterPromotionDuplicatesUpgradesData> {
 public:
  // False: the promotion is higher than the one that the player had of this character.
  PropertyBinding<bool> IsDuplicate;
  PropertyBinding<int32_t> ConvertedLevel;
  PropertyBinding<std::shared_ptr<GIModel>> ConvertedMaterialIcon;
  PropertyBinding<int32_t> ConvertedMaterialAmount;

  void Initialize() override;
  void SetData(const Engine::Any& data) override;
  void OnShow() override;

 private:
  float _singleWidth = 0, _multipleWidth = 0;  // widths of the row for one item and for several
  Engine::Ref<PromotionRewardViewModel> _promotionReward;
  Engine::Ref<Engine::LayoutElement> _layout;
  DESCRIBED(CharacterPromotionDuplicateUpgradeItemViewModel)
};

}  // namespace Quib

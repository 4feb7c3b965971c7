#pragma once

#include "source/Features/Rewards/GadgetLook.h"
#include "source/Features/Rewards/Screen/BaseRewardAmountViewModel.h"
#include "source/Features/Rewards/Screen/CharacterPiecesViewModel.h"
#include "source/Features/Rewards/Screen/PromotionCardViewModels.h"
#include "source/Features/Rewards/Screen/RewardWidget.h"

namespace Engine {
struct Sprite;
}

// The widgets of the reward screen, one for each kind of reward.
namespace Quib {

struct InventoryItemsMessage;

class CharacterPieceRewardViewModel : public RewardWidget<CharacterPieceRewardData, CharacterPiecesViewModel> {
  void Draw(CharacterPieceRewardData& reward) override;
  DESCRIBED(CharacterPieceRewardViewModel)
};

class PromotionRewardViewModel : public RewardWidget<PromotionRewardData, AnimatedPromotionViewModel> {
  void Draw(PromotionRewardData& reward) override;
  DESCRIBED(PromotionRewardViewModel)
};

// Base of all widgets except those of characters: an amount, and a clip in which the widget appears.
class CommonRewardViewModel : public BaseRewardAmountViewModel {
 public:
  PropertyBinding<std::string> ItemName;
  PropertyBinding<std::string> OwnedAmount;  // a sentence with the player's amount, which includes this reward
  PropertyBinding<bool> SkipRevealTrigger;

 protected:
  // owned: how many the player has. "" (can't be counted) and "0" (the reward went elsewhere) aren't shown.
  void Describe(const std::string& name, const std::string& owned);
  void Reveal();
  void Skip() { SkipRevealTrigger = true; }
  void ShowAtOnce() { Skip(); }

 private:
  std::string _revealTriggerName = "reveal";
  DESCRIBED(CommonRewardViewModel)
};

class DefaultRewardViewModel : public RewardWidget<DefaultRewardData, CommonRewardViewModel> {
 public:
  PropertyBinding<std::shared_ptr<GIModel>> GameItemIcon;
  PropertyBinding<bool> IsUnknown;          // the catalogue lacks the item, as a newer server may give it
  PropertyBinding<bool> HighlightMaterial;  // the player is looking for this item

  void Initialize() override;

 private:
  void Draw(DefaultRewardData& reward) override;
  void HandleItems(const InventoryItemsMessage&) { DescribeItem(); }  // the reward may come after its popup
  void DescribeItem();
  DESCRIBED(DefaultRewardViewModel)
};

class GadgetRewardViewModel : public RewardWidget<GadgetRewardData, CommonRewardViewModel> {
 public:
  PropertyBinding<std::string> GadgetSetIconPath;
  PropertyBinding<Engine::Ref<Engine::Sprite>> RarityFrame, PrimaryStatIcon;
  PropertyBinding<int32_t> Level;

  void OnHide() override;

 private:
  void Draw(GadgetRewardData& reward) override;
  void Explain(const GadgetRewardData& reward) override;
  void HandleLook();

  GadgetLook _look;
  DESCRIBED(GadgetRewardViewModel)
};

}  // namespace Quib

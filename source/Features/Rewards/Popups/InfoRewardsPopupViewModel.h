#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/Gadgets/GadgetDescriptions.h"
#include "source/Features/Rewards/GadgetLook.h"
#include "source/Features/Rewards/InfoRewardPopupData.h"

namespace Quib {

namespace Battle {
struct ISkill;
}
class CharacterDataInfo;
class GIRegion;
struct ItemFacts;

// The popup that explains a reward or an item: what it is, how many the player has, and what it is good for. It opens
// with InfoRewardPopupData, or with the item alone.
class InfoRewardsPopupViewModel : public InitializableViewModel {
 public:
  PropertyBinding<std::shared_ptr<GIModel>> GameItem;
  PropertyBinding<std::string> ItemName, ItemDescription, ItemCount;
  PropertyBinding<bool> ShowItemAmount;
  PropertyBinding<std::vector<std::shared_ptr<CharacterDataInfo>>> RelatedCharacers;
  PropertyBinding<bool> IsNeededByCharacters;

  PropertyBinding<bool> IsCharacter;  // true also for a piece of a character
  PropertyBinding<std::string> CharacterTags, CharacterProgressBarText, CharacterAmountText;
  PropertyBinding<float> CharacterProgressBarValue;
  PropertyBinding<bool> ShowProgressBar;
  PropertyBinding<int32_t> ItemMax;  // how far the character can evolve
  PropertyBinding<std::shared_ptr<const Battle::ISkill>> CharacterArchetype;
  PropertyBinding<std::string> ArchetypeTag;  // the tag whose icon shows; "": none
  PropertyBinding<std::shared_ptr<GIRegion>> CharacterRegion;

  PropertyBinding<bool> IsGroupPromotion, IsCharacterPromotion;
  PropertyBinding<int32_t> PromotionLevel;

  PropertyBinding<bool> IsGadget, HasRestrictedSkill;
  PropertyBinding<std::string> GadgetName, GadgetLevel, MaxLevel, GadgetSetTiTle, GadgetVfxText, PrimaryStatDescription;
  PropertyBinding<Engine::Ref<Engine::Sprite>> RarityFrame, PrimaryStatIcon;
  PropertyBinding<std::vector<SubStatContext>> SubStats;
  PropertyBinding<std::vector<GadgetSetDescriptionContext>> SetDescriptionContexts;

  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void HandleDisable() override;
  void ClosePopup();
  void OnAfterScrollRectItemsAdded();  // called when the rows are listed of the characters who need the item

 private:
  void ShowItem();
  void ShowCharacter(const std::shared_ptr<CharacterDataInfo>& character);
  Engine::Routine ShowArchetype(std::string characterId);
  void ShowPromotion();
  void ShowGadget();
  void HandleGadgetLook();

  InfoRewardPopupData _data;
  GadgetLook _gadgetLook;
  Engine::Ref<ViewModel> _characterPromotionViewModel;  // gets a PromotionRewardData
  DESCRIBED(InfoRewardsPopupViewModel)
};

}  // namespace Quib

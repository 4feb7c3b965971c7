#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Characters/Portraits/PortraitNumbers.h"
#include "source/Features/Gadgets/GadgetDescriptions.h"

namespace Quib {

class GadgetChoice;
class GICharacterAttributeData;
struct CollectionSelectedCharacterChanged;

// The gadgets of the selected character: on the character's screen with their effects, on the gadgets' screen to change
// them. The slots are GadgetSlotViewModels below this object.
class EquippedGadgetsViewModel : public ViewModel {
 public:
  PropertyBinding<bool> HasGadgetsFeature;
  PropertyBinding<bool> GadgetsListRequestFinished;  // false: the gadgets are still loading
  PropertyBinding<bool> CanOpenGadgetsInventory;     // the player has the character
  PropertyBinding<int32_t> SelectedGadgetSlot;       // -1 if there is none
  PropertyBinding<std::string> CharacterName;
  PropertyBinding<std::shared_ptr<GICharacterAttributeData>> CharacterStrength;  // including all gadgets
  PropertyBinding<bool> ShowLevelUpNotificationBadge;
  PropertyBinding<std::string> LevelUpNotificationBadgeCounter;  // how many gadgets can be levelled up now
  PropertyBinding<bool> ShowNoEquippedGadgetsMessage;
  PropertyBinding<std::vector<GadgetSetDescriptionItemContext>> SetDescriptionItemContexts;
  PropertyBinding<std::vector<std::string>> GadgetBoostsDescriptions;
  PropertyBinding<bool> PartialSetActive, FullSetActive;
  PropertyBinding<bool> BackgroundPanelGray, BackgroundPanelSilver, BackgroundPanelPurple;  // one at a time
  PropertyBinding<Engine::Color> BackgroundPanelColor;
  PropertyBinding<bool> RunSetPanelAnimationFeedback;  // the background has changed its colour

  void HandleCreation() override;
  void OnShow() override;
  void OnInventoryButtonClick();
  void OnGadgetSlotSelected0() { OnGadgetSlotSelect(0); }
  void OnGadgetSlotSelected1() { OnGadgetSlotSelect(1); }
  void OnGadgetSlotSelected2() { OnGadgetSlotSelect(2); }
  void OnGadgetSlotSelected3() { OnGadgetSlotSelect(3); }

 private:
  void Refresh();
  void ShowWorn();
  void ShowSets();
  void OnGadgetSlotSelect(int32_t slot);

  Engine::Ref<GadgetChoice> _choice;
  Engine::Color _grayBackroundPanelColor{0.952f, 0.952f, 0.952f, 0.5f};
  Engine::Color _silverBackroundPanelColor{0.619f, 0.933f, 1, 0.5f};
  Engine::Color _purpleBackroundPanelColor{0.839f, 0.737f, 0.996f, 0.5f};
  DESCRIBED(EquippedGadgetsViewModel)
};

// The portrait of the character that wears the gadgets.
class GadgetInventoryTazoViewModel : public ViewModel, public PortraitNumbers {
 public:
  PropertyBinding<std::string> RegionIcon, ArchetypeIcon;  // the names of the tags; empty: none

  void HandleCreation() override;
  void OnShow() override;

 private:
  void HandleSelection(const CollectionSelectedCharacterChanged&);
  DESCRIBED(GadgetInventoryTazoViewModel)
};

// A line about the sum of all gadgets for one stat.
class GadgetBoostDescriptionViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> Description;
  void SetData(const Engine::Any& data) override;
  DESCRIBED(GadgetBoostDescriptionViewModel)
};

}  // namespace Quib

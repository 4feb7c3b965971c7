#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Characters/Portraits/PortraitNumbers.h"
#include "source/Features/Gadgets/GadgetDescriptions.h"

namespace Quib {

class GadgetChoice;
class GICharacterAttributeData;
struct CollectionSelectedCharacterChanged;

// What the selected character wears: on his own screen what it gives him, among the gadgets to change it. The places are
// GadgetSlotViewModels below.
class EquippedGadgetsViewModel : public ViewModel {
 public:
  PropertyBinding<bool> HasGadgetsFeature, GadgetsListRequestFinished;  // else they are still on their way
  PropertyBinding<bool> CanOpenGadgetsInventory;                        // the player owns him
  PropertyBinding<int32_t> SelectedGadgetSlot;                          // -1: none
  PropertyBinding<std::string> CharacterName;
  PropertyBinding<std::shared_ptr<GICharacterAttributeData>> CharacterStrength;  // with all that he wears
  PropertyBinding<bool> ShowLevelUpNotificationBadge;
  PropertyBinding<std::string> LevelUpNotificationBadgeCounter;  // of them that can grow now
  PropertyBinding<bool> ShowNoEquippedGadgetsMessage;
  PropertyBinding<std::vector<GadgetSetDescriptionItemContext>> SetDescriptionItemContexts;
  PropertyBinding<std::vector<std::string>> GadgetBoostsDescriptions;
  PropertyBinding<bool> PartialSetActive, FullSetActive;
  PropertyBinding<bool> BackgroundPanelGray, BackgroundPanelSilver, BackgroundPanelPurple;  // of these one
  PropertyBinding<Engine::Color> BackgroundPanelColor;
  PropertyBinding<bool> RunSetPanelAnimationFeedback;  // the colour has changed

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

// The disc of whoever wears them.
class GadgetInventoryTazoViewModel : public ViewModel, public PortraitNumbers {
 public:
  PropertyBinding<std::string> RegionIcon, ArchetypeIcon;  // the tags; "": none

  void HandleCreation() override;
  void OnShow() override;

 private:
  void HandleSelection(const CollectionSelectedCharacterChanged&);
  DESCRIBED(GadgetInventoryTazoViewModel)
};

// A line about all that they give to one stat.
class GadgetBoostDescriptionViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> Description;
  void SetData(const Engine::Any& data) override;
  DESCRIBED(GadgetBoostDescriptionViewModel)
};

}  // namespace Quib

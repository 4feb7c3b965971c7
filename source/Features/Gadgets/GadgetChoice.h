#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Gadgets/GadgetsConstants.h"

namespace Quib {

struct CollectionSelectedCharacterChanged;
struct InventoryItemsMessage;

// What the player has in hand on the gadget screens. All that their panels show follows from it: they draw at OnChanged.
//   _choice = Owner().FindAbove<GadgetChoice>();  // in HandleCreation
//   _choice->Gadget = gadget->PlayerItemId;       // a tap in the grid
class GadgetChoice : public ViewModel {
 public:
  PropertyBinding<int32_t> Slot;        // of the character; -1: none
  PropertyBinding<std::string> Gadget;  // picked in the grid, the player's item; "": none
  PropertyBinding<std::string> Set;     // listed there; "": all
  PropertyBinding<bool> TellsOfSet;     // what that set gives is told in place of what he wears
  PropertyBinding<bool> ChoosesSet;     // all sets lie before him in place of the gadgets
  Engine::Event<> OnChanged;            // once a frame, also for the service's news and refusals

  std::string Character() const;                           // whose slots these are; "": nobody is selected
  GadgetService::Gadget Left() const;                      // what he wears in that slot; null: nothing
  GadgetService::Gadget Right() const;                     // what is picked, unless he wears it
  bool IsWorn(const GadgetService::Gadget& gadget) const;  // by him

  using Slots = std::array<GadgetService::Gadget, GadgetsConstants::GADGETS_SLOTS_SIZE>;  // null: it is empty
  Slots Worn() const { return Arrange(_gadgetService->GetGadgetsEquippedByCharacter(Character())); }
  static Slots Arrange(const GadgetService::Gadgets& worn);  // whatever place the server has noted for them

  void PickSlot(int32_t slot);
  void PickGadget(const GadgetService::Gadget& gadget);
  void PickSet(const std::string& setId);  // again: what it gives is told no more
  void ChooseSet(bool isChoosing);

  void HandleCreation() override;
  void OnShow() override;  // nothing is in hand
  void HandleEnable() override { _isOutdated = true; }
  void HandleLateFrame() override;

 private:
  void PickFirstEmptySlot();
  void HandleSelection(const CollectionSelectedCharacterChanged&);
  void HandleItems(const InventoryItemsMessage&) { _isOutdated = true; }  // he can pay more, or less
  void HandleEquipped(int32_t slot, const std::string& characterId, const GadgetService::Gadget& gadget);
  void HandleUnequipped(int32_t slot, const std::string& characterId, const GadgetService::Gadget& gadget);

  Engine::Ref<GadgetService> _gadgetService;
  bool _isOutdated = false;
  DESCRIBED(GadgetChoice)
};

}  // namespace Quib

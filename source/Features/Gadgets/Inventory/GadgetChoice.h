#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Gadgets/GadgetsConstants.h"

namespace Quib {

struct CollectionSelectedCharacterChanged;
struct InventoryItemsMessage;

// What is selected on the gadget screens. All panels derive what they show from it, and update at OnChanged.
//   _choice = Owner().FindAbove<GadgetChoice>();  // in HandleCreation
//   _choice->Gadget = gadget->PlayerItemId;       // a tap in the grid
class GadgetChoice : public ViewModel {
 public:
  PropertyBinding<int32_t> Slot;        // of the character's slots; -1: none
  PropertyBinding<std::string> Gadget;  // selected in the grid, by the player's item; empty: none
  PropertyBinding<std::string> Set;     // the set whose gadgets are listed; empty: all
  PropertyBinding<bool> ShowsSetInfo;   // a panel explains that set, in place of the gadget in the slot
  PropertyBinding<bool> IsChoosingSet;  // the choice of all sets is open, in place of the gadgets
  Engine::Event<> OnChanged;            // at most once a frame; also after changes and refusals by the server

  std::string Character() const;        // the selected character; empty: none
  GadgetService::Gadget Left() const;   // the gadget in the selected slot; null: the slot is empty
  GadgetService::Gadget Right() const;  // the gadget selected in the grid; null if the character already wears it
  bool IsWorn(const GadgetService::Gadget& gadget) const;  // by the selected character

  using Slots = std::array<GadgetService::Gadget, GadgetsConstants::GADGETS_SLOTS_SIZE>;  // null: it is empty
  Slots Worn() const { return Arrange(_gadgetService->GetGadgetsEquippedByCharacter(Character())); }
  // Each gadget gets a slot, even if the server names one slot twice.
  static Slots Arrange(const GadgetService::Gadgets& worn);

  void PickSlot(int32_t slot);
  void PickGadget(const GadgetService::Gadget& gadget);
  void PickSet(const std::string& setId);  // selecting the same set again closes its explanation
  void ChooseSet(bool isChoosing);

  void HandleCreation() override;
  void OnShow() override;  // clears the selection
  void HandleEnable() override { _isOutdated = true; }
  void HandleLateFrame() override;

 private:
  void PickFirstEmptySlot();
  void HandleSelection(const CollectionSelectedCharacterChanged&);
  void HandleItems(const InventoryItemsMessage&) { _isOutdated = true; }  // prices may be affordable now, or no longer
  void HandleEquipped(int32_t slot, const std::string& characterId, const GadgetService::Gadget& gadget);
  void HandleUnequipped(int32_t slot, const std::string& characterId, const GadgetService::Gadget& gadget);

  Engine::Ref<GadgetService> _gadgetService;
  bool _isOutdated = false;
  DESCRIBED(GadgetChoice)
};

}  // namespace Quib

#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Gadgets/GadgetService.h"

namespace Quib {

struct CollectionSelectedCharacterChanged;

// What the player has in hand on the gadget screens. All that their panels show follows from it: they draw at OnChanged.
//   _choice = Owner().FindAbove<GadgetChoice>();  // in HandleCreation
//   _choice->Gadget = gadget->PlayerItemId;       // a tap in the grid
class GadgetChoice : public ViewModel {
 public:
  PropertyBinding<int32_t> Slot;        // of the character; -1: none
  PropertyBinding<std::string> Gadget;  // picked in the grid, the player's item; "": none
  PropertyBinding<std::string> Set;     // listed there; "": all
  Engine::Event<> OnChanged;            // once a frame, also for the service's news and refusals

  std::string Character() const;                           // whose slots these are; "": nobody is selected
  GadgetService::Gadget Left() const;                      // what he wears in that slot; null: nothing
  GadgetService::Gadget Right() const;                     // what is picked, unless he wears it
  bool IsWorn(const GadgetService::Gadget& gadget) const;  // by him

  void HandleCreation() override;
  void OnShow() override;  // nothing is in hand
  void HandleLateFrame() override;

 private:
  void HandleSelection(const CollectionSelectedCharacterChanged&);

  Engine::Ref<GadgetService> _gadgetService;
  bool _isOutdated = false;
  DESCRIBED(GadgetChoice)
};

}  // namespace Quib

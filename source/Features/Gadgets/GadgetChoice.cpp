#include "source/Features/Gadgets/GadgetChoice.h"

#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Collection/CollectionMessages.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"
#include "source/Game/Services/Collaborator.h"

namespace Quib {

DESCRIBE(GadgetChoice, ViewModel, Slot, Gadget, Set);

void GadgetChoice::HandleCreation() {
  ViewModel::HandleCreation();
  _gadgetService = The<GadgetService>();
  const auto change = Engine::Bind(this, [this](const auto&...) { _isOutdated = true; });
  for (IPropertyBinding* one : std::initializer_list<IPropertyBinding*>{&Slot, &Gadget, &Set}) {
    one->OnPropertyChanged.Add(change);
  }
  GadgetService& service = *_gadgetService;
  for (auto* event : {&service.OnGadgetEquipped, &service.OnGadgetUnequipped}) event->Add(change);
  for (auto* event : {&service.OnGadgetLevelUp, &service.OnAddFavorite, &service.OnRemoveFavorite}) event->Add(change);
  for (auto* event : {&service.OnGadgetsRollback, &service.OnGadgetsRecycleRollback, &service.OnGadgetSetMapChange}) {
    event->Add(change);
  }
  service.OnGadgetsRecycle.Add(change);
  service.OnGadgetsRecycleSuccess.Add(change);
  ListenWhileShown<&GadgetChoice::HandleSelection>(this);
}

void GadgetChoice::OnShow() {
  Slot = -1;
  Gadget = Set = "";
  ViewModel::OnShow();
}

void GadgetChoice::HandleSelection(const CollectionSelectedCharacterChanged&) { Slot = -1; }

void GadgetChoice::HandleLateFrame() {
  if (!std::exchange(_isOutdated, false)) return;
  OnChanged.Raise();
}

std::string GadgetChoice::Character() const {
  const auto character = The<CollectionFacade>()->GetSelectedCharacterInfo();
  return character ? character->GameItemId() : "";
}

GadgetService::Gadget GadgetChoice::Left() const {
  for (const auto& gadget : _gadgetService->GetGadgetsEquippedByCharacter(Character())) {
    if (gadget->EquippedSlot == Slot) return gadget;
  }
  return nullptr;
}

GadgetService::Gadget GadgetChoice::Right() const {
  const auto gadget = _gadgetService->GetPlayerGadget(Gadget);
  return gadget && !IsWorn(gadget) ? gadget : nullptr;
}

bool GadgetChoice::IsWorn(const GadgetService::Gadget& gadget) const {
  return !gadget->EquippedByCharacter.empty() && gadget->EquippedByCharacter == Character();
}

}  // namespace Quib

#include "source/Features/Gadgets/Inventory/GadgetChoice.h"

#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Collection/CollectionMessages.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(GadgetChoice, ViewModel, Slot, Gadget, Set, ShowsSetInfo, IsChoosingSet);

void GadgetChoice::HandleCreation() {
  ViewModel::HandleCreation();
  _gadgetService = The<GadgetService>();
  const auto change = Engine::Bind(this, [this](const auto&...) { _isOutdated = true; });
  for (IPropertyBinding* property :
       std::initializer_list<IPropertyBinding*>{&Slot, &Gadget, &Set, &ShowsSetInfo, &IsChoosingSet}) {
    property->OnPropertyChanged.Add(change);
  }
  GadgetService& service = *_gadgetService;
  service.OnGadgetEquipped.Add(Engine::Bind<&GadgetChoice::HandleEquipped>(this));
  service.OnGadgetUnequipped.Add(Engine::Bind<&GadgetChoice::HandleUnequipped>(this));
  for (auto* event : {&service.OnGadgetEquipped, &service.OnGadgetUnequipped}) event->Add(change);
  for (auto* event : {&service.OnGadgetLevelUp, &service.OnAddFavorite, &service.OnRemoveFavorite}) event->Add(change);
  for (auto* event : {&service.OnGadgetsRollback, &service.OnGadgetsRecycleRollback, &service.OnGadgetSetMapChange}) {
    event->Add(change);
  }
  service.OnGadgetsRollback.Add(Engine::Bind(this, [this] { Gadget = ""; }));
  service.OnGadgetListLoaded.Add(change);
  service.OnGadgetsRecycle.Add(change);
  service.OnGadgetsRecycleSuccess.Add(change);
  ListenWhileShown<&GadgetChoice::HandleSelection, &GadgetChoice::HandleItems>(this);
}

void GadgetChoice::OnShow() {
  Slot = -1;
  Gadget = Set = "";
  ShowsSetInfo = IsChoosingSet = false;
  _isOutdated = true;
  ViewModel::OnShow();
}

void GadgetChoice::HandleSelection(const CollectionSelectedCharacterChanged&) {
  Slot = -1;
  _isOutdated = true;
}

void GadgetChoice::HandleLateFrame() {
  if (!std::exchange(_isOutdated, false)) return;
  OnChanged.Raise();
}

std::string GadgetChoice::Character() const {
  const auto character = The<CollectionFacade>()->GetSelectedCharacterInfo();
  return character ? character->GameItemId() : "";
}

GadgetChoice::Slots GadgetChoice::Arrange(const GadgetService::Gadgets& worn) {
  Slots slots;
  for (const auto& gadget : worn) {
    auto slot = slots.begin() + std::clamp(gadget->EquippedSlot, 0, int32_t(slots.size()) - 1);
    if (*slot) slot = std::ranges::find(slots, nullptr);
    if (slot != slots.end()) *slot = gadget;
  }
  return slots;
}

GadgetService::Gadget GadgetChoice::Left() const { return Slot < 0 ? nullptr : Worn()[size_t(int32_t(Slot))]; }

GadgetService::Gadget GadgetChoice::Right() const {
  const auto gadget = _gadgetService->GetPlayerGadget(Gadget);
  return gadget && !IsWorn(gadget) ? gadget : nullptr;
}

bool GadgetChoice::IsWorn(const GadgetService::Gadget& gadget) const {
  return !gadget->EquippedByCharacter.empty() && gadget->EquippedByCharacter == Character();
}

// ---- Selecting

// A gadget of the grid that the character wears is selected only together with its slot.
void GadgetChoice::PickSlot(int32_t slot) {
  const auto picked = _gadgetService->GetPlayerGadget(Gadget);
  if (slot != Slot && picked && IsWorn(picked)) Gadget = "";
  Slot = slot;
  ShowsSetInfo = false;
}

// Selects the slot into which the next gadget goes. If all are full, it is the first one.
void GadgetChoice::PickFirstEmptySlot() {
  if (Slot >= 0) return;
  const Slots worn = Worn();
  const auto empty = std::ranges::find(worn, nullptr);
  Slot = empty == worn.end() ? 0 : int32_t(empty - worn.begin());
}

void GadgetChoice::PickGadget(const GadgetService::Gadget& gadget) {
  if (IsWorn(gadget)) {
    const Slots worn = Worn();
    const auto slot = std::ranges::find(worn, gadget);
    // Not found: the character wears more gadgets than there are slots.
    if (slot != worn.end()) PickSlot(int32_t(slot - worn.begin()));
  }
  Gadget = gadget->PlayerItemId;
  ShowsSetInfo = false;
  _gadgetService->MarkGadgetAsViewed(gadget->PlayerItemId);
}

void GadgetChoice::PickSet(const std::string& setId) {
  ShowsSetInfo = !setId.empty() && !(ShowsSetInfo && Set == setId);
  Set = setId;
  Gadget = "";
  if (IsChoosingSet) ChooseSet(false);
}

void GadgetChoice::ChooseSet(bool isChoosing) {
  IsChoosingSet = isChoosing;
  if (!isChoosing) PickFirstEmptySlot();
}

// ---- After a change

// Selects the next empty slot, so that the player can equip the next gadget at once.
void GadgetChoice::HandleEquipped(int32_t slot, const std::string&, const GadgetService::Gadget&) {
  Gadget = "";
  if (!IsShown() || slot < 0) return;
  const Slots worn = Worn();
  for (size_t step = 1; step < worn.size(); ++step) {
    const size_t next = (size_t(slot) + step) % worn.size();
    if (!worn[next]) return void(Slot = int32_t(next));
  }
  Slot = slot;
}
void GadgetChoice::HandleUnequipped(int32_t, const std::string&, const GadgetService::Gadget&) { Gadget = ""; }

}  // namespace Quib

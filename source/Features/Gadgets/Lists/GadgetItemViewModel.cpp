#include "source/Features/Gadgets/Lists/GadgetItemViewModel.h"

#include "engine/render/Texture.h"
#include "source/Features/Gadgets/Inventory/GadgetChoice.h"
#include "source/Features/Gadgets/SetIfChanged.h"
#include "source/Game/Catalogue/Models/GIGadgetSet.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(GadgetItemViewModel, ViewModel, RarityFrame, PrimaryStatIcon, GadgetSetIconPath, Level, IsActiveGadget, IsNew,
         IsFavorite, ShowLevelUpNotificationBadge, IsEquipped, IsEquippedByThisToon, ShowHighlight,
         EquippedBadgeBackgroundColor, SelectGadget, _colorEquippedBySelected, _colorEquippedByAnother);
DESCRIBE(GadgetSlotViewModel, GadgetItemViewModel, ShowSlotEffect, _slot);

void GadgetItemViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  _choice = Owner().FindAbove<GadgetChoice>();
  if (_choice) _choice->OnChanged.Add(Engine::Bind<&GadgetItemViewModel::Refresh>(this));
}

void GadgetItemViewModel::SetData(const Engine::Any& data) { Show(data.TryShare<PlayerItemGadget>()); }
void GadgetItemViewModel::OnHide() {
  Clear();
  ViewModel::OnHide();
}
void GadgetItemViewModel::Clear() {
  _gadget = nullptr;
  _look.Clear();
  ClearBindings();
}
void GadgetItemViewModel::Refresh() {
  if (_gadget) Show(_gadget);
}

void GadgetItemViewModel::Show(const std::shared_ptr<PlayerItemGadget>& gadget) {
  if (!gadget) return Clear();
  if (gadget != _gadget) _look.Load(gadget, Engine::Bind<&GadgetItemViewModel::HandleLook>(this));
  _gadget = gadget;
  IsActiveGadget = true;
  Level = gadget->Level;
  IsNew = gadget->IsNew;
  IsFavorite = gadget->IsFavorite;
  ShowLevelUpNotificationBadge = The<GadgetService>()->CanLevelUp(gadget);
  IsEquipped = !gadget->EquippedByCharacter.empty();
  IsEquippedByThisToon = _choice && _choice->IsWorn(gadget);
  EquippedBadgeBackgroundColor = IsEquippedByThisToon ? _colorEquippedBySelected : _colorEquippedByAnother;
  ShowHighlight = _choice && _choice->Gadget == gadget->PlayerItemId;
}
void GadgetItemViewModel::HandleLook() {
  SetIfChanged(RarityFrame, _look.RarityFrame);
  SetIfChanged(PrimaryStatIcon, _look.PrimaryStatIcon);
  SetIfChanged(GadgetSetIconPath, _look.SetIconPath);
}

void GadgetItemViewModel::SelectGadget() {
  if (_choice && _gadget) _choice->PickGadget(_gadget);
}

// ---- Worn

void GadgetSlotViewModel::Refresh() {
  const auto gadget = _choice->Worn()[size_t(_slot)];
  Show(gadget);
  ShowHighlight = _choice->Slot == _slot;
  const auto sets = The<GadgetService>()->GetGadgetSetData(_choice->Character());
  ShowSlotEffect = gadget && std::ranges::any_of(sets, [&](const GadgetService::GadgetSetEquippedData& set) {
                     return set.PartialSetEquipped && set.GadgetSet->Id() == gadget->GadgetSetId;
                   });
}

}  // namespace Quib

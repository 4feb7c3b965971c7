#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Rewards/GadgetLook.h"

namespace Quib {

class GadgetChoice;

// One of the player's gadgets, in a list or among rewards. Below a GadgetChoice a tap selects it.
class GadgetItemViewModel : public ViewModel {
 public:
  PropertyBinding<Engine::Ref<Engine::Sprite>> RarityFrame, PrimaryStatIcon;
  PropertyBinding<std::string> GadgetSetIconPath;
  PropertyBinding<int32_t> Level;
  PropertyBinding<bool> IsActiveGadget;  // false: the slot is empty
  PropertyBinding<bool> IsNew, IsFavorite, ShowLevelUpNotificationBadge;
  PropertyBinding<bool> IsEquipped, IsEquippedByThisToon;
  PropertyBinding<bool> ShowHighlight;                          // the gadget is selected
  PropertyBinding<Engine::Color> EquippedBadgeBackgroundColor;  // also the colour of the highlight

  void HandleCreation() override;
  void SetData(const Engine::Any& data) override;  // a PlayerItemGadget
  void OnHide() override;
  void SelectGadget();

 protected:
  virtual void Refresh();  // called whenever the selection or the gadget has changed
  void Show(const std::shared_ptr<PlayerItemGadget>& gadget);

  Engine::Ref<GadgetChoice> _choice;  // none: gadgets can't be selected here

 private:
  void Clear();
  void HandleLook();

  std::shared_ptr<PlayerItemGadget> _gadget;  // null: the slot is empty
  GadgetLook _look;
  Engine::Color _colorEquippedBySelected{1, 0.918f, 0.4f, 1}, _colorEquippedByAnother{0.545f, 0.612f, 0.906f, 1};
  DESCRIBED(GadgetItemViewModel)
};

// One of a character's slots for gadgets.
class GadgetSlotViewModel : public GadgetItemViewModel {
 public:
  PropertyBinding<bool> ShowSlotEffect;  // the gadget belongs to an active set

 protected:
  void Refresh() override;

 private:
  int32_t _slot = 0;
  DESCRIBED(GadgetSlotViewModel)
};

}  // namespace Quib

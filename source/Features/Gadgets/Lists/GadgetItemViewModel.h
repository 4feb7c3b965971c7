#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Rewards/GadgetLook.h"

namespace Quib {

class GadgetChoice;

// A gadget of the player's, in a list of them or among rewards. Below a GadgetChoice it can be picked.
class GadgetItemViewModel : public ViewModel {
 public:
  PropertyBinding<Engine::Ref<Engine::Sprite>> RarityFrame, PrimaryStatIcon;
  PropertyBinding<std::string> GadgetSetIconPath;
  PropertyBinding<int32_t> Level;
  PropertyBinding<bool> IsActiveGadget;  // there is one
  PropertyBinding<bool> IsNew, IsFavorite, ShowLevelUpNotificationBadge;
  PropertyBinding<bool> IsEquipped, IsEquippedByThisToon;
  PropertyBinding<bool> ShowHighlight;                          // it is in the player's hand
  PropertyBinding<Engine::Color> EquippedBadgeBackgroundColor;  // also of that highlight

  void HandleCreation() override;
  void SetData(const Engine::Any& data) override;  // a PlayerItemGadget
  void OnHide() override;
  void SelectGadget();

 protected:
  virtual void Refresh();  // whenever something has changed
  void Show(const std::shared_ptr<PlayerItemGadget>& gadget);

  Engine::Ref<GadgetChoice> _choice;  // none: nobody picks here

 private:
  void Clear();
  void HandleLook();

  std::shared_ptr<PlayerItemGadget> _gadget;  // null: nothing is shown
  GadgetLook _look;
  Engine::Color _colorEquippedBySelected{1, 0.918f, 0.4f, 1}, _colorEquippedByAnother{0.545f, 0.612f, 0.906f, 1};
  DESCRIBED(GadgetItemViewModel)
};

// One of the places where a character wears gadgets.
class GadgetSlotViewModel : public GadgetItemViewModel {
 public:
  PropertyBinding<bool> ShowSlotEffect;  // what is in it belongs to a set that already gives something

 protected:
  void Refresh() override;

 private:
  int32_t _slot = 0;
  DESCRIBED(GadgetSlotViewModel)
};

}  // namespace Quib

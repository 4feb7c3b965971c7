#pragma once

#include "source/Common/Bindings/Indexed2DValue.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/ResourceSearch/ResourceSearchContexts.h"
#include "source/Features/Rewards/GadgetLook.h"

namespace Quib {

class GICharacter;
class GIModel;

// One of several missing items, and the button that looks for it.
class FindMultipleResourcesPopupItemViewModel : public ViewModelOf<FindResourceItem> {
 public:
  PropertyBinding<std::string> Name, Amount;  // "3/10"; for gadgets how many the player has
  PropertyBinding<std::string> ButtonLabel;   // a key
  PropertyBinding<std::shared_ptr<GIModel>> GameItem;
  PropertyBinding<Engine::Color> TextColor;

  // ---- Only for a character's pieces
  PropertyBinding<bool> IsCharacter;
  PropertyBinding<std::shared_ptr<GICharacter>> CharacterGameItem;
  PropertyBinding<Indexed2DValue> TazoIndex;

  // ---- Only for a gadget
  PropertyBinding<bool> IsGadget;
  PropertyBinding<Engine::Ref<Engine::Sprite>> RarityFrame, PrimaryStatIcon;

  void OnShow() override;
  void HandleDisable() override;
  void Find();

 private:
  void ShowGadget();
  void ShowGadgetLook();

  Engine::Color _gadgetTextColor{1, 1, 1, 1}, _defaultTextColor{1, 1, 1, 1};
  GadgetLook _look;
  DESCRIBED(FindMultipleResourcesPopupItemViewModel)
};

}  // namespace Quib

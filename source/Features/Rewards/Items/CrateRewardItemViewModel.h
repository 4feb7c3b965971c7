#pragma once

#include "source/Common/Bindings/Indexed2DValue.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Engine {
struct UiRect;
}

namespace Quib {

class GICharacter;
class GIItemDropEntity;
class GIModel;

// The card of an item from a crate, a purchase or a prize wheel. Except at the wheel, a tap explains the item once the
// card has appeared.
class CrateRewardItemViewModel : public ViewModel {
 public:
  PropertyBinding<std::shared_ptr<GIModel>> GameItem;
  PropertyBinding<bool> IsUnknown;  // the catalogue lacks the item
  PropertyBinding<std::string> TextAmount, Title;
  PropertyBinding<std::string> Owned;  // a sentence with the player's amount, which includes this item
  PropertyBinding<bool> IsSpecialDrop, IsCharacter;
  PropertyBinding<std::shared_ptr<GICharacter>> CharacterGameItem;  // the character, or the one whose piece it is
  PropertyBinding<Indexed2DValue> TazoIndex;  // the look of the character's disc: rarity, evolution

  void SetData(const Engine::Any& data) override;  // a GIItemDropEntity
  void OnShow() override;
  void OnRewardInAnimationFinished() { _canBeClicked = true; }
  void OnClickRect(Engine::Ref<Engine::UiRect> rect);

 private:
  std::shared_ptr<GIItemDropEntity> _drop;
  bool _canBeClicked = false;
  DESCRIBED(CrateRewardItemViewModel)
};

}  // namespace Quib

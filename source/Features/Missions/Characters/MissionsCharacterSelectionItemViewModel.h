#pragma once

#include "source/Battle/Model/CharacterStarsData.h"
#include "source/Common/Bindings/Indexed2DValue.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Missions/Characters/MissionsCharacterContext.h"

namespace Quib {

class CharacterDataInfo;
class GICharacter;

// A character in the list from which the places of the mission are filled.
class MissionsCharacterSelectionItemViewModel : public ViewModelOf<MissionsCharacterContext> {
 public:
  PropertyBinding<bool> IsBeingExchanged;  // the next character that the player taps takes this one's place
  PropertyBinding<bool> IsSelected;
  PropertyBinding<bool> IsSourceable;  // the character may go on missions
  PropertyBinding<std::shared_ptr<GICharacter>> Character;
  PropertyBinding<Indexed2DValue> TazoIndex;
  PropertyBinding<int32_t> Level, EvoLevel, Power;
  PropertyBinding<Battle::CharacterStarsData> Stars;
  PropertyBinding<std::string> ArchetypeIcon, RegionIcon;  // names of tags

  void SetData(const Engine::Any& data) override;
  void OnHide() override;
  void OnCharacterClick();

 private:
  void SetSelectionBindings();
  void ShowCharacter();
  std::shared_ptr<CharacterDataInfo> Info() const;
  DESCRIBED(MissionsCharacterSelectionItemViewModel)
};

}  // namespace Quib

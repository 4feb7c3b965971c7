#pragma once

#include "source/Battle/Model/CharacterStarsData.h"
#include "source/Common/Bindings/Indexed2DValue.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Inventory/Items/PlayerItemCompetitivePlayDefenseLog.h"

namespace Quib {

// A fighter in the log, with the level that the fighter had in that battle.
class BattleLogItemTazoViewModel : public ViewModelOf<PlayerCharacterSnapshot> {
 public:
  PropertyBinding<int32_t> Level, EvoLevel;
  PropertyBinding<Indexed2DValue> TazoIndex;  // the look of the fighter's disc: rarity, evolution
  PropertyBinding<Battle::CharacterStarsData> Stars;
  PropertyBinding<std::shared_ptr<GICharacter>> Character;

  void OnShow() override;
  DESCRIBED(BattleLogItemTazoViewModel)
};

}  // namespace Quib

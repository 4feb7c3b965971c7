/*
 * Turns the bonus of an evolution into two texts for one binding, and leaves it empty for data of
 * another type.
 */
#include "source/Features/Characters/Evolution/Unused/CharacterEvolutionStatsViewModel.h"

#include "source/Game/BattleData/BattleTexts.h"

namespace Quib {

DESCRIBE(CharacterEvolutionStatsViewModel, ViewModel, Description);

void CharacterEvolutionStatsViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  ClearBindings();
  const auto* gain = data.As<StatEvolutionData>();
  if (!gain) return;
  // An increment of 25 gives "25", without a plus sign.
  Description = std::vector{GetStatName(gain->Stat), std::to_string(gain->Increment)};
}

}  // namespace Quib

/*
 * Takes a snapshot of a fighter for the avatar messages; later changes to its health or level need
 * a new one.
 */
#include "source/Features/BattleView/StatusBarMessages.h"

#include "source/Battle/Model/VadovCharacter.h"

namespace Quib {

UIAvatarInfo UIAvatarInfo::Of(const Battle::VadovCharacter& character, float actionTimer) {
  // The caller supplies the action timer. PassiveSkills holds plain pointers, so the info doesn't
  // keep the skills alive.
  return {.UniqueId = character.UniqueId,
          .CharacterId = character.GameItemId(),
          .Archetype = character.Archetype,
          .Level = character.Level(),
          .Quality = character.Quality(),
          .Evolution = character.Evolution(),
          .ActivePromotion = character.Promotion,
          .CurrentHealth = character.Stats.Health.CurrentValue(),
          .MaxHealth = character.Stats.Health.BaseValue(),
          .ActionTimer = actionTimer,
          .PassiveSkills = character.PassiveSkills()};
}

}  // namespace Quib

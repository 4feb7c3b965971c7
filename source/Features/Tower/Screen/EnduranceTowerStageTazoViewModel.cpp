#include "source/Features/Tower/Screen/EnduranceTowerStageTazoViewModel.h"

#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Teams/FighterHealth.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(EnduranceTowerStageTazoViewModel, CharacterTazoViewModel, HealthBar, HealthBarActive, IsAlive, _isDefender);

void EnduranceTowerStageTazoViewModel::SetData(const Engine::Any& data) {
  CharacterTazoViewModel::SetData(data);
  const auto character = data.TryShare<GICharacterAttributeData>();
  HealthBarActive = character != nullptr;
  if (!character) return;
  const auto health = The<EnduranceTowerFacade>()->GetHealthBarState(_isDefender, *character);
  HealthBar = health.CurrentPercentageHp / 100;
  IsAlive = health.IsAlive;
}

}  // namespace Quib

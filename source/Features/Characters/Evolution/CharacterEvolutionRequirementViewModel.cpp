/*
 * Shows one material of an evolution and its amount, and keeps the model so that a tap can act on
 * it.
 */
#include "source/Features/Characters/Evolution/CharacterEvolutionRequirementViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Features/Rewards/RewardsStates.h"

namespace Quib {

DESCRIBE(CharacterEvolutionRequirementViewModel, ViewModel, HasEnough, GameItem, AmountLabel, FindMaterial);

void CharacterEvolutionRequirementViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  // Data of another type leaves an empty view, and a tap on it does nothing.
  ClearBindings();
  _material = data.TryShare<MaterialRequirementModel>();
  if (!_material) return;
  HasEnough = _material->HasEnough();
  GameItem = _material->GameItem;
  AmountLabel = _material->AmountLabel();
}

void CharacterEvolutionRequirementViewModel::FindMaterial() {
  if (!_material) return;
  // Asks the model at the time of the tap; the HasEnough binding dates from SetData.
  if (!_material->HasEnough()) return _material->FindMaterial();
  Morvent::UIManager::Instance().ChangeState(RewardsStates::INFO_REWARDS_POPUP, _material->GameItem);
}

}  // namespace Quib

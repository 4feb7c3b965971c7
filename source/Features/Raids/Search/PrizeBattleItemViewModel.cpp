#include "source/Features/Raids/Search/PrizeBattleItemViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/ViewModels/ShowPart.h"
#include "source/Features/Profile/ProfileStates.h"
#include "source/Features/Raids/MatchmakingEntry.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Screens/InfoButtonFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(PrizeBattleItemViewModel, BankViewModel, AttackEnergyCost, AttackCostItem, ShowRefreshCost, EnemyTrophy,
         MaxTrophiesRewarded, _price);

void PrizeBattleItemViewModel::SetData(const Engine::Any& data) {
  if (auto target = data.TryShare<MatchmakingEntry>()) _target = std::move(target);
}

void PrizeBattleItemViewModel::OnShow() {
  BankViewModel::SetData(_target);  // set again, because the base drops it when it hides
  BankViewModel::OnShow();
  const auto teams = The<TeamSelectionFacade>();
  AttackEnergyCost = teams->GetBattleCostQuantity();
  AttackCostItem = The<GameItemFacade>()->GetModelById(teams->GetBattleCostItemId());
  ShowRefreshCost = AttackEnergyCost > 0;
  ShowPart(_price, ShowRefreshCost ? Engine::Any(_target) : Engine::Any());
  if (!_target) return;
  RevengeOpponentName = _target->Name;
  RevengeOpponentLevel = _target->Level;
  EnemyTrophy = _target->Trophies;
  MaxTrophiesRewarded = _target->MaxTrophiesRewarded;
}

void PrizeBattleItemViewModel::OnHide() {
  ShowPart(_price, {});
  BankViewModel::OnHide();
}

// The server has no profile of a bot, so the entry itself is passed on.
void PrizeBattleItemViewModel::OnPlayerNamePressed() {
  if (!_target) return;
  Morvent::UIManager::Instance().ChangeState(ProfileStates::PLAYER_PROFILE,
                                             _target->IsBot ? Engine::Any(_target) : Engine::Any(_target->PlayerId));
}
void PrizeBattleItemViewModel::OnInfoButtonClick() {
  if (_target) The<InfoButtonFacade>()->ShowInfoPopup(_target);
}

}  // namespace Quib

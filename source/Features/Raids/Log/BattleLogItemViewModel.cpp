#include "source/Features/Raids/Log/BattleLogItemViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Features/Crates/BankFacade.h"
#include "source/Features/Profile/ProfileStates.h"
#include "source/Features/Raids/BattleLogFacade.h"
#include "source/Features/Rewards/RewardsStates.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Catalogue/Models/GIModel.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib::BattleLog {

DESCRIBE(BattleLogItemViewModel, InitializableViewModel, BankName, AttackerName, AttackerLevel, AttackerTrophies,
         EarnedTrophies, Stars, AttackerCharacterList, DefenderCharacterList, RewardGameItem, RewardAmount,
         IsSpecialReward, Claimed, ClaimDefenderReward, OnRewardClick, OnPlayerNamePressed);

using Morvent::UIManager;

void BattleLogItemViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (!_data) return;
  const auto bank = The<BankFacade>()->GetBankByPlayerId(_data->BankId);
  BankName = bank ? bank->Name() : "";
  AttackerName = _data->AttackerName;
  AttackerLevel = _data->AttackerLevel;
  AttackerTrophies = _data->AttackerTrophies;
  EarnedTrophies = _data->EarnedTrophies;
  Stars = _data->NumberOfStars;
  AttackerCharacterList = _data->AttackerCharacters;
  DefenderCharacterList = _data->DefenderCharacters;
  Claimed = false;
  ShowReward();
}

void BattleLogItemViewModel::ShowReward() {
  const auto reward = _data->DefenderRewards.empty() ? nullptr : _data->DefenderRewards[0];
  RewardGameItem = reward ? The<GameItemFacade>()->GetGameItemById(reward->ItemId) : nullptr;
  RewardAmount = reward ? reward->Amount : 0;
  IsSpecialReward = reward && reward->IsSpecialDrop;
}

void BattleLogItemViewModel::ClaimDefenderReward() {
  if (!_data || Claimed) return;
  Claimed = true;
  const auto takeBack = [this, attack = _data] {
    if (attack == _data) Claimed = false;
  };
  The<BattleLogFacade>()->ClaimDefenderReward(_data, Engine::Bind(this, takeBack));
}

void BattleLogItemViewModel::OnRewardClick() {
  if (RewardGameItem.Value()) {
    UIManager::Instance().ChangeState(RewardsStates::INFO_REWARDS_POPUP, RewardGameItem.Value());
  }
}
void BattleLogItemViewModel::OnPlayerNamePressed() {
  if (!_data || _data->AttackerPlayerId.empty()) return;
  UIManager::Instance().ChangeState(ProfileStates::PLAYER_PROFILE, _data->AttackerPlayerId);
}

}  // namespace Quib::BattleLog

#include "source/Features/Tower/Screen/EnduranceTowerStageViewModel.h"

#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/TextIn.h"
#include "source/Common/ViewModels/ShowPart.h"
#include "source/Features/BattleModes/ClientBattleUtils.h"
#include "source/Features/Rewards/Items/RewardViewModel.h"
#include "source/Features/Rewards/StageRewards.h"
#include "source/Features/Tower/EnduranceTowerBattleModeFacade.h"
#include "source/Features/Tower/EnduranceTowerInfo.h"
#include "source/Features/Tower/Screen/BottomEnduranceTowerStageViewModel.h"
#include "source/Features/Tower/Screen/EnduranceTowerTexts.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(EnduranceTowerStageViewModel, InitializableViewModel, Title, Power, ShortDescription, LockedDescription,
         WonDescription, Enabled, HasWon, Locked, UnlocksStash, Defenders, ShowRewardsLoadingWheel, PossibleRewards,
         SelectStage, _bottom);

static constexpr const char* _claimKey = "endurance_tower_battle_card_claim";
static constexpr const char* _beatenKey = "endurance_tower_battle_card_beaten";

using Reward = EnduranceTowerStageRewardContext;
static const RewardViewModel::Kind<Reward> _reward([](const std::shared_ptr<Reward>& reward) {
  ShownReward shown = ShownReward::Of(reward->RewardDrop);
  shown.IsStash = reward->IsStash;
  return shown;
});

std::shared_ptr<EnduranceTowerStageInfo> EnduranceTowerStageViewModel::Stage() const {
  return _data ? _data->EnduranceTowerStageInfo : nullptr;
}

void EnduranceTowerStageViewModel::OnShow() {
  ViewModelOf::OnShow();
  ClearBindings();
  const auto stage = Stage();
  if (!stage) return;
  Title = EnduranceTowerTexts::NumberedTitle(stage->LocalizationKeysMap, stage->Index());
  ShortDescription = Localized(TextIn(stage->LocalizationKeysMap, "DESCRIPTION"));
  ShowDefenders();
  ShowStatus();
  ShowRewards();
  The<StageRewards>()->OnChanged.Add(Engine::Bind<&EnduranceTowerStageViewModel::ShowRewards>(this));
}

void EnduranceTowerStageViewModel::OnHide() {
  The<StageRewards>()->OnChanged.Remove(Engine::Bind<&EnduranceTowerStageViewModel::ShowRewards>(this));
  ShowPart(_bottom, {});
  PossibleRewards = {};
  ViewModelOf::OnHide();
}

// A list disables cards without calling OnHide.
void EnduranceTowerStageViewModel::HandleDisable() {
  if (IsShown()) OnHide();
  ViewModelOf::HandleDisable();
}

void EnduranceTowerStageViewModel::SelectStage() {
  if (const auto stage = Stage()) _bottom->SelectStage(stage);
}

// ---- Content

void EnduranceTowerStageViewModel::ShowDefenders() {
  auto defenders = The<EnduranceTowerBattleModeFacade>()->MakeDefenders(*Stage());
  Power = ClientBattleUtils::GetTeamPowerSum(defenders, Battle::CustomFloat());
  Defenders = std::move(defenders);
}

// Rewards for the stash come first. A won stage brings nothing more.
void EnduranceTowerStageViewModel::ShowRewards() {
  if (HasWon) return;
  const auto stash = The<StageRewards>()->Find(Stage()->StashRewardHash, false, false);
  const auto own = The<StageRewards>()->Find(Stage()->RewardHash, false, false);
  ShowRewardsLoadingWheel = !stash || !own;
  if (ShowRewardsLoadingWheel) return;
  std::vector<std::shared_ptr<Reward>> rewards;
  for (const auto& drop : *stash) rewards.push_back(std::make_shared<Reward>(Reward{true, drop}));
  for (const auto& drop : *own) rewards.push_back(std::make_shared<Reward>(Reward{false, drop}));
  PossibleRewards = std::move(rewards);
}

// Says what has to be done first: win the battle before, finish the floor below, or claim the stash.
static std::string DescribeLock(const EnduranceTowerStageInfo& stage, bool isPendingClaim) {
  if (isPendingClaim) return Localized(_claimKey);
  const EnduranceTowerFloorInfo& floor = *stage.Floor;
  if (const int32_t index = stage.Index(); index > 0) {
    return EnduranceTowerTexts::NumberedTitleIn("endurance_tower_battle_card_battle_locked",
                                                floor.Stages[size_t(index) - 1]->LocalizationKeysMap, index - 1);
  }
  const int32_t index = floor.Index();
  if (index == 0) return "";
  return EnduranceTowerTexts::NumberedTitleIn("endurance_tower_battle_card_floor_locked",
                                              floor.EnduranceTower->Floors[size_t(index) - 1]->LocalizationKeysMap,
                                              index - 1);
}

void EnduranceTowerStageViewModel::ShowStatus() {
  using Is = EnduranceTowerStageStatus;
  const auto stage = Stage();
  Enabled = _data->Status == Is::Enabled;
  HasWon = _data->Status == Is::Won;
  Locked = _data->Status == Is::Locked;
  UnlocksStash = !HasWon && stage->UnlockStash;
  if (Locked) LockedDescription = DescribeLock(*stage, _data->StagePendingClaim);
  if (HasWon) WonDescription = _data->StagePendingClaim ? _claimKey : _beatenKey;
  ShowPart(_bottom, Enabled ? Engine::Any(stage) : Engine::Any());
}

}  // namespace Quib

#include "source/Features/Missions/Tiers/MissionsPossibleRewardsPopupViewModel.h"

#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Missions/IdleMission.h"
#include "source/Features/Missions/MissionsFacade.h"
#include "source/Features/Missions/Tiers/IdleMissionRewardTierViewModel.h"
#include "source/Features/Rewards/InfoRewardPopupData.h"
#include "source/Features/Rewards/RewardsStates.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::UIManager;

DESCRIBE(MissionsPossibleRewardsPopupViewModel, MissionViewModel, IsLeftButtonEnabled, IsRightButtonEnabled,
         ShowNoRewardsText, RibbonText, VaultInfoText, Rewards, OnLeftButtonClicked, OnRightButtonClicked, ClosePopup,
         _rewardTierViewModel);
DESCRIBE(MissionsPossibleRewardItemViewModel, InitializableViewModel, IsLocked, IsCharacter, IsCurrentTier, Amount,
         GameItem, CharacterGameItem, TazoIndex, OnRewardClick);

void MissionsPossibleRewardsPopupViewModel::OnShow() {
  _currentTierView = 0;  // the player's own tier
  MissionViewModel::OnShow();
}

void MissionsPossibleRewardsPopupViewModel::OnHide() {
  Rewards = RecyclerContext();
  MissionViewModel::OnHide();
  Morvent::MessageRouter::RaiseMessage(PopupCloseMessage());
}

// ---- The tiers

static int32_t WholeHours(int64_t milliseconds) { return int32_t(milliseconds / 3'600'000); }

void MissionsPossibleRewardsPopupViewModel::UpdateMission() {
  if (!_idleMission) return;
  const TierConfig& tiers = _idleMission->TierConfig;
  _currentTierView = std::clamp(_currentTierView, tiers.CurrentTier, std::max(tiers.CurrentTier, tiers.MaxTier()));
  IsLeftButtonEnabled = tiers.CurrentTier < _currentTierView;
  IsRightButtonEnabled = _currentTierView < tiers.MaxTier();
  _rewardTierViewModel->SetupByPreviewTier(_currentTierView);
  RibbonText = Localized("idle_show_possible_rewards_popup_title_new", WholeHours(_idleMission->EventDuration));
  VaultInfoText = Localized("idle_show_possible_rewards_popup_info", WholeHours(_idleMission->TimeVault),
                            WholeHours(_idleMission->EventDuration));
  ShowNoRewardsText = !_idleMission->HasCharacterSelected();
  PossibleReward::List rewards;
  _idleMission->GetPossibleRewardsForTierNonAlloc(_currentTierView, rewards);
  Rewards = RecyclerContext{.Elements = std::move(rewards)};
}

void MissionsPossibleRewardsPopupViewModel::Turn(int32_t by) {
  _currentTierView += by;
  UpdateMission();
}

void MissionsPossibleRewardsPopupViewModel::ClosePopup() { Quib::ClosePopup(*this); }

// ---- A reward

void MissionsPossibleRewardItemViewModel::SetData(const Engine::Any& data) {
  ViewModelOf::SetData(data);
  ClearBindings();
  if (!_data) return;
  const auto mission = The<MissionsFacade>()->GetIdleMission();
  const auto shorten = [](int32_t amount) { return StringUtils::ToUnitPresentation(std::to_string(amount)); };
  IsLocked = _data->IsPreview;
  IsCurrentTier = _data->IsPreview || (mission && _data->Tier == mission->TierConfig.CurrentTier);
  Amount = shorten(_data->Min) + (_data->Min == _data->Max ? "" : "-" + shorten(_data->Max));
  GameItem = The<GameItemFacade>()->GetModelById(_data->ItemId);
  IsCharacter = _data->Type == GameItemType::CharacterPiece;
  const auto character = IsCharacter ? The<CharacterFacade>()->GetCharacterByCharPieceId(_data->ItemId) : nullptr;
  if (!character) return;
  CharacterGameItem = character->GameItem;
  TazoIndex = The<CharacterFacade>()->GetTazoIndex(*character, 0);
}

void MissionsPossibleRewardItemViewModel::OnRewardClick() {
  InfoRewardPopupData explained{.GameItem = GameItem,
                                .OnDisposeDelegate = UIManagerUtils::CreateChangeToCurrentStateAction(1),
                                .LayerToCloseOverride = UILayerConstants::INFO_REWARDS_SUMMARY_LAYER};
  UIManager::Instance().ChangeState(RewardsStates::INFO_REWARDS_SUMMARY, explained);
}

}  // namespace Quib

#include "source/Features/Alliance/Events/AllianceEventActivityViewModel.h"

#include "engine/core/Text.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Alliance/AllianceBadges.h"
#include "source/Features/Alliance/PlayerItemAllianceEvent.h"
#include "source/Features/Alliance/Profile/ShowPlayerProfile.h"
#include "source/Features/LiveOps/LiveOpsMessages.h"
#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Features/Rewards/RewardsFacade.h"
#include "source/Game/Badges/InGameNotificationUtils.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Catalogue/LocalizationFacade.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Self = AllianceEventActivityViewModel;

DESCRIBE(AllianceEventActivityViewModel, InitializableViewModel, Title, Description, CrateTitle, RewardIcon,
         NormalizedActivityProgress, ActivityProgressDescription, PossibleRewards, CanClaim, IsOnPreview, IsOnStarted,
         IsOnClaim, IsOnEnd, HasCrateEvent, Ranking, Level, NextLevel, Time, ClaimNotificationText,
         ShowAllianceActivityDetails, Claim);
DESCRIBE(JoinedAllianceActivityRankingEntryViewModel, InitializableViewModel, Name, Level, Pts, Ranking, Medal,
         OnPlayerNamePressed);

void AllianceEventActivityViewModel::Initialize() { ListenWhileShown<&Self::HandleLiveOps>(this); }

void AllianceEventActivityViewModel::SetData(const Engine::Any& data) {
  InitializableViewModel::SetData(data);
  if (const auto event = data.TryShare<PlayerItemAllianceEvent>()) _event = event;
  HasCrateEvent = _event != nullptr;
}

void AllianceEventActivityViewModel::OnShow() {
  InitializableViewModel::OnShow();
  if (!_event) return;
  _alliances.emplace(The<InventoryFacade>()->GetItemsByType<PlayerItemAlliance>(EPlayerItemType::Alliance),
                     Engine::Bind<&Self::SetupSharedItemData>(this), true);
  SetupGameItemData();
  Refresh();
}
void AllianceEventActivityViewModel::OnHide() {
  _alliances.reset();
  _clock.Clear();
  _rewards.Forget();
  RewardIcon = nullptr;
  InitializableViewModel::OnHide();
}

void AllianceEventActivityViewModel::HandleLiveOps(const LiveOpsEventsUpdatedMessage& message) {
  if (_event && message.HasFlag(EUpdateEventFlag::Alliance)) Refresh();
}
void AllianceEventActivityViewModel::Refresh() {
  SetupPlayerItemData();
  SetupSharedItemData();
}

// ---- The event

void AllianceEventActivityViewModel::SetupPlayerItemData() {
  const ELiveOpsEventState state = _event->GetCurrentState();
  IsOnPreview = state == ELiveOpsEventState::Preview;
  IsOnStarted = state == ELiveOpsEventState::Started;
  IsOnClaim = state == ELiveOpsEventState::Claim;
  IsOnEnd = state == ELiveOpsEventState::End;
  Owner().SetActive(!IsOnEnd);
  if (IsOnEnd) return;
  _clock.Set(_event->GetDateToChangeState());
  ClaimNotificationText = InGameNotificationUtils::FormatSingle(
      NotificationBadgeManager::Instance().GetNotificationValue<AllianceEventNotificationBadgeNode>(_event->ItemId));
}

void AllianceEventActivityViewModel::SetupGameItemData() {
  const auto event = _event->GetGameItem<GIAllianceEvent>();
  Title = Localized("alliance_alliance_crate");
  Description = event ? Localized(event->Description()) : "";
}

// ---- How far the alliance has come

void AllianceEventActivityViewModel::SetupSharedItemData() {
  if (!_event || !_alliances || _alliances->empty()) return;
  const auto shared = _alliances->front()->GetEvent(_event->ItemId);
  const std::shared_ptr<GICrate> shown = _crate.GICrate;
  _crate = AllianceCrateInfo::Of(_event);
  if (shared && _crate.CurrentRewardTier) {
    _crate.GICrate = _crate.CrateAt(IsOnClaim);
    ShowProgress(*shared);
  } else if (!IsOnPreview) {
    return Owner().SetActive(false);
  }
  if (_crate.GICrate != shown || !RewardIcon.Value()) UpdateCrateData(_crate.GICrate);
}

void AllianceEventActivityViewModel::ShowProgress(const SharedItemAllianceEvent& shared) {
  const AllianceEventRewardTier& tier = *_crate.CurrentRewardTier;
  NormalizedActivityProgress = tier.GetNormalizedProgress();
  ActivityProgressDescription = Engine::Format("{0}/{1}", tier.CurrentScore, tier.EndScore);
  CanClaim = IsOnClaim && tier.Level > 0;
  Level = CanClaim ? tier.Level - 1 : tier.Level;
  NextLevel = tier.IsLastTier ? Level : Level + 1;
  std::vector<AllianceActivityRank> ranking;
  for (const PlayerScore& score : The<AllianceFacade>()->GetAllianceEventRankList(shared)) {
    ranking.push_back({score, int32_t(ranking.size()) + 1});
  }
  Ranking = std::move(ranking);
}

// ---- The crate

void AllianceEventActivityViewModel::UpdateCrateData(const std::shared_ptr<GICrate>& crate) {
  if (!crate) return;
  CrateTitle = Localized(LocalizationFacade::NameKeyOf(*crate));
  RewardIcon = crate;
  if (crate->HashReference().empty()) return;
  const auto show = [this](const auto& rewards) { ShowRewards(rewards); };
  The<RewardsFacade>()->GetRewardHashInfo(crate->HashReference(), _rewards.MakeCallback(show));
}

// Shows each item once. If it is both guaranteed and possible, the amounts are joined into one range.
void AllianceEventActivityViewModel::ShowRewards(const std::shared_ptr<const RewardInfoList>& rewards) {
  RewardInfoList::Items shown;
  for (const auto& item : rewards->Guaranteed) {
    if (!RewardInfoList::Find(shown, item->Drop->ItemId)) shown.push_back(std::make_shared<RewardInfoItem>(*item));
  }
  for (const auto& item : rewards->Possible) {
    if (const auto sameItem = RewardInfoList::Find(shown, item->Drop->ItemId)) {
      sameItem->Drop->Min = std::min(sameItem->Drop->Min, item->Drop->Min);
      sameItem->Drop->Max += item->Drop->Max;
    } else {
      shown.push_back(std::make_shared<RewardInfoItem>(*item));
    }
  }
  PossibleRewards = std::move(shown);
}

void AllianceEventActivityViewModel::ShowAllianceActivityDetails() {
  if (_event) _crate.Explain();
}
void AllianceEventActivityViewModel::Claim() {
  if (_event) _crate.Claim();
}

// ---- A member

void JoinedAllianceActivityRankingEntryViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (!_data) return;
  Name = _data->Score.Name;
  Level = _data->Score.Level;
  Pts = _data->Score.Score;
  Ranking = _data->Place;
  Medal = _data->Place < 4;
}
void JoinedAllianceActivityRankingEntryViewModel::OnPlayerNamePressed() {
  if (_data) ShowPlayerProfile(_data->Score.Id);
}

}  // namespace Quib

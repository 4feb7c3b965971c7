#pragma once

#include "source/Common/Util/LatestResponse.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Alliance/Events/AllianceCrateInfo.h"
#include "source/Features/Alliance/PlayerItemAlliance.h"
#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Game/Inventory/Items/UpToDatePlayerItemTypeList.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

enum class ELiveOpsEventState : int32_t;
struct LiveOpsEventsUpdatedMessage;

// A member who has helped with the crate, and their place in the ranking, from 1.
struct AllianceActivityRank {
  PlayerScore Score;
  int32_t Place = 0;
};

// The crate that the player's alliance earns together, in full: its possible contents and who has helped.
class AllianceEventActivityViewModel : public InitializableViewModel {
 public:
  PropertyBinding<std::string> Title, Description, CrateTitle;
  PropertyBinding<std::shared_ptr<GICrate>> RewardIcon;
  PropertyBinding<float> NormalizedActivityProgress;
  PropertyBinding<std::string> ActivityProgressDescription;
  PropertyBinding<RewardInfoList::Items> PossibleRewards;  // each item once
  PropertyBinding<bool> CanClaim, IsOnPreview, IsOnStarted, IsOnClaim, IsOnEnd, HasCrateEvent;
  PropertyBinding<std::vector<AllianceActivityRank>> Ranking;  // the highest score first
  PropertyBinding<int32_t> Level, NextLevel;
  PropertyBinding<std::string> Time;
  PropertyBinding<std::vector<std::string>> ClaimNotificationText;

  void Initialize() override;
  void SetData(const Engine::Any& data) override;  // a PlayerItemAllianceEvent; anything else is ignored
  void OnShow() override;
  void OnHide() override;
  void ShowAllianceActivityDetails();
  void Claim();

 private:
  void SetupPlayerItemData();
  void SetupGameItemData();
  void SetupSharedItemData();
  void ShowProgress(const SharedItemAllianceEvent& shared);
  void UpdateCrateData(const std::shared_ptr<GICrate>& crate);
  void ShowRewards(const std::shared_ptr<const RewardInfoList>& rewards);
  void HandleLiveOps(const LiveOpsEventsUpdatedMessage& message);
  void Refresh();

  std::shared_ptr<PlayerItemAllianceEvent> _event;
  AllianceCrateInfo _crate;  // GICrate is the one that shows
  std::optional<UpToDatePlayerItemTypeList<PlayerItemAlliance>> _alliances;
  LatestResponse _rewards;
  ServerCountdown _clock{Time};
  DESCRIBED(AllianceEventActivityViewModel)
};

class JoinedAllianceActivityRankingEntryViewModel : public ViewModelOf<AllianceActivityRank> {
 public:
  PropertyBinding<std::string> Name;
  PropertyBinding<int32_t> Level, Pts, Ranking;
  PropertyBinding<bool> Medal;

  void OnShow() override;
  void OnPlayerNamePressed();
  DESCRIBED(JoinedAllianceActivityRankingEntryViewModel)
};

}  // namespace Quib

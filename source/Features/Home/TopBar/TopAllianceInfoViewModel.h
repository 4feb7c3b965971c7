#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Common/ViewModels/ViewModelOf.h"

namespace Quib {

class EventLeaderboardInfo;

// The player's alliance, and the events in which it takes part. A tap shows the best alliances.
class TopAllianceInfoViewModel : public InitializableViewModel {
 public:
  PropertyBinding<std::string> Name;  // "[TAG]\nname"; empty: the player has no alliance
  PropertyBinding<int32_t> Trophies;
  PropertyBinding<std::vector<std::shared_ptr<EventLeaderboardInfo>>> LeaderboardInfos;
  PropertyBinding<bool> ShowLeaderboard;

  void Initialize() override;
  void OnShow() override;
  void HandleEnable() override;  // shows no events until the next OnAllianceTopBarUpdated
  void ShowTopAlliancesPopup();

 private:
  void Refresh();
  void HandleTopBar(const std::vector<std::string>& leaderboardIds);
  DESCRIBED(TopAllianceInfoViewModel)
};

// The icon of one event's points.
class AllianceEventIcon : public ViewModelOf<EventLeaderboardInfo> {
 public:
  PropertyBinding<std::string> ScoreIcon;
  void SetData(const Engine::Any& data) override;
  DESCRIBED(AllianceEventIcon)
};

}  // namespace Quib

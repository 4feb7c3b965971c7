#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Common/ViewModels/SmoothFill.h"
#include "source/Features/Goals/EventQuestServiceOnline.h"
#include "source/Game/Badges/InGameNotificationUtils.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

// The button on the home screen that opens the battle pass. It is shown while a season runs.
class BattlePassHomeIconViewModel : public InitializableViewModel {
 public:
  PropertyBinding<bool> BattlePassEventAvailable, IsPremiumPlayer;
  PropertyBinding<bool> DisplayTimer;  // the season ends soon
  PropertyBinding<InGameNotificationUtils::Badge> BattlePassNotificationBadgeBinding;
  PropertyBinding<std::string> CurrentProgressTxt, Timer;  // the number of reached milestones
  PropertyBinding<float> CurrentProgressVal;               // their share of all milestones
  PropertyBinding<std::string> PremiumIconBundle;          // a path

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;
  void OpenBattlePassScreen();

 private:
  void HandlePremium(bool) { UpdateBattlePass(); }
  void HandleEvents(const EventQuestServiceOnline::Events&) { UpdateBattlePass(); }
  void UpdateBattlePass();
  void UpdateTimer();

  float _progressBarSpeed = 0.8f;
  int32_t _timeToDisplayTimer = 14 * 24 * 60 * 60;  // seconds
  Engine::Ref<EventQuestServiceOnline> _events;
  std::shared_ptr<DailyGoalOrQuestInfo> _milestone;  // the one that was shown last
  SmoothFill _progress{CurrentProgressVal};
  ServerCountdown _end{Timer, Engine::Bind<&BattlePassHomeIconViewModel::UpdateTimer>(this)};
  DESCRIBED(BattlePassHomeIconViewModel)
};

}  // namespace Quib

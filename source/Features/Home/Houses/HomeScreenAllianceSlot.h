#pragma once

#include "source/Features/Home/Town/BaseHomeScreenUnlockableSlot.h"
#include "source/Game/Services/ServerAlarm.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

class AllianceCheckInEventInfo;
class AllianceCheckInFacade;
class AllianceFacade;
struct AllianceUpdatedMessage;
struct LiveOpsEventsUpdatedMessage;

// The house of the player's alliance. It shows the time until its event ends, or else until the player can check in
// again.
class HomeScreenAllianceSlot : public BaseHomeScreenUnlockableSlot {
 public:
  PropertyBinding<bool> AllianceEventLabel;      // the sign announces an event
  PropertyBinding<bool> NotificationBadgeReady;  // the badge stands for a reward

  void OnSceneStart() override;

 protected:
  EPlayerItemType GetUnlockerType() const override;
  PlayerFeatureType GetFeatureType() const override;
  void OnEnterHomeScreen() override;
  void OnBeforeLeaveHomeScreen() override;
  void OnFeatureUnlocked() override { Update(); }
  void UpdateNotificationBadge() override;
  void Open() override;

 private:
  void Update();
  void UpdateTimer();
  int64_t GetEventEnd() const;  // server time; 0: no event
  void HandleTimer();
  void HandleAlliance(const AllianceUpdatedMessage&) { Update(); }
  void HandleLiveOps(const LiveOpsEventsUpdatedMessage& message);
  void HandleCheckIn(const std::vector<std::shared_ptr<AllianceCheckInEventInfo>>&) { Update(); }
  void RequestCheckInEvents();

  Engine::Ref<AllianceFacade> _allianceFacade;
  Engine::Ref<AllianceCheckInFacade> _allianceCheckInFacade;
  ServerCountdown _timer{Timer, Engine::Bind<&HomeScreenAllianceSlot::HandleTimer>(this)};
  ServerAlarm _checkInRefresh{Engine::Bind<&HomeScreenAllianceSlot::RequestCheckInEvents>(this)};
  DESCRIBED(HomeScreenAllianceSlot)
};

}  // namespace Quib

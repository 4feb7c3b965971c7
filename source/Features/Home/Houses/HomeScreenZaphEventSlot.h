#pragma once

#include "source/Features/Home/Houses/GameItemIconCount.h"
#include "source/Features/Home/Town/BaseHomeScreenUnlockableSlot.h"
#include "source/Features/Zaph/ZaphEventInfo.h"
#include "source/Game/Services/ServerAlarm.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

class HomeScreenZaphEventItem;
class ZaphEventFacade;

// The place of the alliance's bosses. It shows the most important event, and its beginning before the player's eyes.
class HomeScreenZaphEventSlot : public BaseHomeScreenUnlockableSlot {
 public:
  using Event = std::shared_ptr<ZaphEventInfo>;
  using Events = std::vector<Event>;

  PropertyBinding<GameItemIconCount::Items> ZaphEnergyCosts;

  void OnSceneStart() override;
  void HandleDestruction() override;
  void OnModelInstantiated(Engine::SceneObject& newObject) override;

  // Those that can be shown: four at most, without those that are over.
  static Events GetActiveZaphEvents(const Events& allEvents, int64_t serverTime);
  static int64_t GetNextChange(const Events& allEvents, int64_t serverTime);  // of any event's state; 0: never

 protected:
  EPlayerItemType GetUnlockerType() const override;
  PlayerFeatureType GetFeatureType() const override;
  void OnEnterHomeScreen() override;
  void OnBeforeLeaveHomeScreen() override;
  void OnFeatureUnlocked() override { UpdateActiveEventList(); }
  void UpdateNotificationBadge() override;
  void Open() override;

 private:
  void UpdateActiveEventList();
  void OnZaphEventListUpdated(const Events& events);
  void HandleAchievements(const std::string&) { UpdateNotificationBadge(); }
  void StopListening();
  void OverrideModel();
  void UpdateEventState();
  void UpdateItemState();
  void ShowBeginning();

  Engine::Ref<ZaphEventFacade> _zaphFacade;
  Engine::Ref<HomeScreenZaphEventItem> _zaphEventItem;  // of its model; none until that is there
  Events _zaphEvents;
  Event _homeScreenEvent;  // null: there is none
  Event _beginning;        // to whose beginning the camera is on its way; null: to none
  EZaphEventState _currentState = EZaphEventState::Idle;
  bool _atHomeScreen = false;
  int32_t _activationTries = 0;           // while something else was about to open
  MessageBoxHelper _charginUpMessageBox;  // there is no event
  ServerAlarm _nextChange{Engine::Bind<&HomeScreenZaphEventSlot::UpdateActiveEventList>(this)};
  ServerCountdown _timer{Timer};
  DESCRIBED(HomeScreenZaphEventSlot)
};

}  // namespace Quib

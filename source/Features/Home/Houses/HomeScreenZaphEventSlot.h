#pragma once

#include "source/Features/Home/Houses/GameItemIconCount.h"
#include "source/Features/Home/Town/BaseHomeScreenUnlockableSlot.h"
#include "source/Features/Zaph/ZaphEventInfo.h"
#include "source/Game/Services/ServerAlarm.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

class HomeScreenZaphEventItem;
class ZaphEventFacade;
struct EnergyCacheReadyMessage;

// The place of the alliance's boss events. It shows the most important event, and moves the camera there when it
// begins.
class HomeScreenZaphEventSlot : public BaseHomeScreenUnlockableSlot {
 public:
  using Event = std::shared_ptr<ZaphEventInfo>;
  using Events = std::vector<Event>;

  PropertyBinding<GameItemIconCount::Items> ZaphEnergyCosts;

  void OnSceneStart() override;
  void OnModelInstantiated(Engine::SceneObject& newObject) override;

  // The events that can be shown: at most four, without ended ones.
  static Events GetActiveZaphEvents(const Events& allEvents, int64_t serverTime);
  // The next change of any event's state; 0 if there is none.
  static int64_t GetNextChange(const Events& allEvents, int64_t serverTime);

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
  void UpdateEnergyCosts();
  void HandleEnergies(const EnergyCacheReadyMessage&) { UpdateEnergyCosts(); }  // they may come later than the events
  void HandleStandings();
  void HandleAchievements(const std::string&) { UpdateNotificationBadge(); }
  void OverrideModel();
  void UpdateEventState();
  void UpdateItemState();
  void ShowBeginning();

  Engine::Ref<ZaphEventFacade> _zaphFacade;
  Engine::Ref<HomeScreenZaphEventItem> _zaphEventItem;  // null until the model is loaded
  Events _zaphEvents;
  Event _homeScreenEvent;  // null if there is none
  Event _beginning;        // the camera is moving there for the beginning of this event; null: it isn't
  EZaphEventState _currentState = EZaphEventState::Idle;
  bool _atHomeScreen = false;
  int32_t _activationTries = 0;           // how often the camera has waited for other popups
  MessageBoxHelper _charginUpMessageBox;  // shown if there is no event
  ServerAlarm _nextChange{Engine::Bind<&HomeScreenZaphEventSlot::UpdateActiveEventList>(this)};
  ServerCountdown _timer{Timer};
  DESCRIBED(HomeScreenZaphEventSlot)
};

}  // namespace Quib

#pragma once

#include <optional>

#include "source/Common/Util/PendingCalls.h"
#include "source/Features/Alliance/AllianceCheckInEventInfo.h"

namespace Quib {

class AllianceCheckInService;
class AllianceFacade;
class GlobalTimeFacade;
struct LevelUpMessage;
enum class EAllianceChangeType : int32_t;

// The check-in events of the player's alliance. A check-in shows at once, and the server's response corrects it.
class AllianceCheckInFacade : public Engine::Object {
 public:
  using Event = std::shared_ptr<AllianceCheckInEventInfo>;
  using Events = std::vector<Event>;

  AllianceCheckInFacade(Engine::Ref<AllianceCheckInService> allianceCheckInService,
                        Engine::Ref<AllianceFacade> allianceFacade, Engine::Ref<GlobalTimeFacade> globalTimeFacade);

  const Events& EventsList() const { return _events; }
  const Events& GetCheckInEvents(bool forceGet);  // the known events; requests newer ones if it is time, or if forced
  Engine::Event<const Events&> OnEventsUpdated;

  void RequestEventState(const std::string& eventId);
  void ClaimOrCheckIn(const std::string& eventId,
                      const Engine::Callback<void(const GIItemDropEntity::List& rewards)>& predicted);
  Engine::Event<const Event&> OnEventStateUpdated;
  Engine::Event<> OnClaimOrCheckInError;  // the server's state is requested next

  void OpenAllianceCheckInEventInfoPopup(const Event& event, const std::string& currentUiState);
  void CloseAllianceCheckInPopup();
  const Event& GetCurrentAllianceCheckInEvent() const { return _currentEvent; }  // shown by the popup; null: none

  int32_t GetShortestEventOrStateRefreshTime() const;  // seconds until anything changes by itself; -1: nothing does
  // Each is called once for each such event.
  void CheckEventStates(const Engine::Callback<void()>& claimFound, const Engine::Callback<void()>& checkInFound) const;
  std::string GetAnalyticsBadgeValue() const;

 private:
  void HandleLevelUp(const LevelUpMessage&) { GetCheckInEvents(true); }
  void HandleAllianceChanged(EAllianceChangeType change);
  void HandleViewState(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any& context);
  void RequestEvents();
  bool IsTooEarly() const;
  void SetEvents(Events events, bool isKnown);
  Event Find(const std::string& eventId) const;
  void UpdateAllianceCheckInState(const std::string& eventId, const Client::TAllianceCheckInEventState& state);

  Events _events;
  bool _isKnown = false;  // the list has arrived since the player joined; it may be empty
  Event _currentEvent;
  std::optional<double> _lastGetCheckInEvents;  // no value: never requested
  int64_t _requestedAt = 0;                     // the same in server time
  PendingCalls _listCalls;
  PendingCalls _claims;  // by event. While one is pending, other responses are ignored: they may be older
  Engine::Ref<AllianceCheckInService> _allianceCheckInService;
  Engine::Ref<AllianceFacade> _allianceFacade;
  Engine::Ref<GlobalTimeFacade> _globalTimeFacade;
};

}  // namespace Quib

#pragma once

#include <optional>

#include "framework/Locator/IDisposable.h"
#include "source/Common/Util/PendingCalls.h"
#include "source/Features/Alliance/CheckIn/AllianceCheckInEventInfo.h"

namespace Quib {

class AllianceCheckInService;
class AllianceFacade;
class GlobalTimeFacade;
struct LevelUpMessage;
enum class EAllianceChangeType : int32_t;

// The check-in events of the player's alliance. What he does in them shows at once and is put right by the server.
class AllianceCheckInFacade : public Engine::Object, public Morvent::IDisposable {
 public:
  using Event = std::shared_ptr<AllianceCheckInEventInfo>;
  using Events = std::vector<Event>;

  AllianceCheckInFacade(Engine::Ref<AllianceCheckInService> allianceCheckInService,
                        Engine::Ref<AllianceFacade> allianceFacade, Engine::Ref<GlobalTimeFacade> globalTimeFacade);
  void Dispose() override;

  const Events& EventsList() const { return _events; }
  const Events& GetCheckInEvents(bool forceGet);  // those known; newer ones are asked for, unless it is too early
  Engine::Event<const Events&> OnEventsUpdated;

  void RequestEventState(const std::string& eventId);
  void ClaimOrCheckIn(const std::string& eventId,
                      const Engine::Callback<void(const GIItemDropEntity::List& rewards)>& predicted);
  Engine::Event<const Event&> OnEventStateUpdated;
  Engine::Event<> OnClaimOrCheckInError;  // the true state is on its way

  void OpenAllianceCheckInEventInfoPopup(const Event& event, const std::string& currentUiState);
  void CloseAllianceCheckInPopup();
  const Event& GetCurrentAllianceCheckInEvent() const { return _currentEvent; }  // that the popup shows; null: none

  int32_t GetShortestEventOrStateRefreshTime() const;  // seconds until anything changes by itself; -1: nothing does
  void CheckEventStates(const Engine::Callback<void()>& claimFound,
                        const Engine::Callback<void()>& checkInFound) const;  // once for each event
  std::string GetAnalyticsBadgeValue() const;

 private:
  void HandleLevelUp(const LevelUpMessage&) { GetCheckInEvents(true); }
  void HandleAllianceChanged(EAllianceChangeType change);
  void HandleViewState(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any& context);
  void RequestEvents();
  bool IsTooEarly() const;
  void SetEvents(Events events);
  Event Find(const std::string& eventId) const;
  void UpdateAllianceCheckInState(const std::string& eventId, const Client::TAllianceCheckInEventState& state);

  Events _events;
  Event _currentEvent;
  std::optional<double> _lastGetCheckInEvents;  // none: never
  PendingCalls _listCalls;
  PendingCalls _claims;  // by event: what else the server tells of it meanwhile may be older
  Engine::Ref<AllianceCheckInService> _allianceCheckInService;
  Engine::Ref<AllianceFacade> _allianceFacade;
  Engine::Ref<GlobalTimeFacade> _globalTimeFacade;
};

}  // namespace Quib

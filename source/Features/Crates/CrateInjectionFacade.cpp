#include "source/Features/Crates/CrateInjectionFacade.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Crates/CrateInjectionService.h"
#include "source/Features/Crates/CrateMessages.h"
#include "source/Features/LiveOps/LiveOpsMessages.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Inventory/LevelUpMessage.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;

CrateInjectionFacade::CrateInjectionFacade()
    : _service(ServiceLookup()), _globalTimeFacade(ServiceLookup()), _gameItemFacade(ServiceLookup()) {
  _service->OnConfigsReceived.Add(Engine::Bind<&CrateInjectionFacade::ApplyEvents>(this));
  _service->OnWavesReceived.Add(Engine::Bind<&CrateInjectionFacade::ApplyEvents>(this));
  _gameItemFacade->AddListModelsReceivedListener(
      Engine::Bind<&CrateInjectionFacade::ForceRequestCrateInjectionInfo>(this));
  const auto request = [this](const auto&) { ForceRequestCrateInjectionInfo(); };
  MessageRouter::AddListener<LevelUpMessage>(Engine::Bind(this, request));
  MessageRouter::AddListener<LiveOpsEventsUpdatedMessage>(Engine::Bind(this, request));
}

// ---- Requests

void CrateInjectionFacade::RequestCrateInjectionInfo() {
  static constexpr int64_t shortestPause = 60'000;
  if (_globalTimeFacade->ServerTime() - _lastRequest >= shortestPause) ForceRequestCrateInjectionInfo();
}
void CrateInjectionFacade::ForceRequestCrateInjectionInfo() {
  if (!TutorialStatus::IsCompleted()) return;
  _lastRequest = _globalTimeFacade->ServerTime();
  _service->RequestConfigs();
  _service->RequestWaves();
}

void CrateInjectionFacade::StartRequestRoutine() {
  if (_watchers++ > 0) return RequestCrateInjectionInfo();
  _requestRoutine = Engine::Routines::Start(RequestAgainAndAgain());
}
void CrateInjectionFacade::StopRequestRoutine() {
  if (_watchers > 0 && --_watchers == 0) Engine::Routines::Stop(_requestRoutine);
}
Engine::Routine CrateInjectionFacade::RequestAgainAndAgain() {
  for (;;) {
    RequestCrateInjectionInfo();
    co_await Engine::Seconds(120);
  }
}

// ---- The events

void CrateInjectionFacade::ApplyEvents() {
  _events.clear();
  for (const auto& config : _service->GetConfigs()) _events.push_back({config, _service->GetWaves(*config)});
  std::ranges::stable_sort(_events, {}, [](const auto& event) { return event.Config->Priority; });
  OnCrateInjectionInfoChanged.Raise();
  MessageRouter::RaiseMessage(CrateInjectionUpdatedMessage());
}

const CrateInjectionEventInfo* CrateInjectionFacade::GetMostRelevantEventInfo() const {
  const int64_t now = _globalTimeFacade->ServerTime();
  const CrateInjectionEventInfo* best = nullptr;
  const auto order = [](const CrateInjectionEventInfo& event) {
    return std::pair(event.Config->EndTime, -int64_t(event.Config->Priority));
  };
  for (const auto& event : _events) {
    if (event.CheckIsCurrentlyActive(now) && (!best || order(event) < order(*best))) best = &event;
  }
  return best;
}

}  // namespace Quib

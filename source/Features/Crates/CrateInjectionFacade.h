#pragma once

#include "engine/core/Routine.h"
#include "source/Features/Crates/CrateInjectionEventInfo.h"

namespace Quib {

class BaseCrateInjectionService;
class GameItemFacade;
class GlobalTimeFacade;

// The events that change the contents of crates.
class CrateInjectionFacade : public Engine::Object {
 public:
  CrateInjectionFacade();

  Engine::Event<> OnCrateInjectionInfoChanged;
  const std::vector<CrateInjectionEventInfo>& GetCrateInjectionInfo() const { return _events; }  // by priority
  // Returns the active event that ends first; null: none is active.
  const CrateInjectionEventInfo* GetMostRelevantEventInfo() const;

  // These send no request before the tutorial is over.
  void RequestCrateInjectionInfo();  // does nothing shortly after the last request
  void ForceRequestCrateInjectionInfo();
  void StartRequestRoutine();  // requests repeatedly, until each caller has called StopRequestRoutine
  void StopRequestRoutine();

 private:
  Engine::Routine RequestAgainAndAgain();
  void ApplyEvents();

  std::vector<CrateInjectionEventInfo> _events;
  int64_t _lastRequest = 0;  // server time
  int32_t _watchers = 0;
  Engine::RoutineHandle _requestRoutine;
  Engine::Ref<BaseCrateInjectionService> _service;
  Engine::Ref<GlobalTimeFacade> _globalTimeFacade;
  Engine::Ref<GameItemFacade> _gameItemFacade;
};

}  // namespace Quib

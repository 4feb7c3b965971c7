#pragma once

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

// The server's clock: the last time that the server has sent, plus the whole seconds since then.
class GlobalTimeService : public IClientSubService {
 public:
  explicit GlobalTimeService(ClientServices& parent) : IClientSubService(parent) {}
  void Initialize() override;
  void AfterInitialize() override;
  void Dispose() override;

  int64_t ServerTime();  // Unix milliseconds
  // For replayed calls, which were recorded at that time.
  void ForceServerTime(int64_t milliseconds) { _lockedTime = milliseconds; }
  void RemoveForcedServerTime() { _lockedTime = 0; }
  void TriggerUpdateEvent(int64_t deprecatedTime, int64_t updatedTime);

  Engine::Event<int64_t> OnGlobalTimeUpdated;  // the clock's correction; 0: the server has sent a new time

 private:
  void HandleFrame();

  std::string _reported;       // the last text that the server has sent
  int64_t _reportedTime = 0;   // the same as a number
  double _reportedAt = 0;      // on the clock of the game
  bool _isNew = false;         // the listeners haven't been notified yet
  int64_t _lockedTime = 0;     // 0 if there is none
  double _initializeTime = 0;  // seconds
};

}  // namespace Quib

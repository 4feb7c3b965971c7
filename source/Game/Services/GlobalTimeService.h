#pragma once

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

// The server's clock: what it has told last, and the whole seconds since.
class GlobalTimeService : public IClientSubService {
 public:
  explicit GlobalTimeService(ClientServices& parent) : IClientSubService(parent) {}
  void Initialize() override;
  void AfterInitialize() override;
  void Dispose() override;

  int64_t ServerTime();  // Unix milliseconds
  // For recorded calls, which live in that time.
  void ForceServerTime(int64_t milliseconds) { _lockedTime = milliseconds; }
  void RemoveForcedServerTime() { _lockedTime = 0; }
  void TriggerUpdateEvent(int64_t deprecatedTime, int64_t updatedTime);

  Engine::Event<int64_t> OnGlobalTimeUpdated;  // by how much the clock was put right; 0: the server has told the time

 private:
  void HandleFrame();

  std::string _reported;       // the last text from the server
  int64_t _reportedTime = 0;   // the same as a number
  double _reportedAt = 0;      // on the clock of the game
  bool _isNew = false;         // its listeners were not told yet
  int64_t _lockedTime = 0;     // 0: none
  double _initializeTime = 0;  // seconds
};

}  // namespace Quib

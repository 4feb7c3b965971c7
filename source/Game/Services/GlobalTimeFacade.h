#pragma once

#include "engine/core/Object.h"

namespace Quib {

class GlobalTimeService;

// The server's time, for screens.
class GlobalTimeFacade : public Engine::Object {
 public:
  virtual int64_t ServerTime() const;                      // Unix milliseconds; -1 before the services exist
  float GetDifferenceInSeconds(int64_t serverTime) const;  // from now until that time; 0 if it is past
  void SetService(Engine::Ref<GlobalTimeService> globalTimeService);

 private:
  Engine::Ref<GlobalTimeService> _globalTimeService;
};

}  // namespace Quib

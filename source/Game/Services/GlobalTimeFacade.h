#pragma once

#include "engine/core/Error.h"
#include "engine/core/Object.h"

namespace Quib {

// The server's time.
class GlobalTimeFacade : public Engine::Object {
 public:
  virtual int64_t ServerTime() const { Engine::NotBuilt("GlobalTimeFacade::ServerTime"); }  // Unix milliseconds
};

}  // namespace Quib

#pragma once

#include "engine/core/Object.h"

namespace Quib {

// Leads a player who lacks something to the store and back.
class StoreLinkFacade : public Engine::Object {
 public:
  virtual bool IsRunning() const;
  virtual void CancelSession();
};

}  // namespace Quib

#pragma once

#include "framework/Locator/IDisposable.h"
#include "source/Game/Services/ServiceCaller.h"

namespace Quib {

// How far a service has come. A failed one has reported why, and the start ends there.
ENUM(EStatus, Uninitialized = 0, Requesting = 1, Initializing = 2, Ready = 3, Error = 4);

// A feature's calls to the server. The registry makes it, asks it to initialise itself and waits until it is ready.
class IClientSubService : public ServiceCaller, public Morvent::IDisposable {
 public:
  using ServiceCaller::ServiceCaller;

  EStatus Status = EStatus::Uninitialized;  // the service's own to set

  virtual void Initialize() = 0;     // may send its first calls
  virtual void AfterInitialize() {}  // all services are ready
  void Dispose() override { Status = EStatus::Uninitialized; }
};

}  // namespace Quib

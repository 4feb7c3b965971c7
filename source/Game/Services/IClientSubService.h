#pragma once

#include "framework/Locator/IDisposable.h"
#include "source/Game/Services/ServiceCaller.h"

namespace Quib {

// How far the start of a service has come. A service that fails has reported the reason, and the game's start ends
// there.
ENUM(EStatus, Uninitialized = 0, Requesting = 1, Initializing = 2, Ready = 3, Error = 4);

// A feature's calls to the server. ClientServices creates the service, initialises it, and waits until it is ready.
class IClientSubService : public ServiceCaller, public Morvent::IDisposable {
 public:
  using ServiceCaller::ServiceCaller;

  EStatus Status = EStatus::Uninitialized;  // set by the service itself

  virtual void Initialize() = 0;     // may send its first calls
  virtual void AfterInitialize() {}  // all services are ready
  void Dispose() override { Status = EStatus::Uninitialized; }
};

}  // namespace Quib

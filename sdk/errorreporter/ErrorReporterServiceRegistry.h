#pragma once

#include "sdk/core/Providers.h"
#include "sdk/errorreporter/StubErrorReporterService.h"

namespace Kestrix::ErrorReporter {

// Stores the error reporting services by name, in any letter case, selects those for a call, and passes the player's
// identity to all of them. Thread-safe.
class ErrorReporterServiceRegistry : public Engine::Object, public IErrorReporterServiceRegistry {
 public:
  ErrorReporterServiceRegistry();
  void RegisterErrorReporterService(Engine::Ref<IErrorReporterService> service) override;
  void SetDefaultErrorReporterService(const std::string& name) override;

  // Returns each selected service once. An unknown name selects the default service.
  std::vector<Engine::Ref<IErrorReporterService>> GetErrorReporterServices(const ErrorReporterServiceFilter& filter);

 private:
  using ServiceUpdate = void (ErrorReporterServiceRegistry::*)(IErrorReporterService& service) const;
  void UpdateAll(ServiceUpdate update);
  void SendUserId(IErrorReporterService& service) const;
  void SendUserData(IErrorReporterService& service) const;
  void SendDeviceToken(IErrorReporterService& service) const;

  UserIdProvider& _userId = KestrixServiceFactory::GetService<UserIdProvider>();
  UserDataProvider& _userData = KestrixServiceFactory::GetService<UserDataProvider>();
  DeviceTokenProvider& _deviceToken = KestrixServiceFactory::GetService<DeviceTokenProvider>();
  ErrorReporterLogger& _logger = KestrixServiceFactory::GetService<ErrorReporterLogger>();

  // Protects all members below; also held while the player's identity is passed on, so that the latest value comes
  // last.
  std::recursive_mutex _lock;
  Engine::OrderedMap<std::string, Engine::Ref<IErrorReporterService>> _services;
  StubErrorReporterService _stub;
  Engine::Ref<IErrorReporterService> _default = _stub;
};

}  // namespace Kestrix::ErrorReporter

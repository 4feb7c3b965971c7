#pragma once

#include "sdk/core/Providers.h"
#include "sdk/errorreporter/StubErrorReporterService.h"

namespace Kestrix::ErrorReporter {

// The services behind the reporter, by name in upper or lower case, and which of them a call is for. Each knows who
// plays. Any thread.
class ErrorReporterServiceRegistry : public Engine::Object, public IErrorReporterServiceRegistry {
 public:
  ErrorReporterServiceRegistry();
  void RegisterErrorReporterService(Engine::Ref<IErrorReporterService> service) override;
  void SetDefaultErrorReporterService(const std::string& name) override;

  // Each once. A name that nobody has stands for the default service.
  std::vector<Engine::Ref<IErrorReporterService>> GetErrorReporterServices(const ErrorReporterServiceFilter& filter);

 private:
  using Teller = void (ErrorReporterServiceRegistry::*)(IErrorReporterService& service) const;
  void TellAll(Teller tell);
  void TellUserId(IErrorReporterService& service) const;
  void TellUserData(IErrorReporterService& service) const;
  void TellDeviceToken(IErrorReporterService& service) const;

  UserIdProvider& _userId = KestrixServiceFactory::GetService<UserIdProvider>();
  UserDataProvider& _userData = KestrixServiceFactory::GetService<UserDataProvider>();
  DeviceTokenProvider& _deviceToken = KestrixServiceFactory::GetService<DeviceTokenProvider>();
  ErrorReporterLogger& _logger = KestrixServiceFactory::GetService<ErrorReporterLogger>();

  std::recursive_mutex _lock;  // over all below; held while services hear who plays, so that the newest comes last
  Engine::OrderedMap<std::string, Engine::Ref<IErrorReporterService>> _services;
  StubErrorReporterService _stub;
  Engine::Ref<IErrorReporterService> _default = _stub;
};

}  // namespace Kestrix::ErrorReporter

#include "sdk/errorreporter/ErrorReporterServiceRegistry.h"

#include <algorithm>

#include "engine/core/Error.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "sdk/core/Utilities.h"

namespace Kestrix::ErrorReporter {

ErrorReporterServiceRegistry::ErrorReporterServiceRegistry() {
  _userId.UserId.Changed().Add(
      Engine::Bind(this, [this](const auto&) { UpdateAll(&ErrorReporterServiceRegistry::SendUserId); }));
  _userData.Data.Changed().Add(
      Engine::Bind(this, [this](const auto&) { UpdateAll(&ErrorReporterServiceRegistry::SendUserData); }));
  _deviceToken.DeviceToken.Changed().Add(
      Engine::Bind(this, [this](const auto&) { UpdateAll(&ErrorReporterServiceRegistry::SendDeviceToken); }));
}

// ---- The player's identity

void ErrorReporterServiceRegistry::UpdateAll(ServiceUpdate update) {
  std::lock_guard lock(_lock);
  for (const auto& [key, service] : _services) {
    if (service) Engine::FrameClock::Guard("An error reporter failed", [&] { (this->*update)(*service); });
  }
}
void ErrorReporterServiceRegistry::SendUserId(IErrorReporterService& service) const {
  service.SetUserId(_userId.UserId.Get());
}
void ErrorReporterServiceRegistry::SendUserData(IErrorReporterService& service) const {
  UserData user = _userData.Data.Get();
  service.SetUsername(user.Username);
  service.SetEmail(user.Email);
}
void ErrorReporterServiceRegistry::SendDeviceToken(IErrorReporterService& service) const {
  service.SetDeviceToken(_deviceToken.DeviceToken.Get());
}

// ---- The services

static std::string KeyOf(const std::string& name) {
  std::string key = Engine::ToLower(TextUtils::Trim(name));
  if (key.empty()) throw Engine::ArgumentError("Invalid Error Reporter Service name \"" + name + "\".");
  return key;
}

void ErrorReporterServiceRegistry::RegisterErrorReporterService(Engine::Ref<IErrorReporterService> service) {
  std::string key = KeyOf(service->Name());
  std::lock_guard lock(_lock);
  if (_services.contains(key)) {
    return _logger.LogWarning("An Error Reporter Service named " + key + " was already registered.");
  }
  if (_services.empty()) _default = service;
  _services[key] = service;
  SendUserData(*service);
  SendUserId(*service);
  SendDeviceToken(*service);
}

void ErrorReporterServiceRegistry::SetDefaultErrorReporterService(const std::string& name) {
  std::lock_guard lock(_lock);
  auto found = _services.find(KeyOf(name));
  if (found == _services.end()) {
    return _logger.LogWarning("Can't find registered Error Reporter Service with name " + name + ".");
  }
  _default = found->second;
}

std::vector<Engine::Ref<IErrorReporterService>> ErrorReporterServiceRegistry::GetErrorReporterServices(
    const ErrorReporterServiceFilter& filter) {
  std::lock_guard lock(_lock);
  std::vector<Engine::Ref<IErrorReporterService>> chosen;
  auto choose = [&](const Engine::Ref<IErrorReporterService>& service) {
    bool isChosen = std::ranges::find(chosen, service) != chosen.end();
    if (service && !isChosen) chosen.push_back(service);
  };
  if (filter.IncludeDefaultServices) choose(_default);
  if (filter.IncludeAllServices) {
    for (const auto& [key, service] : _services) choose(service);
    return chosen;
  }
  for (const std::string& name : filter.ServiceNames) {
    auto found = _services.find(KeyOf(name));
    choose(found == _services.end() ? _default : found->second);
  }
  return chosen;
}

}  // namespace Kestrix::ErrorReporter

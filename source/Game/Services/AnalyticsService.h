#pragma once

#include "engine/core/Type.h"
#include "framework/Locator/IDisposable.h"

namespace Quib {

ENUM(AnalyticsServiceState, Disconnected = 0, WaitingToken = 1, SettingToken = 2, TokenSet = 3);

// Tells the server, after each login, the token by which the publisher's analytics know this device.
class AnalyticsService : public Engine::Object, public Morvent::IDisposable {
 public:
  AnalyticsService();
  void Dispose() override;

 private:
  void HandleConnection();
  void HandleFrame();

  AnalyticsServiceState _state = AnalyticsServiceState::Disconnected;
};

}  // namespace Quib

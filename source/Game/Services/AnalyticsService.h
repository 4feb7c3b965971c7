#pragma once

#include "engine/core/Type.h"
#include "framework/Locator/IDisposable.h"

namespace Quib {

ENUM(AnalyticsServiceState, Disconnected = 0, WaitingToken = 1, SettingToken = 2, TokenSet = 3);

// After each login, sends the server the token that identifies this device in the publisher's analytics.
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

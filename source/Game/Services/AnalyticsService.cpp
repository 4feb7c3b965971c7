#include "source/Game/Services/AnalyticsService.h"

#include "client/QuibPlatformFacade.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/account.h"
#include "protocol/endpoints/platform.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "source/Game/Account/AccountSystem.h"

namespace Quib {

using Morvent::EventProxy;
using Morvent::MessageRouter;

AnalyticsService::AnalyticsService() {
  MessageRouter::AddListener<ConnectionEstablished>(
      Engine::Bind(this, [this](const ConnectionEstablished&) { HandleConnection(); }));
  EventProxy::OnUpdate.AddListener(Engine::Bind<&AnalyticsService::HandleFrame>(this));
}

void AnalyticsService::Dispose() { EndLife(); }  // stops its callbacks

void AnalyticsService::HandleConnection() { _state = AnalyticsServiceState::WaitingToken; }

void AnalyticsService::HandleFrame() {
  auto analytics = Kestrix::Analytics::AnalyticsPackage::AnalyticsApi;
  if (_state != AnalyticsServiceState::WaitingToken || !analytics || analytics->GetDeviceToken().empty()) return;
  auto request = std::make_shared<Client::TRegisterHalvorTokenRequest>();
  request->DeviceToken = analytics->GetDeviceToken();
  _state = AnalyticsServiceState::SettingToken;
  Client::QuibPlatformFacade::Instance().MakeRequest(std::make_shared<Client::RegisterHalvorDeviceToken>(
      request, Engine::Bind(this, [this](const auto&) { _state = AnalyticsServiceState::TokenSet; }),
      Engine::Bind(this, [this](const Client::ErrorResponse&) {  // the next login sends it again
        _state = AnalyticsServiceState::Disconnected;
      })));
}

}  // namespace Quib

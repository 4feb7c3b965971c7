#include "source/Game/Services/SegmentationService.h"

#include "client/QuibPlatformFacade.h"
#include "engine/core/Text.h"
#include "protocol/content_versions.h"
#include "protocol/endpoints/platform.h"
#include "sdk/analytics/AnalyticsPackage.h"

namespace Quib {

// ---- The server's values

void SegmentationService::Initialize() {
  _isReady = false;
  auto request = std::make_shared<Client::TGetPlayerVariablesRequest>();
  if (auto analytics = Kestrix::Analytics::AnalyticsPackage::AnalyticsApi) {
    request->HalvorToken = analytics->GetDeviceToken();
  }
  Client::QuibPlatformFacade::Instance().MakeRequest(std::make_shared<Client::GetDefaultPlayerVariables>(
      request, Engine::Bind<&SegmentationService::HandleVariables>(this),
      Engine::Bind(this, [this](const Client::ErrorResponse&) { HandleFailure(); })));
}

void SegmentationService::HandleVariables(const std::shared_ptr<const Client::TListPlayerVariablesResponse>& response) {
  _isReady = true;
  if (response) ApplyVariables({response->SegmentationVariables.begin(), response->SegmentationVariables.end()});
}

// ---- Reading them

Engine::Any SegmentationService::Get(const std::string& variableName) const {
  auto variable = _variables.find(variableName);
  return variable == _variables.end() ? Engine::Any() : variable->second;
}

float SegmentationService::GetAsFloat(const std::string& variableName) const {
  return float(Get(variableName).ToNumber());
}

bool SegmentationService::GetAsBool(const std::string& variableName) const {
  Engine::Any value = Get(variableName);
  if (const bool* isOn = value.As<bool>()) return *isOn;
  if (!value.Is<std::string>()) return false;
  std::string text = *value.As<std::string>();
  text.erase(text.find_last_not_of(" \t\r\n") + 1);
  text.erase(0, text.find_first_not_of(" \t\r\n"));
  return Engine::CompareText(text, "true", true) == 0;
}

void SegmentationService::ApplyVariables(const std::map<std::string, std::string>& variables) {
  for (const auto& [name, value] : variables) {
    if (_variables.contains(name)) _variables[name] = value;
  }
}

}  // namespace Quib

#include "sdk/qa/AutomationConfigProvider.h"

#include "engine/core/Frame.h"
#include "engine/core/Log.h"
#include "engine/device/Bridge.h"
#include "sdk/qa/GlimmetContext.h"
#include "sdk/qa/PandrelSettings.h"

namespace Kestrix::Pandrel {

static Engine::Owned<IAutomationConfigProvider> _activeProvider;
static const Engine::ApplicationPart _part(Engine::ApplicationPart::Phase::Game, nullptr,
                                           [] { _activeProvider.reset(); });

IAutomationConfigProvider& AutomationConfigProvider::ActiveProvider() {
  if (!_activeProvider) _activeProvider.reset(new EmptyAutomationConfigProvider());
  return *_activeProvider;
}
void AutomationConfigProvider::SetActiveProvider(Engine::Owned<IAutomationConfigProvider> provider) {
  _activeProvider = std::move(provider);
}

std::string GithubParametersReader::GetEnvironmentParameterFromGithub() {
  const auto settings = PandrelSettings::LoadGlimmetSettings();
  return settings ? settings->_defaultPandrelServicesApiRoot : PandrelSettings()._defaultPandrelServicesApiRoot;
}

// ---- Values loaded on demand

std::string BaseAutomationConfigProvider::GlimmetBaseUrl() {
  std::string& url = Once(_glimmetBaseUrl, &Self::LoadGlimmetBaseUrl);
  if (url.empty()) url = GithubParametersReader::GetEnvironmentParameterFromGithub();
  if (!url.ends_with('/')) url += '/';
  return url;
}

int32_t BaseAutomationConfigProvider::AutomationRunNumber() {
  return GlimmetUtilities::ParseNumber<int32_t>(Once(_automationRunNumber, &Self::LoadAutomationRunNumberText))
      .value_or(0);
}

std::string BaseAutomationConfigProvider::TryGetVariable(const std::string& name) {
  try {
    const auto intent = Engine::JavaObject::Activity().Call<Engine::JavaObject>("getIntent");
    std::string value = intent.Call<std::string>("getStringExtra", name);
    for (size_t at = 0; (at = value.find("\\ ", at)) != std::string::npos; ++at) value.erase(at, 1);
    return value;
  } catch (const std::exception& error) {
    Engine::Log::Error("Pandrel: Failed to load variable '" + name + "': " + error.what());
    return "";
  }
}

// ---- The remote configuration

Engine::Routine BaseAutomationConfigProvider::GetAutomationConfig(
    Engine::Callback<void(const std::string&)> configHandler) {
  Engine::WebRequest request("GET", AutomationConfigUrl());
  const Engine::WebReply reply = co_await EngineWebRequestExtensions::SendWebRequestCompat(request);
  const bool hasFailed = EngineWebRequestExtensions::IsAnyErrorCompat(request);
  if (hasFailed) {
    Engine::Log::Error("Pandrel: Failed to download automation config from [" + request.Url + "]: " + reply.Error);
  }
  configHandler(hasFailed ? "" : reply.Text());
}

EmptyAutomationConfigProvider::EmptyAutomationConfigProvider()
    : _glimmetBaseUrl(GithubParametersReader::GetEnvironmentParameterFromGithub()) {}

Engine::Routine EmptyAutomationConfigProvider::GetAutomationConfig(
    Engine::Callback<void(const std::string&)> configHandler) {
  co_await Engine::NextFrame();
  configHandler("");
}

}  // namespace Kestrix::Pandrel

#include "sdk/qa/PandrelSettings.h"

#include <regex>

#include "engine/assets/Resources.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "sdk/core/Utilities.h"
#include "sdk/qa/AutomationConfigProvider.h"

namespace Kestrix::Pandrel {

DESCRIBE(PandrelSettings, Engine::DataAsset, _projectHalvorApiKey, _defaultPandrelServicesApiRoot,
         _customPandrelServicesApiRoot, _overrideProductName, _interactable3dLayers, _autoNotifyInteractions,
         _minSecondsBetweenActions, _interactionsCameraName, _autoRecordInputFields, _speedMultiplier,
         _clickOnObjectsSendingEventsDirectly, _showAdvancedSettings, _tresselUrl, _tresselClientId, _tresselSignInSite,
         _tresselRedirectPort, _awsDeviceFarmAuthToken);

Engine::Ref<PandrelSettings> PandrelSettings::LoadGlimmetSettings() {
  return Engine::Resources::Load<PandrelSettings>(GlimmetSettingsString);
}

Engine::Ref<PandrelSettings> PandrelSettings::Instance() {
  static Engine::Ref<PandrelSettings> instance;  // until the end of the application
  if (!instance) instance = LoadGlimmetSettings();
  if (!instance) Engine::Log::Error(GlimmetSettingsCantBeLoadedString);
  return instance;
}

std::string PandrelSettings::CustomPandrelServicesApiRoot() const {
  std::string root(TextUtils::Trim(_customPandrelServicesApiRoot));
  if (!root.empty() && !root.ends_with('/')) root += '/';
  return root;
}
std::string PandrelSettings::ProductName() const {
  return _overrideProductName.empty() ? Engine::Device().ProductName : _overrideProductName;
}
std::string PandrelSettings::GlimmetBaseUrl() const {
  const std::string custom = CustomPandrelServicesApiRoot();
  return custom.empty() ? AutomationConfigProvider::ActiveProvider().GlimmetBaseUrl() : custom;
}
void PandrelSettings::SetGlimmetBaseUrl(const std::string& url) {
  AutomationConfigProvider::ActiveProvider().SetGlimmetBaseUrl(url);
}

bool PandrelSettings::IsAValidHalvorApiKey() const {
  static const std::string dashed = "[0-9a-fA-F]{8}(-[0-9a-fA-F]{4}){3}-[0-9a-fA-F]{12}";
  static const std::regex guid(R"(\s*([0-9a-fA-F]{32}|)" + dashed + R"(|\{)" + dashed + R"(\}|\()" + dashed +
                               R"(\))\s*)");
  return std::regex_match(_projectHalvorApiKey, guid);
}

}  // namespace Kestrix::Pandrel

#pragma once

#include "engine/assets/DataAsset.h"
#include "engine/render/Camera.h"

namespace Kestrix::Pandrel {

// Settings for playing recordings, and the addresses of the tool's services. An asset of the build.
struct PandrelSettings : Engine::DataAsset {
  static constexpr const char *GlimmetSettingsString = "Glimmet Settings",
                              *GlimmetSettingsCantBeLoadedString =
                                  "Glimmet settings can't be loaded - an instance of the GlimmetSettings asset should "
                                  "be in the build's Resources folder";

  static Engine::Ref<PandrelSettings> Instance();  // empty if the build has none, which is logged each time
  static Engine::Ref<PandrelSettings> LoadGlimmetSettings();

  std::string _projectHalvorApiKey = "<ENTER PROJECT HALVOR API KEY>";
  std::string _defaultPandrelServicesApiRoot = "https://qa.publisher.example/";  // ends in "/"
  std::string _customPandrelServicesApiRoot, _overrideProductName;               // replace the default values if set
  Engine::LayerMask _interactable3dLayers;
  bool _autoNotifyInteractions = false;
  float _minSecondsBetweenActions = 0.85f;
  std::string _interactionsCameraName;
  bool _autoRecordInputFields = false;
  float _speedMultiplier = 1;  // stored in the asset, but has no effect
  bool _clickOnObjectsSendingEventsDirectly = false, _showAdvancedSettings = false;

  // The sign-in service for testers, and the tool's identification there.
  std::string _tresselUrl = "https://identity.publisher.example", _tresselClientId = "3b9e07c4d25a61f8e04d7c92",
              _tresselSignInSite = "https://sign-in.publisher.example/";
  int32_t _tresselRedirectPort = 27832;  // 0: any free one
  std::string _awsDeviceFarmAuthToken;   // on a test farm, instead of a tester's

  static constexpr float SpeedMultiplier() { return 1; }
  std::string CustomPandrelServicesApiRoot() const;  // "", or it ends in "/"
  std::string ProductName() const;
  std::string GlimmetBaseUrl() const;
  void SetGlimmetBaseUrl(const std::string& url);  // the custom root takes precedence
  bool IsAValidHalvorApiKey() const;
  DESCRIBED(PandrelSettings)
};

}  // namespace Kestrix::Pandrel

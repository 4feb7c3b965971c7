#pragma once

#include "engine/assets/DataAsset.h"
#include "engine/render/Camera.h"

namespace Kestrix::Pandrel {

// How the tool plays, and where its services are: an asset of the build.
struct PandrelSettings : Engine::DataAsset {
  static constexpr const char *GlimmetSettingsString = "Glimmet Settings",
                              *GlimmetSettingsCantBeLoadedString =
                                  "Glimmet settings can't be loaded - an instance of the GlimmetSettings asset should "
                                  "be in the build's Resources folder";

  static Engine::Ref<PandrelSettings> Instance();  // none: the build has none, and the log says so each time
  static Engine::Ref<PandrelSettings> LoadGlimmetSettings();

  std::string _projectHalvorApiKey = "<ENTER PROJECT HALVOR API KEY>";
  std::string _defaultPandrelServicesApiRoot = "https://qa.publisher.example/";  // ends in "/"
  std::string _customPandrelServicesApiRoot, _overrideProductName;               // in place of the usual ones
  Engine::LayerMask _interactable3dLayers;
  bool _autoNotifyInteractions = false;
  float _minSecondsBetweenActions = 0.85f;
  std::string _interactionsCameraName;
  bool _autoRecordInputFields = false;
  float _speedMultiplier = 1;  // authored, but nothing is played faster
  bool _clickOnObjectsSendingEventsDirectly = false, _showAdvancedSettings = false;

  // Where a tester signs in, and what that service knows the tool by.
  std::string _tresselUrl = "https://identity.publisher.example", _tresselClientId = "3b9e07c4d25a61f8e04d7c92",
              _tresselSignInSite = "https://sign-in.publisher.example/";
  int32_t _tresselRedirectPort = 27832;  // 0: any free one
  std::string _awsDeviceFarmAuthToken;   // on a test farm, instead of a tester's

  static constexpr float SpeedMultiplier() { return 1; }
  std::string CustomPandrelServicesApiRoot() const;  // "", or it ends in "/"
  std::string ProductName() const;
  std::string GlimmetBaseUrl() const;
  void SetGlimmetBaseUrl(const std::string& url);  // the custom root goes before it
  bool IsAValidHalvorApiKey() const;
  DESCRIBED(PandrelSettings)
};

}  // namespace Kestrix::Pandrel

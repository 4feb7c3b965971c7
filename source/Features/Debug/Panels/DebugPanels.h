#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Engine {
struct Keyboard;
struct Label;
struct Slider;
}  // namespace Engine

namespace Quib {

class HoldBindingDataProvider;
class LocalizationService;

// How long something has to be held, for all holds that share the asset.
class DebugChangeHoldBindingProviderHoldDuration : public Engine::Component {
 public:
  Engine::Ref<HoldBindingDataProvider> DataProvider;
  Engine::Ref<Engine::Slider> Slider;
  Engine::Ref<Engine::Label> ValueText;

  void HandleSceneStart() override;
  void HandleFrame() override;
  void OnSliderValueChanged(float value);
  void ManualSetRequiredAmount();  // typed

 private:
  Engine::Ref<Engine::Keyboard> _keyboard;
  DESCRIBED(DebugChangeHoldBindingProviderHoldDuration)
};

// How much a new installation fetches, and has fetched.
class DebugInitialContentSizeViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> BundlesSizeText, ArtBundlesSizeText, StatsSkillsBundlesSizeText, TutorialBundlesSizeText,
      LocalizationSizeText, CoreLocalizationSizeText, LiveOpsLocalizationSizeText;
  PropertyBinding<std::string> DownloadedBundlesSizeText, DownloadedArtBundlesSizeText,
      DownloadedStatsSkillsBundlesSizeText, DownloadedTutorialBundlesSizeText, DownloadedLocalizationSizeText,
      DownloadedCoreLocalizationSizeText, DownloadedLiveOpsLocalizationSizeText;

  void HandleEnable() override;
  DESCRIBED(DebugInitialContentSizeViewModel)
};

// Shows the text of a key.
class DebugLocalizationViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> LocalizedText;

  void OnSceneStart() override;
  void LocaleKeyChanged(const std::string& newText);

 private:
  Engine::Ref<LocalizationService> _localizationService;
  DESCRIBED(DebugLocalizationViewModel)
};

struct DebugShow : Engine::Component {  // marks what only developers see
  DESCRIBED(DebugShow)
};

class DebugToggleObjectActive : public Engine::Component {
 public:
  void ToggleObjectSetActive();

 private:
  bool _removeQuibView = false;  // it then stays away, whatever the state
  DESCRIBED(DebugToggleObjectActive)
};

}  // namespace Quib

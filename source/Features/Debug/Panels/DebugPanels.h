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

// Sets how long a button must be held, for all buttons that share the asset.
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

// The size of the downloads for a new installation, and how much of it is already there.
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

struct DebugShow : Engine::Component {  // marks objects that only developers see
  DESCRIBED(DebugShow)
};

class DebugToggleObjectActive : public Engine::Component {
 public:
  void ToggleObjectSetActive();

 private:
  bool _removeQuibView = false;  // the object then stays hidden, whatever the UI state
  DESCRIBED(DebugToggleObjectActive)
};

}  // namespace Quib

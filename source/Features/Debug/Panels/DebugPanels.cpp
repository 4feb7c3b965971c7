#include "source/Features/Debug/Panels/DebugPanels.h"

#include "engine/device/Device.h"
#include "engine/ui/Controls.h"
#include "source/Common/Assets/InitialContentDownloadDebugger.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/ViewModels/QuibView.h"
#include "source/Features/BattleView/Animation/ReadDecimal.h"
#include "source/Game/Screens/HoldBinding.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

// ---- Holding

DESCRIBE(DebugChangeHoldBindingProviderHoldDuration, Engine::Component, DataProvider, Slider, ValueText,
         OnSliderValueChanged, ManualSetRequiredAmount);

void DebugChangeHoldBindingProviderHoldDuration::HandleSceneStart() {
  ValueText->Text = DataProvider ? StringUtils::TryFormat("{0:F2}", DataProvider->HoldDuration) : "-1";
  if (DataProvider) Slider->SetValue(DataProvider->HoldDuration, true);
}

void DebugChangeHoldBindingProviderHoldDuration::OnSliderValueChanged(float value) {
  if (!DataProvider) return;
  DataProvider->HoldDuration = value;
  ValueText->Text = StringUtils::TryFormat("{0:F2}", value);
}

void DebugChangeHoldBindingProviderHoldDuration::ManualSetRequiredAmount() {
  if (DataProvider) _keyboard = Engine::Keyboard::Open(Engine::Any(DataProvider->HoldDuration).ToText(), true);
}

void DebugChangeHoldBindingProviderHoldDuration::HandleFrame() {
  if (!_keyboard || !_keyboard->IsDone) return;
  const auto typed = ReadDecimal(_keyboard->Text);
  _keyboard = {};
  if (!typed) return;
  Slider->SetValue(*typed, true);  // the slider keeps the value within its ends
  OnSliderValueChanged(Slider->Value());
}

// ---- Sizes

DESCRIBE(DebugInitialContentSizeViewModel, ViewModel, BundlesSizeText, ArtBundlesSizeText, StatsSkillsBundlesSizeText,
         TutorialBundlesSizeText, LocalizationSizeText, CoreLocalizationSizeText, LiveOpsLocalizationSizeText,
         DownloadedBundlesSizeText, DownloadedArtBundlesSizeText, DownloadedStatsSkillsBundlesSizeText,
         DownloadedTutorialBundlesSizeText, DownloadedLocalizationSizeText, DownloadedCoreLocalizationSizeText,
         DownloadedLiveOpsLocalizationSizeText);

void DebugInitialContentSizeViewModel::HandleEnable() {
  ViewModel::HandleEnable();
  const auto sizes = The<InitialContentDownloadDebugger>();
  const auto text = [](auto size) { return StringUtils::GetParsedSize(int64_t(size), 1); };
  BundlesSizeText = text(sizes->BundlesSize);
  ArtBundlesSizeText = text(sizes->ArtBundlesSize);
  StatsSkillsBundlesSizeText = text(sizes->StatsSkillsBundlesSize);
  TutorialBundlesSizeText = text(sizes->TutorialBundlesSize);
  LocalizationSizeText = text(sizes->LocalizationSize);
  CoreLocalizationSizeText = text(sizes->CoreLocalizationSize);
  LiveOpsLocalizationSizeText = text(sizes->LiveOpsLocalizationSize);
  DownloadedBundlesSizeText = text(sizes->DownloadedBundlesSize);
  DownloadedArtBundlesSizeText = text(sizes->DownloadedArtBundlesSize);
  DownloadedStatsSkillsBundlesSizeText = text(sizes->DownloadedStatsSkillsBundlesSize);
  DownloadedTutorialBundlesSizeText = text(sizes->DownloadedTutorialBundlesSize);
  DownloadedLocalizationSizeText = text(sizes->DownloadedLocalizationSize);
  DownloadedCoreLocalizationSizeText = text(sizes->DownloadedCoreLocalizationSize);
  DownloadedLiveOpsLocalizationSizeText = text(sizes->DownloadedLiveOpsLocalizationSize);
}

// ---- Texts

DESCRIBE(DebugLocalizationViewModel, ViewModel, LocalizedText, LocaleKeyChanged);

void DebugLocalizationViewModel::OnSceneStart() {
  ViewModel::OnSceneStart();
  _localizationService = The<LocalizationService>();
}

void DebugLocalizationViewModel::LocaleKeyChanged(const std::string& newText) {
  const std::string key(Battle::TrimBlanks(newText));
  LocalizedText = key.empty() ? "" : _localizationService->GetLocalize(key);
}

// ---- Objects

DESCRIBE(DebugShow, Engine::Component);
DESCRIBE(DebugToggleObjectActive, Engine::Component, _removeQuibView, ToggleObjectSetActive);

void DebugToggleObjectActive::ToggleObjectSetActive() {
  Owner().SetActive(!Owner().IsActive());
  if (!_removeQuibView || Owner().IsActive()) return;
  if (auto view = Owner().Find<QuibView>()) Engine::Destroy(view);
}

}  // namespace Quib

#include "source/Features/Raids/Search/CrateInjectionCardViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Features/Crates/CrateBadges.h"
#include "source/Features/InfoPopups/InfoPopupsStates.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(CrateInjectionCardViewModel, InitializableViewModel, BackgroundMaterial, IconImage, PromoText, TitleText,
         DescriptionText, EventTimeText, WaveTimerText, WaveTimerLabel, HasPromo, IsWaveTimerEnabled,
         IsInfoButtonActive, OnInfoButtonClicked);

void CrateInjectionCardViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (!_data || !_data->Config) return HideCard();
  const CrateInjectionEventConfig& event = *_data->Config;
  const int64_t now = The<GlobalTimeFacade>()->ServerTime();
  if (now < event.StartTime || now >= event.EndTime) return HideCard();

  // Reading the value marks the badge as seen.
  NotificationBadgeManager::Instance().GetNotificationValue<CrateInjectionNotificationBadgeNode>(
      event.RecurrenceIdentifer);
  const auto pictures = The<AssetFacade>();
  BackgroundMaterial = pictures->GetMappedAssetEnginePath(event, EAssetType::Background);
  IconImage = pictures->GetMappedAssetEnginePath(event, EAssetType::Icon);
  PromoText = event.GetLocalizationKey("SHORT_DESCRIPTION");
  HasPromo = !PromoText->empty();
  TitleText = event.GetLocalizationKey("TITLE");
  DescriptionText = event.GetLocalizationKey("DESCRIPTION");
  IsInfoButtonActive = true;
  _eventClock.Set(event.EndTime);
  ShowWave();
}

void CrateInjectionCardViewModel::OnHide() {
  _eventClock.Clear();
  _waveClock.Clear();
  ViewModelOf::OnHide();
}
void CrateInjectionCardViewModel::HideCard() {
  OnHide();
  Owner().SetActive(false);
}

// Called again when a wave ends or begins.
void CrateInjectionCardViewModel::ShowWave() {
  using enum CrateInjectionEventInfo::WaveState;
  const auto wave = _data->GetCurrentWaveStateInfo(The<GlobalTimeFacade>()->ServerTime());
  IsWaveTimerEnabled = wave.State != None;
  if (wave.State == None) return _waveClock.Clear();
  WaveTimerLabel = wave.State == HasCurrent ? "crate_injection_wave_end_label" : "crate_injection_wave_start_label";
  _waveClock.Set(wave.Timestamp);
}

void CrateInjectionCardViewModel::OnInfoButtonClicked() {
  if (!_data) return;
  const auto& event = _data->Config;
  if (!event->CrateIds.empty()) {
    return Morvent::UIManager::Instance().ChangeState(InfoPopupsStates::BRAWL_RESTRICTIONS_INFO_POPUP, event);
  }
  QuibDebug::LogError("Injection Target List not configured correctly. Check the item (Identifier: " +
                      event->Identifier + ") config in the Admin Tool.");
}

}  // namespace Quib

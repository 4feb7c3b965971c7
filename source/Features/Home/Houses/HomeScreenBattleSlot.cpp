#include "source/Features/Home/Houses/HomeScreenBattleSlot.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Crates/CrateBadges.h"
#include "source/Features/Crates/CrateInjectionFacade.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Inventory/Items/PlayerItem.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

DESCRIBE(HomeScreenBattleSlot, BaseHomeScreenUnlockableSlot, CrateInjectionTitle);

EPlayerItemType HomeScreenBattleSlot::GetUnlockerType() const { return EPlayerItemType::CompetitivePlayUnlocker; }
PlayerFeatureType HomeScreenBattleSlot::GetFeatureType() const { return PlayerFeatureType::CompetitivePlay; }
void HomeScreenBattleSlot::Open() { Morvent::UIManager::Instance().ChangeState(UIStateConstants::PRIZE_BATTLE); }
void HomeScreenBattleSlot::UpdateNotificationBadge() {
  if (IsUnlocked()) ShowBadge<CrateInjectionRootNotificationBadgeNode>();
}
void HomeScreenBattleSlot::OnFeatureUnlocked() {
  EnableCrateInjectionInfo();
  UpdateNotificationBadge();
}

// ---- Events that change crates: requested only while the home screen is open

void HomeScreenBattleSlot::OnEnterHomeScreen() {
  BaseHomeScreenUnlockableSlot::OnEnterHomeScreen();
  if (IsUnlocked()) EnableCrateInjectionInfo();
}
void HomeScreenBattleSlot::OnBeforeLeaveHomeScreen() {
  BaseHomeScreenUnlockableSlot::OnBeforeLeaveHomeScreen();
  DisableCrateInjectionInfo();
}
void HomeScreenBattleSlot::HandleDestruction() {
  DisableCrateInjectionInfo();
  BaseHomeScreenUnlockableSlot::HandleDestruction();
}

void HomeScreenBattleSlot::EnableCrateInjectionInfo() {
  if (_crateInjectionFacade) return;
  _crateInjectionFacade = The<CrateInjectionFacade>();
  _crateInjectionFacade->OnCrateInjectionInfoChanged.Add(
      Engine::Bind<&HomeScreenBattleSlot::UpdateCrateInjectionInfo>(this));
  _crateInjectionFacade->StartRequestRoutine();
  UpdateCrateInjectionInfo();
}

void HomeScreenBattleSlot::DisableCrateInjectionInfo() {
  _clock.Clear();
  TimerActive = false;
  if (!_crateInjectionFacade) return;
  _crateInjectionFacade->StopRequestRoutine();
  _crateInjectionFacade->OnCrateInjectionInfoChanged.Remove(
      Engine::Bind<&HomeScreenBattleSlot::UpdateCrateInjectionInfo>(this));
  _crateInjectionFacade = nullptr;
}

void HomeScreenBattleSlot::UpdateCrateInjectionInfo() {
  const auto* event = _crateInjectionFacade->GetMostRelevantEventInfo();
  TimerActive = event != nullptr;
  if (!event) return _clock.Clear();
  _clock.Set(event->Config->EndTime);
  CrateInjectionTitle = Localized(event->Config->GetLocalizationKey("TITLE"));
  UpdateNotificationBadge();
}

void HomeScreenBattleSlot::OnTimerEnded() {
  TimerActive = false;
  _crateInjectionFacade->RequestCrateInjectionInfo();
  UpdateCrateInjectionInfo();
}

}  // namespace Quib

#include "source/Game/Device/MobileFacade.h"

#include "engine/device/Bridge.h"
#include "framework/Locator/ServiceFactory.h"
#include "sdk/core/NativeInfo.h"
#include "sdk/notification/NotificationPackage.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "source/Game/Device/NotificationManager.h"
#include "source/Game/Device/NotificationService.h"
#include "source/Game/Screens/TutorialStatus.h"

namespace Quib {

using Key = EPersistentDataKey;

static Glidan::ServiceFactory& Locator() { return Glidan::ServiceFactory::Instance(); }

MobileFacade::MobileFacade() : _notificationManager(Locator().Resolve<NotificationManager>()) {
  Locator().Resolve<QuibStateManager>()->OnStateChange().Add(Engine::Bind<&MobileFacade::HandleGameState>(this));
}

void MobileFacade::HandleGameState(GameState, GameState newState) {  // the screen may go dark only at home
  Engine::Bridge::Call("App.KeepScreenOn", {newState != GameState::Home});
}

std::string MobileFacade::GetClientVersion() {
  return GetClientVersionForBackend() + "." + Kestrix::NativeInfo::GetAppBuildNumber(true);
}

static void Remember(Key key, bool isEnabled) {
  PlayerPrefsPersistenceService::SetBool(key, isEnabled);
  PlayerPrefsPersistenceService::Save();  // otherwise lost if the game is killed
}

bool MobileFacade::EnableHighPerformance() {
  return PlayerPrefsPersistenceService::GetBool(Key::EnableHighPerformance);
}
void MobileFacade::SetEnableHighPerformance(bool isEnabled) { Remember(Key::EnableHighPerformance, isEnabled); }

// ---- Sound

bool MobileFacade::GetLegacySoundConfiguration() const {
  return PlayerPrefsPersistenceService::GetBool(Key::EnableSound, true);
}
bool MobileFacade::EnableMusic() const {
  return PlayerPrefsPersistenceService::GetBool(Key::EnableMusic, GetLegacySoundConfiguration());
}
void MobileFacade::SetEnableMusic(bool isEnabled) { Remember(Key::EnableMusic, isEnabled); }
bool MobileFacade::EnableSfx() const {
  return PlayerPrefsPersistenceService::GetBool(Key::EnableSfx, GetLegacySoundConfiguration());
}
void MobileFacade::SetEnableSfx(bool isEnabled) { Remember(Key::EnableSfx, isEnabled); }

// ---- Notifications

bool MobileFacade::EnableNotification() const { return _notificationManager->EnableNotification(); }
void MobileFacade::SetEnableNotifications(bool isEnabled) {
  _notificationManager->SetEnableNotification(isEnabled);
  if (!isEnabled) CancelNotifications();
}
void MobileFacade::EnableNotificationForTheFirstTime() {
  if (!_notificationManager->HasNotificationData()) SetEnableNotifications(true);
}

void MobileFacade::SetupDefaultNotifications() {
  if (TutorialStatus::IsOnRailsCompleted()) _notificationManager->SetupDefaultNotifications();
}
void MobileFacade::ScheduleNotification(ELocalNotificationCategory category, int32_t seconds,
                                        const std::string& message) {
  if (TutorialStatus::IsOnRailsCompleted()) _notificationManager->ScheduleNotification(category, seconds, message);
}
void MobileFacade::CancelNotification(ELocalNotificationCategory category) {
  if (TutorialStatus::IsOnRailsCompleted()) _notificationManager->CancelNotification(category);
}
void MobileFacade::CancelNotifications() { _notificationManager->CancelNotifications(); }

void MobileFacade::UpdatePushNotificationInfo() {
  if (auto device = Kestrix::Notification::NotificationPackage::NotificationApi)
    device->TryToApproveNotifications(false);
  NotificationService::SetPushNotificationInfo(EnableNotification());
}

}  // namespace Quib

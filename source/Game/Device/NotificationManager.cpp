#include "source/Game/Device/NotificationManager.h"

#include <algorithm>

#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/LocalizationFacade.h"
#include "source/Game/Catalogue/Models/GILocalNotification.h"
#include "source/Game/Device/ELocalNotificationCategory.h"
#include "source/Game/Services/GlobalTimeFacade.h"

namespace Quib {

static constexpr EPersistentDataKey _switch = EPersistentDataKey::EnableNotification;

static Glidan::ServiceFactory& Locator() { return Glidan::ServiceFactory::Instance(); }

NotificationManager::NotificationManager()
    : _globalTimeFacade(Locator().Resolve<GlobalTimeFacade>()),
      _scheduler(Engine::MakeOwned<LocalNotificationScheduler>(_globalTimeFacade)) {}

// ---- The player's switch

bool NotificationManager::EnableNotification() const { return PlayerPrefsPersistenceService::GetInt(_switch) > 0; }
bool NotificationManager::HasNotificationData() const { return PlayerPrefsPersistenceService::HasSavedData(_switch); }
void NotificationManager::SetEnableNotification(bool isEnabled) {
  PlayerPrefsPersistenceService::SetInt(_switch, isEnabled);
  PlayerPrefsPersistenceService::Save();
}

// ---- What the catalogue says

static std::shared_ptr<GINotificationContent> ContentOf(const GILocalNotification& notification) {
  const auto catalogue = Locator().Resolve<GameItemFacade>(true);
  const auto& ids = notification.NotificationConfigList();
  return catalogue && !ids.empty() ? catalogue->GetGameItemById<GINotificationContent>(ids[0]) : nullptr;
}

static std::shared_ptr<GILocalNotification> NotificationFor(ELocalNotificationCategory category) {
  const auto catalogue = Locator().Resolve<GameItemFacade>(true);
  if (!catalogue) return nullptr;
  auto known = catalogue->GetGameItemsByType<GILocalNotification>();
  std::erase_if(known, [category](const auto& notification) { return notification->Category() != category; });
  const auto first =
      std::ranges::min_element(known, {}, [](const auto& notification) { return notification->Priority(); });
  return first == known.end() ? nullptr : *first;
}

static std::string TextOf(const GINotificationContent& content, const std::string& message,
                          LocalizationService& texts) {
  const std::string key =
      LocalizationFacade::GetLocalizationKey(&content, "DESCRIPTION", &content, EAssetType::DescriptionKey);
  return StringUtils::TryFormat(texts.Localize(key), message.empty() ? "" : texts.Localize(message));
}

// ---- Reminders

void NotificationManager::ScheduleNotification(ELocalNotificationCategory category, int32_t seconds,
                                               const std::string& message) {
  if (!EnableNotification()) return;
  const auto notification = NotificationFor(category);
  if (!notification || !ContentOf(*notification)) return;
  ScheduleCustomNotificationWithTimestamp(int32_t(category), *notification, message,
                                          _globalTimeFacade->ServerTime() + int64_t(seconds) * 1000);
}

void NotificationManager::SetupDefaultNotifications() {
  ScheduleNotification(ELocalNotificationCategory::Lapsed, 24 * 60 * 60);
}

void NotificationManager::ScheduleCustomNotificationWithTimestamp(int32_t id,
                                                                  const GILocalNotification& localNotification,
                                                                  const std::string& message, int64_t timestamp) {
  const auto texts = Locator().Resolve<LocalizationService>(true);
  if (!texts) return;
  const auto content = ContentOf(localNotification);
  _scheduler->ScheduleLocalNotification({.Id = id,
                                         .TimeStamp = timestamp,
                                         .Message = content ? TextOf(*content, message, *texts) : "",
                                         .DeepLink = localNotification.DeepLink()});
}

}  // namespace Quib

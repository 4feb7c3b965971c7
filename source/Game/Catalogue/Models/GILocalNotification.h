#pragma once

#include "protocol/notifications.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

namespace Quib {

enum class ELocalNotificationCategory : int32_t;

// A notification that the device shows by itself. Of each category the one with the lowest priority is used.
class GILocalNotification
    : public CatalogueItem<Client::TLocalNotification, GameItemType::LocalNotification, GIConfig> {
 public:
  int32_t Priority() const { return Data().Priority; }
  const std::string& DeepLink() const { return Data().DeepLink; }
  ELocalNotificationCategory Category() const;
  const std::vector<std::string>& NotificationConfigList() const { return Data().NotificationConfigList; }  // contents
  const std::string& GameEnergyId() const { return Data().EnergyId; }
};

// The text of a notification.
struct GINotificationContent : CatalogueItem<Client::TNotificationContent, GameItemType::NotificationContent> {};

}  // namespace Quib

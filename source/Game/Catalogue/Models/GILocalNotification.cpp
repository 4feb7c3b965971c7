#include "source/Game/Catalogue/Models/GILocalNotification.h"

#include "source/Game/Catalogue/ThriftEnumConversion.h"

namespace Quib {

ELocalNotificationCategory GILocalNotification::Category() const {
  return ThriftEnumConversion::ToELocalNotificationCategory(Data().Category);
}

}  // namespace Quib

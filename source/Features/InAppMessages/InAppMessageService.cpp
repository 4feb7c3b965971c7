#include "source/Features/InAppMessages/InAppMessageService.h"

#include "sdk/messaging/InAppMessagingPackage.h"

namespace Quib {

void InAppMessageService::SetupMessagingConnection() {
  Kestrix::Messaging::InAppMessagingPackage::EnableServerConnection();
}

}  // namespace Quib

#include "sdk/messaging/InAppMessagingPackage.h"

#include "engine/core/Error.h"

namespace Kestrix::Messaging {

void InAppMessagingPackage::EnableServerConnection() {
  Engine::NotBuilt("InAppMessagingPackage::EnableServerConnection");
}

}  // namespace Kestrix::Messaging

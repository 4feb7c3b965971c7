#include "sdk/messaging/InAppMessageProvider.h"

#include "engine/core/Error.h"

namespace Kestrix::Messaging {

InAppMessageProvider::MessageRef InAppMessageProvider::GetById(const std::string&) const {
  Engine::NotBuilt("InAppMessageProvider::GetById");
}

}  // namespace Kestrix::Messaging

#include "sdk/messaging/SystemDialogApi.h"

#include "engine/core/Error.h"

namespace Kestrix::Messaging {

void InAppMessageSystemDialog::ShowSystemDialog(const std::string&, const InAppMessage&) {
  Engine::NotBuilt("InAppMessageSystemDialog::ShowSystemDialog");
}

}  // namespace Kestrix::Messaging

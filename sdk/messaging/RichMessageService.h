#pragma once

#include "sdk/messaging/InAppMessagingPackage.h"

namespace Kestrix::Messaging {

// Shows messages that bring their own layout.
class RichMessageService : public Engine::Object {
 public:
  // Once it is on the screen it counts as an impression. One that fails is reported, deleted and never tried again in
  // this run; then the callback comes.
  void TriggerRichMessage(const IInAppMessageApi::MessageRef& message, const std::string& placementId,
                          Engine::Callback<void()> failureCallback);
};

}  // namespace Kestrix::Messaging

#include "sdk/messaging/RichMessageService.h"

#include "engine/core/Error.h"

namespace Kestrix::Messaging {

void RichMessageService::TriggerRichMessage(const IInAppMessageApi::MessageRef&, const std::string&,
                                            Engine::Callback<void()>) {
  Engine::NotBuilt("RichMessageService::TriggerRichMessage");
}

}  // namespace Kestrix::Messaging

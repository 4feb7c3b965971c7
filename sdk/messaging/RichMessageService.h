#pragma once

#include <map>

#include "sdk/canvas/CanvasPackage.h"
#include "sdk/messaging/InAppMessagingPackage.h"

namespace Kestrix::Messaging {

// Shows messages that contain their own layout.
class RichMessageService : public Engine::Object, public IInAppExternalProvidersApi {
 public:
  // Shows a message and counts an impression when it is visible. If it fails, the message is reported, deleted and not
  // tried again in this run, and the callback is called. A message that is being loaded isn't shown a second time.
  void TriggerRichMessage(const MessageRef& message, const std::string& placementId,
                          Engine::Callback<void()> failureCallback);
  void RegisterInAppMessageResourceProvider(Engine::Ref<IInAppMessageResourceProvider> provider) override {
    _resourceProvider = std::move(provider);
  }

 private:
  using Failure = Engine::Callback<void(const std::string& error)>;
  std::string SchemaOf(const InAppMessage& message, const std::string& placementId) const;
  void Render(const MessageRef& message, const std::string& placementId, const Canvas::SchemaRef& schema,
              const Failure& fail);
  void HandleMessageRenderedSuccessfully(const InAppMessage& message, const std::string& flowName,
                                         const std::string& placementId);
  void HandleInvalidMessage(const std::string& messageId, const std::string& error);
  void GiveUp(const std::string& messageId);  // calls the callbacks of all placements that wait for it

  std::string SubstituteTagsInSchema(const InAppMessage& message, const std::string& placementId,
                                     const std::string& schema) const;
  std::string SubstituteOf(const std::string& key, const InAppMessage& message, const std::string& placementId) const;

  Engine::Ref<IInAppMessageResourceProvider> _resourceProvider;
  // By message: the placements waiting for it, each with its callback for a failure.
  std::map<std::string, std::map<std::string, Engine::Callback<void()>>> _pendingPlacements;
};

}  // namespace Kestrix::Messaging

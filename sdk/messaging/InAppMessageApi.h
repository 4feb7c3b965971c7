#pragma once

#include "sdk/messaging/InAppMessageProvider.h"
#include "sdk/messaging/InAppMessagingService.h"
#include "sdk/messaging/RichMessageService.h"
#include "sdk/messaging/SystemDialogApi.h"

namespace Kestrix::Messaging {

// Passes each message to the component that shows its type.
class InAppMessageApi : public Engine::Object, public IInAppMessageApi {
 public:
  void TriggerInAppMessage(const std::string& placementId) override;
  void ForceTriggerInAppMessage(const std::string& messageId) override;
  Engine::Event<const std::string&, MessageRef>& OnTriggeredNewInAppMessage() override { return _onTriggered; }
  Engine::Event<const std::string&>& OnNothingToTrigger() override { return _onNothingToTrigger; }

  bool InAppMessageExists(const std::string& id) const override { return _provider.GetById(id) != nullptr; }
  bool InAppMessageIsPrefetched(const std::string& id) const override;
  bool InAppMessageIsActive(const std::string& id, const std::string& placementId) const override;
  void ChangePrefetchedMessages(InAppMessageProvider::PrefetchedIds ids) override {
    _provider.StorePrefetchedMessagesIds(std::move(ids));
  }

  void FetchInAppMessages() override { _service.ForceFetchInAppMessages(); }
  void OnInAppMessagesRawServerFetched(InAppMessageRetriever::Source source) override {
    _retriever.SetSource(std::move(source));
  }
  void OnInAppMessagesRetrieved(InAppMessageRetriever::Receiver receiver) override {
    _retriever.SetReceiver(std::move(receiver));
  }

  void HandleImpression(const MessageView& view) override { _service.HandleImpression(view); }
  void HandleAction(const MessageAction& action) override { _service.HandleAction(action); }
  void Reset() override;

 private:
  bool Present(const std::string& placementId, const MessageRef& message);  // false if nothing can show it

  InAppMessageProvider& _provider = KestrixServiceFactory::GetService<InAppMessageProvider>();
  InAppMessagingService& _service = KestrixServiceFactory::GetService<InAppMessagingService>();
  InAppMessageRetriever& _retriever = KestrixServiceFactory::GetService<InAppMessageRetriever>();
  RichMessageService& _richMessages = KestrixServiceFactory::GetService<RichMessageService>();
  InAppMessageSystemDialog& _systemDialog = KestrixServiceFactory::GetService<InAppMessageSystemDialog>();
  Engine::Event<const std::string&, MessageRef> _onTriggered;
  Engine::Event<const std::string&> _onNothingToTrigger;
};

}  // namespace Kestrix::Messaging

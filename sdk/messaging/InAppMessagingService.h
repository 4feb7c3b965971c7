#pragma once

#include "sdk/frequencycapping/FrequencyService.h"
#include "sdk/messaging/InAppMessageRetriever.h"

namespace Kestrix::Messaging {

// Receives all events of a shown message; unknown ids are ignored. Requests new messages every few minutes, and
// immediately for another player or language.
class InAppMessagingService : public AbstractServiceBehaviour, public IInAppMessagePollerApi {
 public:
  InAppMessagingService();
  int32_t Priority() const override { return 30001; }
  void Start() override;
  void Update() override { _poller.UpdateIfNeeded(); }

  bool AddImpression(const std::string& messageId, const std::string& placementId);  // counts; false: not known
  void HandleImpression(const MessageView& view);  // counts it and reports it to the analytics
  void HandleAction(const MessageAction& action);
  void DeleteMessage(const std::string& messageId) { _messages.RemoveInAppMessage(messageId); }  // until sent again
  void ForceFetchInAppMessages() { _retriever.FetchInAppMessages(); }

  void StopInAppMessagePoller() override { _isPollerActionRunning = false; }
  void StartInAppMessagePoller() override { _isPollerActionRunning = true; }
  void ChangePollerTimer(int32_t minutes) override { _poller.SetCooldown(Engine::TimeSpan::Seconds(60.0 * minutes)); }

 private:
  void Poll();
  void HandleUserId(const std::string& userId);

  InAppMessageCache& _messages = KestrixServiceFactory::GetService<InAppMessageCache>();
  PlacementCache& _placements = KestrixServiceFactory::GetService<PlacementCache>();
  InAppMessageRetriever& _retriever = KestrixServiceFactory::GetService<InAppMessageRetriever>();
  FrequencyCapping::FrequencyService _frequency{SharedClock()};
  std::string _userId;
  ThrottledAction _poller{Engine::Bind<&InAppMessagingService::Poll>(this), Engine::TimeSpan::Seconds(180),
                          SharedClock(), true};
  bool _isPollerActionRunning = true;
};

}  // namespace Kestrix::Messaging

#pragma once

#include "sdk/core/Providers.h"
#include "sdk/messaging/InAppMessageCache.h"
#include "sdk/messaging/InAppMessagingPackage.h"
#include "sdk/messaging/MessagingFileStorage.h"

namespace Kestrix::Messaging {

// Stores the messaging service's responses in the caches and on disk, and restores them from there. Documents are
// parsed on the worker thread. Content for another player is dropped.
class InAppMessageRetriever : public Engine::Object {
 public:
  using Source = Engine::Callback<void(IInAppMessageApi::ResponseCallback)>;
  using Receiver = Engine::Callback<void(const std::vector<MessageRef>&)>;

  void FetchInAppMessages();  // does nothing without a source
  void SetSource(Source source) { _source = std::move(source); }
  void SetReceiver(Receiver receiver) { _receiver = std::move(receiver); }  // on the main thread
  Engine::DateTime GetLastFetchTimestamp() const { return _lastFetchTimestamp; }

  void Restore();  // replaces the caches by the stored content for this player
  void Reset();    // clears the caches and the stored content

 private:
  struct Content {
    std::string UserId;
    bool IsNew = false;  // true for a new response, false for restored content
    std::vector<MessageRef> Messages;
    std::vector<PlacementRef> Placements;
  };
  void ResetCaches();
  // Runs on the worker thread.
  void HandleResponse(int32_t request, const std::string& userId, const std::string& response);
  void ReadStored(const std::string& userId);
  void Deliver(const Content& content);

  const ObservableValue<std::string>& _userId = KestrixServiceFactory::GetService<UserIdProvider>().UserId;
  BackgroundWork& _work = KestrixServiceFactory::GetService<BackgroundWork>();
  InAppMessageFileStorage& _messageFiles = KestrixServiceFactory::GetService<InAppMessageFileStorage>();
  PlacementFileStorage& _placementFiles = KestrixServiceFactory::GetService<PlacementFileStorage>();
  InAppMessageCache& _messages = KestrixServiceFactory::GetService<InAppMessageCache>();
  PlacementCache& _placements = KestrixServiceFactory::GetService<PlacementCache>();

  Source _source;
  Receiver _receiver;
  Engine::DateTime _lastFetchTimestamp;
  int32_t _lastRequest = 0, _lastResponse = 0;  // _lastResponse is used only by the worker
};

}  // namespace Kestrix::Messaging

#pragma once

#include "sdk/core/Providers.h"
#include "sdk/messaging/InAppMessageCache.h"
#include "sdk/messaging/InAppMessagingPackage.h"
#include "sdk/messaging/MessagingFileStorage.h"

namespace Kestrix::Messaging {

// Takes the messaging service's answers into the caches and onto the disk, and brings them back from there. The worker
// reads the documents; what was meant for another player is dropped.
class InAppMessageRetriever : public Engine::Object {
 public:
  using Source = Engine::Callback<void(IInAppMessageApi::Answer)>;
  using Receiver = Engine::Callback<void(const std::vector<MessageRef>&)>;

  void FetchInAppMessages();  // without a source: nothing
  void SetSource(Source source) { _source = std::move(source); }
  void SetReceiver(Receiver receiver) { _receiver = std::move(receiver); }  // on the main thread
  Engine::DateTime GetLastFetchTimestamp() const { return _lastFetchTimestamp; }

  void Restore();  // what is stored for this player, in place of what is cached
  void Reset();    // nothing is left, in the caches or on the disk

 private:
  struct Content {
    std::string UserId;
    bool IsNew = false;  // the service's own answer, not what was stored of one
    std::vector<MessageRef> Messages;
    std::vector<PlacementRef> Placements;
  };
  void ResetCaches();
  // On the worker.
  void TakeAnswer(int32_t question, const std::string& userId, const std::string& response);
  void ReadStored(const std::string& userId);
  void Deliver(const Content& content);

  const Watched<std::string>& _userId = KestrixServiceFactory::GetService<UserIdProvider>().UserId;
  BackgroundWork& _work = KestrixServiceFactory::GetService<BackgroundWork>();
  InAppMessageFileStorage& _messageFiles = KestrixServiceFactory::GetService<InAppMessageFileStorage>();
  PlacementFileStorage& _placementFiles = KestrixServiceFactory::GetService<PlacementFileStorage>();
  InAppMessageCache& _messages = KestrixServiceFactory::GetService<InAppMessageCache>();
  PlacementCache& _placements = KestrixServiceFactory::GetService<PlacementCache>();

  Source _source;
  Receiver _receiver;
  Engine::DateTime _lastFetchTimestamp;
  int32_t _lastQuestion = 0, _lastAnswered = 0;  // the latter is the worker's
};

}  // namespace Kestrix::Messaging

#pragma once

#include <map>
#include <unordered_set>

#include "engine/core/Routine.h"
#include "source/Common/Downloads/DownloadableAsset.h"
#include "source/Features/InAppMessages/ContextualHomeIcons.h"
#include "source/Features/InAppMessages/InAppMessageData.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Client {
struct TGetContextualOfferPaymentCountersResponse;
}
class QueueService;

struct ContextualOfferPaymentCounter {
  std::shared_ptr<InAppMessageData> Message;
  int64_t CurrentPurchases = 0;  // how often the player has bought it
  bool IsBuyable() const { return CurrentPurchases < Message->MaxPurchases; }
};

// The publisher's messages for this player, as popups of the game. A message with a picture can be chosen only once the
// picture has been loaded.
class InAppMessageService : public IClientSubService {
 public:
  using Ids = std::vector<std::string>;  // of messages
  using Done = Engine::Callback<void()>;

  InAppMessageService(ClientServices& parent, Engine::Ref<QueueService> queueService);
  ~InAppMessageService() override;
  // Must be called before the publisher's SDK starts, otherwise no message arrives.
  static void SetupMessagingConnection();
  void Initialize() override;
  void Dispose() override;

  void RegisterImpression(InAppMessageData& data);
  void RegisterAction(const InAppMessageData& data);
  std::vector<std::shared_ptr<IMerchandising>> GetHomeIcons();  // of messages that the player has seen
  // Returns null if it isn't known yet. Each response of the server brings a new object.
  std::shared_ptr<ContextualOfferPaymentCounter> GetPaymentCounterByMessageId(const std::string& messageId) const;
  // `callback` is also called after a failure.
  void RequestGetContextualOfferPaymentCounters(const Ids& messageIds, const Done& callback);

 private:
  using Message = std::shared_ptr<Kestrix::Messaging::InAppMessage>;
  using Data = std::shared_ptr<InAppMessageData>;

  void FetchMessages();
  void OnInAppMessagesRetrieved(const std::vector<Message>& messages);
  void HandleMessage(const Data& data);
  void OnTriggeredNewInAppMessage(const std::string& placement, const Message& message);

  void DownloadNext();
  void ChangePrefetchedMessages(const std::string& messageId);

  void RetrievePaymentCounters(Ids& messageIds);
  void ApplyPaymentCounters(const Client::TGetContextualOfferPaymentCountersResponse& response);
  void ScheduleRetryMissingPaymentCounters(double delay);

  Engine::Ref<QueueService> _queueService;
  std::map<std::string, Data> _messagesCache;  // all messages that have arrived since the start, by id
  std::shared_ptr<std::unordered_set<std::string>> _messageIds = std::make_shared<std::unordered_set<std::string>>();
  std::vector<Data> _downloadStack;  // the picture of the last message is loaded next
  DownloadableAssetRef<Engine::Ref<Engine::Texture>> _currentDownload;

  std::map<std::string, std::shared_ptr<ContextualOfferPaymentCounter>> _contextualOfferPaymentCounters;
  Ids _contextualOffersWithoutPaymentCounters, _missingPaymentCounters;  // not requested yet; to be requested again
  int32_t _openCounterRequests = 0;
  Engine::RoutineHandle _nextRetry;
  ContextualHomeIcons _contextualHomeIcons{*this};
};

}  // namespace Quib

#include "source/Features/InAppMessages/InAppMessageService.h"

#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/endpoints/economy.h"
#include "protocol/store_listing.h"
#include "sdk/messaging/InAppMessagingPackage.h"
#include "source/Common/Downloads/DownloadableAssetHelper.h"
#include "source/Common/Downloads/DownloadableAssetSystem.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Features/InAppMessages/InAppMessageQueueCommands.h"
#include "source/Features/LiveOps/LiveOpsEventFacade.h"
#include "source/Features/Store/StoreFacade.h"
#include "source/Game/Catalogue/Models/GIBaseProduct.h"
#include "source/Game/Inventory/LevelUpMessage.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Kestrix::Messaging::InAppMessageType;
using Kestrix::Messaging::InAppMessagingPackage;
using Texture = Engine::Ref<Engine::Texture>;

static const ClientServices::Entry<InAppMessageService> _entry(14);

static Engine::Ref<Kestrix::Messaging::IInAppMessageApi> Publisher() { return InAppMessagingPackage::InAppMessageApi; }

void InAppMessageService::SetupMessagingConnection() { InAppMessagingPackage::EnableServerConnection(); }

InAppMessageService::InAppMessageService(ClientServices& parent, Engine::Ref<QueueService> queueService)
    : IClientSubService(parent), _queueService(std::move(queueService)) {}
InAppMessageService::~InAppMessageService() { DownloadableAssetHelper::Clear(_currentDownload); }

void InAppMessageService::Initialize() {
  Status = EStatus::Ready;
  if (!Publisher()) return;
  Publisher()->OnTriggeredNewInAppMessage().Add(Engine::Bind<&InAppMessageService::OnTriggeredNewInAppMessage>(this));
  Publisher()->OnInAppMessagesRetrieved(Engine::Bind<&InAppMessageService::OnInAppMessagesRetrieved>(this));
  Morvent::MessageRouter::AddListener<LevelUpMessage>(
      Engine::Bind(this, [this](const LevelUpMessage&) { FetchMessages(); }));
  FetchMessages();
}
void InAppMessageService::Dispose() {
  IClientSubService::Dispose();
  if (!Publisher()) return;
  Publisher()->OnTriggeredNewInAppMessage().Remove(
      Engine::Bind<&InAppMessageService::OnTriggeredNewInAppMessage>(this));
  Publisher()->OnInAppMessagesRetrieved({});
}

// ---- Receiving messages

void InAppMessageService::FetchMessages() { Publisher()->FetchInAppMessages(); }

void InAppMessageService::OnInAppMessagesRetrieved(const std::vector<Message>& messages) {
  for (const Message& message : messages) {
    if (_messagesCache.contains(message->Id)) continue;
    const Data data = _messagesCache[message->Id] = std::make_shared<InAppMessageData>(message);
    if (message->Type == InAppMessageType::TRIGGERED) HandleMessage(data);  // the SDK shows all other types itself
  }
  RetrievePaymentCounters(_contextualOffersWithoutPaymentCounters);
  DownloadNext();
}

void InAppMessageService::HandleMessage(const Data& data) {
  if (data->IsContextualOffer()) {
    _contextualOffersWithoutPaymentCounters.push_back(data->Message->Id);
  } else {
    _contextualHomeIcons.OnMessageRetrieved(data);
  }
  const bool hasPicture = !data->IsContextualOffer() || data->UseCustomBackground;
  if (hasPicture && !data->BackgroundImageUrl.empty()) {
    _downloadStack.push_back(data);
  } else {
    ChangePrefetchedMessages(data->Message->Id);
  }
}

void InAppMessageService::ChangePrefetchedMessages(const std::string& messageId) {
  if (_messageIds->insert(messageId).second) Publisher()->ChangePrefetchedMessages(_messageIds);
}

// Pictures are loaded one after the other. The popup reads its picture from the device, and a message whose picture is
// missing is never chosen.
void InAppMessageService::DownloadNext() {
  if (_currentDownload || _downloadStack.empty()) return;
  const Data data = _downloadStack.back();
  _downloadStack.pop_back();
  const auto end = [this](const std::string& readyId) {
    DownloadableAssetHelper::Clear(_currentDownload);
    if (!readyId.empty()) ChangePrefetchedMessages(readyId);
    DownloadNext();
  };
  _currentDownload = DownloadableAssetSystem::Instance().LoadAsset<Texture>(
      data->BackgroundImageUrl, DownloadableAssetConversion::ToTexture2D(),
      Engine::Bind(this, [end, id = data->Message->Id](const auto& asset) { end(asset->Asset() ? id : ""); }),
      Engine::Bind(this, [end] { end(""); }));
}

// ---- Showing messages

void InAppMessageService::OnTriggeredNewInAppMessage(const std::string& placement, const Message& message) {
  const auto known = _messagesCache.find(message->Id);
  if (known == _messagesCache.end()) return;
  // The message's limits count only what the player has seen, so it can be chosen again while it waits in the queue.
  if (_queueService->QueueContainsCommand<ShowInAppMessagePopupCommand>(message->Id)) return;
  const Data data = known->second;
  data->Placement = placement;
  const auto time = The<GlobalTimeFacade>();
  if (data->IsContextualOffer()) {
    const auto store = The<StoreFacade>();
    _queueService->Enqueue(std::make_shared<ShowContextualOfferMessagePopupCommand>(
        data, store->GetProduct(data->ProductId), *this, ServiceLookup(), time));
  } else {
    _queueService->Enqueue(std::make_shared<ShowInAppMessagePopupCommand>(data, *this, time));
  }
}

static Kestrix::Messaging::MessageView ViewOf(const InAppMessageData& data) {
  return {.Id = data.Message->Id,
          .PlacementId = data.Placement,
          .ScreenType = Kestrix::Analytics::Vocabulary::UIScreenType::Popup(),
          .ScreenCategory = data.Action.ScreenName,
          .ScreenSubcategory = data.Action.ScreenId};
}

void InAppMessageService::RegisterImpression(InAppMessageData& data) {
  data.Action.ScreenId = data.Action.ScreenName = UIManagerUtils::GetActiveStateOnLayer(0);
  if (Publisher()) Publisher()->HandleImpression(ViewOf(data));
  const auto known = _messagesCache.find(data.Message->Id);
  if (data.HasHomeIcon && known != _messagesCache.end()) _contextualHomeIcons.OnItemImpressionRegistered(known->second);
}

void InAppMessageService::RegisterAction(const InAppMessageData& data) {
  if (!Publisher()) return;
  Kestrix::Messaging::MessageAction action{ViewOf(data)};
  action.InteractionType = Kestrix::Analytics::Vocabulary::UIInteractionType::Tap();
  action.InteractionObject = data.Action.ButtonName;
  Publisher()->HandleAction(action);
}

std::vector<std::shared_ptr<IMerchandising>> InAppMessageService::GetHomeIcons() {
  const auto& icons = _contextualHomeIcons.GetItems();
  return {icons.begin(), icons.end()};
}

// ---- How often the player has bought the offers of messages

static constexpr double SHORT_RETRY_DELAY = 20, NORMAL_RETRY_DELAY = 60, LONG_RETRY_DELAY = 120;  // seconds

std::shared_ptr<ContextualOfferPaymentCounter> InAppMessageService::GetPaymentCounterByMessageId(
    const std::string& messageId) const {
  const auto counter = _contextualOfferPaymentCounters.find(messageId);
  return counter == _contextualOfferPaymentCounters.end() ? nullptr : counter->second;
}

void InAppMessageService::RetrievePaymentCounters(Ids& messageIds) {
  if (_openCounterRequests > 0 || messageIds.empty()) return;
  RequestGetContextualOfferPaymentCounters(std::exchange(messageIds, {}), {});
}

void InAppMessageService::RequestGetContextualOfferPaymentCounters(const Ids& messageIds, const Done& callback) {
  Client::TGetContextualOfferPaymentCountersRequest request;
  request.ContextualOffersList = messageIds;
  ++_openCounterRequests;
  const auto handleResponse = [this, callback](const Client::TGetContextualOfferPaymentCountersResponse& response) {
    --_openCounterRequests;
    ApplyPaymentCounters(response);
    callback();
  };
  const auto handleFailure = [this, messageIds, callback] {
    --_openCounterRequests;
    _missingPaymentCounters.insert(_missingPaymentCounters.end(), messageIds.begin(), messageIds.end());
    ScheduleRetryMissingPaymentCounters(LONG_RETRY_DELAY);
    callback();
  };
  Call<Client::GetContextualOfferPaymentCounters>(request, {}, handleResponse, Engine::Bind(this, handleFailure));
}

void InAppMessageService::ApplyPaymentCounters(const Client::TGetContextualOfferPaymentCountersResponse& response) {
  for (const auto& [messageId, purchases] : response.ContextualOffersPaymentCountersValueMap) {
    const auto known = _messagesCache.find(messageId);
    if (known == _messagesCache.end()) {
      QuibDebug::LogError("Could not find QVT message id cache! MessageId: '" + messageId + "'");
      continue;
    }
    _contextualOfferPaymentCounters[messageId] =
        std::make_shared<ContextualOfferPaymentCounter>(known->second, purchases);
    _contextualHomeIcons.OnMessageRetrieved(known->second);
  }
  if (!response.MissingOffers.empty()) {
    _missingPaymentCounters.insert(_missingPaymentCounters.end(), response.MissingOffers.begin(),
                                   response.MissingOffers.end());
    if (!_nextRetry.IsRunning()) ScheduleRetryMissingPaymentCounters(NORMAL_RETRY_DELAY);
  }
  RetrievePaymentCounters(_contextualOffersWithoutPaymentCounters);  // for messages that have arrived meanwhile
}

void InAppMessageService::ScheduleRetryMissingPaymentCounters(double delay) {
  Morvent::EventProxy::StopCoroutine(_nextRetry);
  const auto retry = [this] {
    if (_openCounterRequests > 0) return ScheduleRetryMissingPaymentCounters(SHORT_RETRY_DELAY);
    RetrievePaymentCounters(_missingPaymentCounters);
  };
  _nextRetry = Morvent::EventProxy::InvokeLater(Engine::RealSeconds(delay), Engine::Bind(this, retry));
}

}  // namespace Quib

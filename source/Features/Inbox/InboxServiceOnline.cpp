#include "source/Features/Inbox/InboxServiceOnline.h"

#include "protocol/endpoints/engagement.h"
#include "protocol/error_codes.h"
#include "protocol/inbox.h"
#include "source/Features/Inbox/InboxItem.h"
#include "source/Game/Inventory/Items/PlayerItemDropAsync.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/GlobalTimeService.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

static const ClientServices::Entry<InboxServiceOnline> _entry(21);

InboxServiceOnline::InboxServiceOnline(ClientServices& parent, Engine::Ref<GlobalTimeService> globalTimeService)
    : IClientSubService(parent), _globalTimeService(std::move(globalTimeService)) {}

void InboxServiceOnline::Initialize() {
  IsFeatureAvailable = true;
  Status = EStatus::Ready;
}
void InboxServiceOnline::Dispose() {
  IClientSubService::Dispose();
  _items.clear();
}

void InboxServiceOnline::GetMessages(Engine::Callback<void(const Container&)> received, FailureListener failed) {
  if (The<QuibStateManager>()->IsInVadovState()) return;
  const bool isPoll = !received;  // otherwise the player has opened the inbox and is waiting for it
  const auto handleResponse = [this, received = std::move(received)](const Client::TGetPlayerInboxResponse& response) {
    const Container container = StoreMessages(response);
    received(container);
    InboxUpdateEvent.Raise(container);
  };
  Call<Client::GetPlayerInbox>({.Group = EServiceErrorGroup::Inbox, .ShouldReportOnce = isPoll}, handleResponse,
                               std::move(failed));
}

InboxServiceOnline::Container InboxServiceOnline::StoreMessages(const Client::TGetPlayerInboxResponse& response) {
  auto container = std::make_shared<InboxContainer>();
  container->SyncTime = _globalTimeService->ServerTime();
  for (const Client::TInboxMessage& record : response.InboxMessages) {
    if (!InboxItem::StatusOf(record)) continue;  // unknown to this version of the game
    auto& item = _items[record.Id];
    if (item) {
      item->UpdateMessage(record);
    } else {
      item = std::make_shared<InboxItem>(record);
    }
    container->Items.push_back(item);
  }
  return container;
}

void InboxServiceOnline::ReadMessage(const std::string& messageId, Engine::Callback<void()> read,
                                     FailureListener failed) {
  Client::TReadPlayerInboxMessageRequest request;
  request.MessageId = messageId;
  // The server may refuse this because the message has expired meanwhile, or was claimed before a retry of this request
  // arrived.
  static constexpr auto refusal = Client::TECustomErrorType::ERROR_INBOX_MESSAGE_CONTROLLER_UPDATE_MESSAGE;
  const auto handleFailure = [this, read, failed = std::move(failed)](const Client::ErrorResponse& error) {
    if (error.Refuses(refusal)) return read();
    failed(error);
    NotifyFailure(EServiceErrorGroup::Inbox, error);
  };
  Call<Client::ReadPlayerInboxMessage>(request, {}, read, Engine::Bind(this, handleFailure));
}

void InboxServiceOnline::ClaimMessage(const std::string& messageId, Engine::Callback<void(const Drops&)> claimed,
                                      FailureListener failed) {
  Client::TClaimPlayerInboxMessageRequest request;
  request.MessageId = messageId;
  const auto handleReply =
      [claimed](const Client::TypedParsedServiceResponse<Client::TClaimPlayerInboxMessageResponse>& reply) {
        Drops drops;
        PlayerItemDropAsync::ParseRequestDrops(reply.RequestItemDrops(), drops);
        claimed(drops);
      };
  Call<Client::ClaimPlayerInboxMessage>(
      request, {.Group = EServiceErrorGroup::Inbox, .AfterLostResponse = CallRules::ReloadThenFail}, handleReply,
      std::move(failed));
}

}  // namespace Quib

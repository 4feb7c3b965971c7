#include "source/Features/Alliance/ChatFacade.h"

#include "source/Features/Alliance/AlliancePlayer.h"
#include "source/Features/Alliance/ChatMessageStorageService.h"
#include "source/Features/Alliance/ChatServiceOnline.h"
#include "source/Features/Alliance/PlayerItemAlliance.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Realtime/PusherConnectionControl.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

static const InitializeInventoryFacade::Entry<ChatFacade> _entry(18);

ChatFacade::ChatFacade(Engine::Ref<ChatServiceOnline> chatService, Engine::Ref<ChatMessageStorageService> storage,
                       Engine::Ref<GlobalTimeFacade> globalTimeFacade, Engine::Ref<InventoryFacade> inventoryFacade)
    : _chatService(std::move(chatService)),
      _storage(std::move(storage)),
      _globalTimeFacade(std::move(globalTimeFacade)),
      _inventoryFacade(std::move(inventoryFacade)) {
  _chatService->OnSubscribeSuccess.Add(Engine::Bind<&ChatFacade::HandleSubscribed>(this));
  _chatService->OnSubscribeFail.Add(Engine::Bind<&ChatFacade::HandleFailed>(this));
  _chatService->OnUnsubscribe.Add(Engine::Bind<&ChatFacade::HandleUnsubscribed>(this));
  _chatService->OnConnectionRefresh.Add(Engine::Bind<&ChatFacade::HandleUnsubscribed>(this));
  _chatService->ChatMessageReceived.Add(Engine::Bind<&ChatFacade::HandleMessage>(this));
  PusherConnectionControl::Instance().OnPusherRefreshFinished.Add(Engine::Bind<&ChatFacade::HandleRefreshed>(this));
}

void ChatFacade::Dispose() { _needsHistory = true; }

// ---- Channels

Engine::Event<const std::set<std::string>&>& ChatFacade::OnMemberConnectionChange() const {
  return _chatService->OnMemberConnectionChange;
}
const std::set<std::string>& ChatFacade::OnlineMembers() const { return _chatService->OnlineMember(); }
bool ChatFacade::IsRetrievingMessages() const { return _chatService && _chatService->IsRetrievingMessages(); }
std::string ChatFacade::GetChannelName(EChannelCategory channel, const std::string& channelId) const {
  return _chatService->GetChannelName(channel, channelId);
}
bool ChatFacade::IsSubscribedToChannel(const std::string& channelName) const {
  return _chatService->IsSubscribedToChannel(channelName);
}

void ChatFacade::SubscribeToChannel(const std::string& channelName, bool isPlayerInAlliance) {
  if (!isPlayerInAlliance || _isRunning) return;
  if (PusherConnectionControl::Instance().IsRefreshingPusher()) {  // subscriptions made during a refresh are lost
    _channelAfterRefresh = channelName;
    return;
  }
  _isRunning = true;
  _chatService->SubscribeToChannel(channelName);
}

void ChatFacade::HandleRefreshed() {
  const std::string channelName = std::exchange(_channelAfterRefresh, "");
  if (!channelName.empty()) SubscribeToChannel(channelName, true);
}

void ChatFacade::HandleSubscribed(const std::string& channelName) {
  _isRunning = false;
  const bool isOwnChannel = IsSubscribedToChannel(channelName) && channelName != _leftChannel;
  if (isOwnChannel && _needsHistory) Retrieve(channelName);
}

// Resets _isRunning: a subscription that is still pending gets no response any more.
void ChatFacade::UnsubscribeFromChatChannel(const std::string& channelName) {
  _isRunning = false;
  _needsHistory = true;
  _leftChannel.clear();
  _channelAfterRefresh.clear();
  CleanMessages(channelName);
  _chatService->UnsubscribeFromChannel(channelName, Engine::Bind<&ChatFacade::HandleUnsubscribed>(this));
}

void ChatFacade::BeginLeaving(const std::string& channelName) { _leftChannel = channelName; }
void ChatFacade::CancelLeaving() {
  const std::string channelName = std::exchange(_leftChannel, "");
  if (_needsHistory && IsSubscribedToChannel(channelName)) Retrieve(channelName);
}

// Called when the player has left the channel or the connection is refreshed. Messages may be missed, so the next
// subscription reloads the history.
void ChatFacade::HandleUnsubscribed(const std::string& channelName) {
  _needsHistory = true;
  CleanMessages(channelName);
}

// ---- Messages

void ChatFacade::Retrieve(const std::string& channelName) {
  _needsHistory = false;
  _chatService->RetrieveMessages(channelName, Engine::Bind<&ChatFacade::StoreMessages>(this));
}

// A message can carry any name, so the name in the list of members is used. Players who have left keep the message's.
ChatMessage ChatFacade::WithMemberName(ChatMessage message) const {
  if (message.ChatMessageType == ChatMessageType::SystemMessage) return message;
  const auto alliance = _inventoryFacade->GetFirstOrDefaultItemByType<PlayerItemAlliance>(EPlayerItemType::Alliance);
  const auto author = alliance ? alliance->GetAlliancePlayer(message.PlayerId) : nullptr;
  if (author) message.PlayerName = author->Name;
  return message;
}

void ChatFacade::StoreMessages(const std::string& channelName, std::vector<ChatMessage> messages) {
  _isRunning = false;
  if (channelName.empty()) {
    _needsHistory = true;
    return ChatMessagesRefreshed.Raise(channelName, std::nullopt);
  }
  for (ChatMessage& message : messages) message = WithMemberName(std::move(message));
  _storage->RefreshMessages(channelName, messages);
  ChatMessagesRefreshed.Raise(channelName, messages);
}

void ChatFacade::ReloadChatList(const std::string& channelName) {
  if (!IsSubscribedToChannel(channelName)) return ChatMessagesRefreshed.Raise(channelName, std::nullopt);
  const Messages stored = GetStoredMessages(channelName);
  // While the history is missing, only messages since the subscription are stored.
  if (stored && !_needsHistory) return StoreMessages(channelName, *stored);
  if (std::exchange(_isRunning, true)) return ChatMessagesRefreshed.Raise(channelName, std::nullopt);
  Retrieve(channelName);
}

void ChatFacade::HandleMessage(const std::string& channelName, const ChatMessage& message) {
  const ChatMessage named = WithMemberName(message);
  _storage->StoreMessage(channelName, named);
  ChatMessageReceived.Raise(channelName, named);
}

void ChatFacade::SendChatMessage(const std::string& channelName, const std::string& message) {
  if (!IsSubscribedToChannel(channelName)) return;
  const AccountSystem& account = AccountSystem::Instance();
  _chatService->SendMessage(channelName,
                            {.PlayerId = account.Owner(),
                             .PlayerName = account.Name(),
                             .Message = message,
                             .Timestamp = _globalTimeFacade->ServerTime(),
                             .ChatMessageType = ChatMessageType::LocalPlayerMessage,
                             .IsOnline = true},
                            {});
}

void ChatFacade::CleanMessages(const std::string& channelName) {
  if (channelName.empty()) return ChatMessagesRefreshed.Raise(channelName, std::nullopt);
  _storage->PurgeMessages(channelName);
  ChatMessagesRefreshed.Raise(channelName, std::vector<ChatMessage>());
}

ChatFacade::Messages ChatFacade::GetStoredMessages(const std::string& channelName) const {
  return _storage->GetMessages(channelName);
}

}  // namespace Quib

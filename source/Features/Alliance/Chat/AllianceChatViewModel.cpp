#include "source/Features/Alliance/Chat/AllianceChatViewModel.h"

#include "framework/Frames/EventProxy.h"
#include "source/Common/Assets/ConnectionStatus.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/ChatFacade.h"
#include "source/Game/Dialogs/NoInternetPopup.h"
#include "source/Game/Realtime/PusherConnectionControl.h"
#include "source/Game/Realtime/QuibPusher.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Self = AllianceChatViewModel;

DESCRIBE(AllianceChatViewModel, TabElementViewModel, ChatMessages, MessageField, SendButtonEnabled, LoadingChat,
         IsSilent, MessageFieldChanged, OnSendChatMessageClick, OnSubmit);

int32_t AllianceChatViewModel::GetTabId() const { return int32_t(EAllianceInfoTab::Chat); }

void AllianceChatViewModel::OnTabSelected(const Engine::Any&) {
  _chatFacade = The<ChatFacade>();
  _chatChannelId = ChannelOfAlliance();
  IsSilent = false;
  if (!_chatFacade->GetStoredMessages(_chatChannelId)) ChatMessages = Engine::Any(std::vector<ChatMessageData>());
  _chatFacade->ChatMessagesRefreshed.Add(Engine::Bind<&Self::HandleMessages>(this));
  _chatFacade->ChatMessageReceived.Add(Engine::Bind<&Self::HandleMessage>(this));
  The<AllianceFacade>()->OnAllianceChanged.Add(Engine::Bind<&Self::HandleAllianceChanged>(this));
  Subscribe();
  _retryRoutine = StartRoutine(RetryUntilListening());
  Reload();
  PusherConnectionControl::Instance().OnPusherRefreshFinished.Add(Engine::Bind<&Self::Reload>(this));
}

void AllianceChatViewModel::OnTabUnselected() {
  StopRoutine(_retryRoutine);
  The<AllianceFacade>()->OnAllianceChanged.Remove(Engine::Bind<&Self::HandleAllianceChanged>(this));
  _chatFacade->ChatMessagesRefreshed.Remove(Engine::Bind<&Self::HandleMessages>(this));
  _chatFacade->ChatMessageReceived.Remove(Engine::Bind<&Self::HandleMessage>(this));
  PusherConnectionControl::Instance().OnPusherRefreshFinished.Remove(Engine::Bind<&Self::Reload>(this));
}

std::string AllianceChatViewModel::ChannelOfAlliance() const {
  return _chatFacade->GetChannelName(EChannelCategory::Alliance, The<AllianceFacade>()->GetCurrentAllianceId());
}

// The player may move to another alliance while the page is open.
void AllianceChatViewModel::HandleAllianceChanged(EAllianceChangeType) {
  if (!The<AllianceFacade>()->IsPlayerInAlliance() || ChannelOfAlliance() == _chatChannelId) return;
  OnTabUnselected();
  OnTabSelected({});
}

void AllianceChatViewModel::Subscribe() {
  _chatFacade->SubscribeToChannel(_chatChannelId, The<AllianceFacade>()->IsPlayerInAlliance());
}
// The server may refuse the subscription for a moment, and nothing else would retry it.
Engine::Routine AllianceChatViewModel::RetryUntilListening() {
  static constexpr float patience = 5;
  for (;;) {
    co_await Engine::RealSeconds(patience);
    if (!_chatFacade->IsSubscribedToChannel(_chatChannelId)) Subscribe();
  }
}

// ---- Messages that arrive

static ChatMessageData RowOf(const ChatMessage& message) {
  return message.ToChatMessageData(*The<LocalizationService>(), false);
}

void AllianceChatViewModel::Reload() {
  LoadingChat = true;
  if (!_chatFacade->IsRetrievingMessages()) _chatFacade->ReloadChatList(_chatChannelId);
}

void AllianceChatViewModel::HandleMessages(const std::string& channel, const Messages& messages) {
  const bool hasFailed = channel.empty();  // a history could not be loaded; the event doesn't say which
  if (!hasFailed && (channel != _chatChannelId || !messages)) return;
  if (!hasFailed) {
    std::vector<ChatMessageData> rows;
    for (const ChatMessage& message : *messages) rows.push_back(RowOf(message));
    std::erase_if(rows, [](const ChatMessageData& row) { return !row.MessageBody.IsValid; });
    // Nothing is stored if the page was only cleared, as after each pause of the game.
    IsSilent = _chatFacade->GetStoredMessages(channel).has_value();
    _notices = 0;
    for (const ChatMessageData& row : rows) CountNotice(row);
    ChatMessages = Engine::Any(std::move(rows));
  }
  LoadingChat = _chatFacade->IsRetrievingMessages() || PusherConnectionControl::Instance().IsRefreshingPusher();
}

void AllianceChatViewModel::HandleMessage(const std::string& channel, const ChatMessage& message) {
  if (channel != _chatChannelId) return;
  const ChatMessageData row = RowOf(message);
  if (!row.MessageBody.IsValid) return;
  CountNotice(row);
  ChatMessages = Engine::Any(row);
}

void AllianceChatViewModel::CountNotice(const ChatMessageData& row) {
  constexpr int32_t maximum = 3;
  if (IsSilent) IsSilent = row.ChatMessageType == ChatMessageType::SystemMessage && ++_notices <= maximum;
}

// ---- The player writes

void AllianceChatViewModel::MessageFieldChanged(const std::string& text) {
  MessageField = text;
  SendButtonEnabled = !text.empty();
}

void AllianceChatViewModel::OnSendChatMessageClick() {
  if (!CanSendChatMessage()) return;
  const std::string text = MessageField;
  MessageFieldChanged("");
  _chatFacade->SendChatMessage(_chatChannelId, text);
}

// The text field cleans up the last input only at the end of the frame.
void AllianceChatViewModel::OnSubmit() {
  Morvent::EventProxy::InvokeNextFrame(Engine::Bind<&Self::OnSendChatMessageClick>(this));
}

bool AllianceChatViewModel::CanSendChatMessage() {
  if (!ConnectionStatus::HasConnection()) {
    if (!UIManagerUtils::IsAtStateOnly(UIStateConstants::NO_INTERNET_POPUP)) StartRoutine(ShowNoInternetPopupCR());
    return false;
  }
  return _chatFacade && _chatFacade->IsSubscribedToChannel(_chatChannelId) && !MessageField->empty() && !LoadingChat;
}

}  // namespace Quib

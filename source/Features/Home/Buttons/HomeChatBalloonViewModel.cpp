#include "source/Features/Home/Buttons/HomeChatBalloonViewModel.h"

#include <algorithm>

#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/ChatFacade.h"
#include "source/Features/Alliance/ChatMessage.h"
#include "source/Features/Tutorial/TutorialFacade.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Realtime/QuibPusher.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(HomeChatBalloonViewModel, InitializableViewModel, ShowAllianceChatIcon, ShowAllianceChatCount,
         ShowAllianceChatBalloon, ChatOnlineMembersCount, ChatOwner1, ChatMessage1, ChatOwner2, ChatMessage2,
         IsSystemMessage1, IsSystemMessage2, OnChatClick);

using Morvent::UIManager;
using Self = HomeChatBalloonViewModel;

static bool HasAlliances() { return The<InventoryFacade>()->IsPlayerFeatureAvailable(PlayerFeatureType::Alliance); }
static bool IsInAlliance() { return The<AllianceFacade>()->IsPlayerInAlliance(); }

// ---- Lifecycle

void HomeChatBalloonViewModel::Initialize() {
  _chat = The<ChatFacade>();
  The<AllianceFacade>()->OnAllianceChanged.Add(Engine::Bind(this, [this](EAllianceChangeType) {
    ListenToChat();
    UpdateVisibility();
    SetUpChannel();
  }));
  if (!HasAlliances()) {
    _awaitsTutorial = !TutorialFacade::DisableContextualTutorials();
    Morvent::MessageRouter::AddListener<FeatureUnlockedMessage>(Engine::Bind<&Self::HandleUnlocked>(this));
  }
  ListenToChat();
}

void HomeChatBalloonViewModel::OnShow() {
  InitializableViewModel::OnShow();
  UIManager::Instance().OnBeforeViewStateChange.Add(Engine::Bind<&Self::HandleState>(this));
  _chat->OnMemberConnectionChange().Add(Engine::Bind<&Self::HandleMembers>(this));
  UpdateVisibility();
  SetUpChannel();
}

void HomeChatBalloonViewModel::OnHide() {
  UIManager::Instance().OnBeforeViewStateChange.Remove(Engine::Bind<&Self::HandleState>(this));
  _chat->OnMemberConnectionChange().Remove(Engine::Bind<&Self::HandleMembers>(this));
  if (std::exchange(_hidesBalloon, false)) SetBalloon(false);
  InitializableViewModel::OnHide();
}

void HomeChatBalloonViewModel::OnChatClick() { The<AllianceFacade>()->OpenAllianceUI(); }

void HomeChatBalloonViewModel::HandleState(const std::string&, const std::string& next, int32_t, const Engine::Any&) {
  if (next.find(ALLIANCE_STATE) == std::string::npos) return;
  _awaitsTutorial = false;
  _hidesBalloon = true;
}

void HomeChatBalloonViewModel::HandleUnlocked(const FeatureUnlockedMessage& message) {
  if (message.Feature != EPlayerItemType::AllianceUnlocker) return;
  ShowAllianceChatIcon = !_awaitsTutorial;
  Morvent::MessageRouter::RemoveListener<FeatureUnlockedMessage>(Engine::Bind<&Self::HandleUnlocked>(this));
  SetUpChannel();
}

// ---- What is shown

void HomeChatBalloonViewModel::UpdateVisibility() {
  ShowAllianceChatIcon = HasAlliances() && !_awaitsTutorial;
  ShowAllianceChatCount = IsInAlliance();
  SetBalloon(ShowAllianceChatBalloon);
}

// The balloon is hidden on the alliance's screens, which show the chat themselves. Those of the alliance wars don't.
void HomeChatBalloonViewModel::SetBalloon(bool isWanted) {
  const auto states = UIManager::Instance().CurrentStates();
  const bool isChatOpen = std::ranges::any_of(states, [](const std::string& state) {
    return state.find(ALLIANCE_STATE) != std::string::npos && state.find(ALLIANCE_WARS_STATE) == std::string::npos;
  });
  ShowAllianceChatBalloon = isWanted && !_awaitsTutorial && IsInAlliance() && !isChatOpen;
}

void HomeChatBalloonViewModel::HandleMembers(const std::set<std::string>& online) {
  ChatOnlineMembersCount = std::to_string(online.size());
}

// ---- The chat

void HomeChatBalloonViewModel::ListenToChat() {
  if (_isListening || !IsInAlliance()) return;
  _isListening = true;
  _chat->ChatMessageReceived.Add(Engine::Bind<&Self::HandleMessage>(this));
  _chat->ChatMessagesRefreshed.Add(Engine::Bind<&Self::HandleMessages>(this));
}

void HomeChatBalloonViewModel::SetUpChannel() {
  if (!IsInAlliance()) return;
  _channel = _chat->GetChannelName(EChannelCategory::Alliance, The<AllianceFacade>()->GetCurrentAllianceId());
  _chat->SubscribeToChannel(_channel, true);
  ChatOnlineMembersCount = std::to_string(_chat->OnlineMembersCount());
}

std::optional<HomeChatBalloonViewModel::Line> HomeChatBalloonViewModel::LineOf(const ChatMessage& message) {
  const ChatMessageData data = message.ToChatMessageData(*The<LocalizationService>(), true);
  if (!data.MessageBody.IsValid) return std::nullopt;
  return Line{data.PlayerNameFormatted, data.MessageBody.Message,
              data.ChatMessageType == ChatMessageType::SystemMessage};
}

void HomeChatBalloonViewModel::Show(const Line& older, const Line& newer) {
  ChatOwner1 = older.Owner;
  ChatMessage1 = older.Text;
  IsSystemMessage1 = older.IsSystemMessage;
  ChatOwner2 = newer.Owner;
  ChatMessage2 = newer.Text;
  IsSystemMessage2 = newer.IsSystemMessage;
}

void HomeChatBalloonViewModel::ForgetOtherChannel() {
  if (std::exchange(_shownChannel, _channel) != _channel) Show({}, {});
}

// Only the first history is shown. After that, new messages arrive one by one.
void HomeChatBalloonViewModel::HandleMessages(const std::string& channel, const Messages& messages) {
  if (channel != _channel || !messages) return;
  ForgetOtherChannel();
  const size_t count = messages->size();
  // If a message can't be shown, the current line stays.
  const auto lineAt = [&](size_t fromEnd, const Line& before) {
    return count < fromEnd ? Line() : LineOf((*messages)[count - fromEnd]).value_or(before);
  };
  const auto isReadable = [&](size_t fromEnd) { return count >= fromEnd && LineOf((*messages)[count - fromEnd]); };
  Show(lineAt(2, Older()), lineAt(1, Newer()));
  SetBalloon(isReadable(1) || isReadable(2));
  _chat->ChatMessagesRefreshed.Remove(Engine::Bind<&Self::HandleMessages>(this));
}

void HomeChatBalloonViewModel::HandleMessage(const std::string& channel, const ChatMessage& message) {
  if (channel != _channel) return;
  const auto line = LineOf(message);
  if (!line) return;
  ForgetOtherChannel();
  SetBalloon(true);
  Show(Newer(), *line);
}

}  // namespace Quib

#include "source/Features/Alliance/Chat/ChatMessageViewModel.h"

#include "source/Features/Alliance/Bindings/AllianceTexts.h"
#include "source/Features/Alliance/ChatFacade.h"
#include "source/Features/Alliance/Profile/ShowPlayerProfile.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ChatMessageViewModel, InitializableViewModel, MessageType, MessageOwner, MessageTime, MessageBody,
         PlayerOnline, BackgroundColor, OnPlayerNamePressed, OnMessagePressed, MessageTimeUpdateFrequency,
         _defaultBackgroundColor);

void ChatMessageViewModel::Initialize() { _chatFacade = The<ChatFacade>(); }

void ChatMessageViewModel::SetData(const Engine::Any& data) {
  if (!data.As<ChatMessageData>()) return;
  ViewModelOf::SetData(data);
  if (!_data->MessageBody.IsValid) return;
  MessageType = _data->ChatMessageType;
  MessageOwner = _data->PlayerNameFormatted;
  MessageBody = _data->MessageBody.Message;
  UpdateMessageTime();
  const bool isNotice = _data->ChatMessageType == ChatMessageType::SystemMessage;
  BackgroundColor = isNotice ? _data->BackgroundColor.value_or(_defaultBackgroundColor) : _defaultBackgroundColor;
  HandleMembers(_chatFacade->OnlineMembers());
  _chatFacade->OnMemberConnectionChange().Remove(Engine::Bind<&ChatMessageViewModel::HandleMembers>(this));
  _chatFacade->OnMemberConnectionChange().Add(Engine::Bind<&ChatMessageViewModel::HandleMembers>(this));
}

void ChatMessageViewModel::OnHide() {
  if (_chatFacade) {
    _chatFacade->OnMemberConnectionChange().Remove(Engine::Bind<&ChatMessageViewModel::HandleMembers>(this));
  }
  ViewModelOf::OnHide();
}

void ChatMessageViewModel::HandleMembers(const std::set<std::string>& online) {
  PlayerOnline = online.contains(_data->PlayerId);
}

// ---- The message's age

void ChatMessageViewModel::HandleFrame() {
  if (_timer < MessageTimeUpdateFrequency) {
    _timer += Engine::Time::UnscaledDelta();
    return;
  }
  _timer = 0;
  if (_data) UpdateMessageTime();
}

void ChatMessageViewModel::UpdateMessageTime() {
  MessageTime = AgeText(_data->Timestamp, int64_t(30) * 24 * 60, "over_a_month_ago");
}

// ---- Commands

void ChatMessageViewModel::OnPlayerNamePressed() {
  if (_data) ShowPlayerProfile(_data->PlayerId);
}
void ChatMessageViewModel::OnMessagePressed() {
  if (_data && !_data->DeepLink.empty()) DeepLinkManager::Instance().OpenInternalLink(_data->DeepLink, true);
}

}  // namespace Quib

#pragma once

#include <set>

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Alliance/ChatMessage.h"

namespace Quib {

class ChatFacade;

// A message of a chat, its age, and whether its author is online.
class ChatMessageViewModel : public ViewModelOf<ChatMessageData> {
 public:
  PropertyBinding<ChatMessageType> MessageType;
  PropertyBinding<std::string> MessageOwner, MessageTime, MessageBody;
  PropertyBinding<bool> PlayerOnline;
  PropertyBinding<Engine::Color> BackgroundColor;

  void Initialize() override;
  void SetData(const Engine::Any& data) override;  // a ChatMessageData
  void OnHide() override;
  void HandleFrame() override;

  void OnPlayerNamePressed();
  void OnMessagePressed();

 private:
  void UpdateMessageTime();
  void HandleMembers(const std::set<std::string>& online);

  Engine::Ref<ChatFacade> _chatFacade;
  float MessageTimeUpdateFrequency = 30;  // seconds
  float _timer = 0;
  Engine::Color _defaultBackgroundColor{1, 1, 1, 1};
  DESCRIBED(ChatMessageViewModel)
};

}  // namespace Quib

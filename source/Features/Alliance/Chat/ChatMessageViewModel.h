#pragma once

#include <set>

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Alliance/Chat/ChatMessage.h"

namespace Quib {

class ChatFacade;

// What somebody has said in a chat, how long ago, and whether he is still there.
class ChatMessageViewModel : public ViewModelOf<ChatMessageData> {
 public:
  PropertyBinding<ChatMessageType> MessageType;
  PropertyBinding<std::string> MessageOwner, MessageTime, MessageBody;
  PropertyBinding<bool> PlayerOnline;
  PropertyBinding<Engine::Color> BackgroundColor;

  void Initialize() override;
  void SetData(const Engine::Any& data) override;  // a ChatMessageData; a row is told no more than that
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

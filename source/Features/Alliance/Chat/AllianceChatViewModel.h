#pragma once

#include "source/Game/Screens/Tabs.h"

namespace Quib {

class ChatFacade;
enum class EAllianceChangeType : int32_t;
struct ChatMessage;
struct ChatMessageData;

// The page with the chat of the player's alliance.
class AllianceChatViewModel : public TabElementViewModel {
 public:
  PropertyBinding<Engine::Any> ChatMessages;  // the whole chat as a list, or one new message
  PropertyBinding<std::string> MessageField;
  PropertyBinding<bool> SendButtonEnabled, LoadingChat;
  PropertyBinding<bool> IsSilent;  // no player has written yet, and there is room for the hint about it

  int32_t GetTabId() const override;
  void OnTabSelected(const Engine::Any& context) override;
  void OnTabUnselected() override;

  void MessageFieldChanged(const std::string& text);
  void OnSendChatMessageClick();
  void OnSubmit();  // called by the Enter key

 private:
  using Messages = std::optional<std::vector<ChatMessage>>;  // no value: they aren't available

  std::string ChannelOfAlliance() const;
  void HandleAllianceChanged(EAllianceChangeType change);
  void Subscribe();
  Engine::Routine RetryUntilListening();
  void Reload();
  void HandleMessages(const std::string& channel, const Messages& messages);
  void HandleMessage(const std::string& channel, const ChatMessage& message);
  void CountNotice(const ChatMessageData& row);
  bool CanSendChatMessage();

  Engine::Ref<ChatFacade> _chatFacade;
  std::string _chatChannelId;
  int32_t _notices = 0;  // counted while IsSilent
  Engine::RoutineHandle _retryRoutine;
  DESCRIBED(AllianceChatViewModel)
};

}  // namespace Quib

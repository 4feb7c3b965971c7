#pragma once

#include "source/Common/Bindings/Lists/PooledScrollableBinding.h"
#include "source/Features/Alliance/Chat/ChatMessageViewModel.h"

namespace Engine {
struct ScrollView;
}

namespace Quib {

// A whole chat, of which only the visible messages have rows. It scrolls to its end when the player writes.
class ChatScrollableBinding : public PooledScrollableBinding<ChatMessageViewModel, ChatMessageData> {
 public:
  void SetValue(const Engine::Any& value) override;
  DESCRIBED(ChatScrollableBinding)
};

// The last messages of a chat, each with a row of its own. It scrolls to each new one unless the player has scrolled
// up.
class NonOptimizedChatMessagesBinding : public Binding {
 public:
  int32_t MaxChatMessages = 50;

  void HandleCreation() override;
  void HandleEnable() override;
  void SetValue(const Engine::Any& value) override;  // all messages, or one more

 private:
  void Show(const std::vector<ChatMessageData>& messages);
  void Add(const ChatMessageData& message);
  bool IsNearBottom() const;
  void MoveToBottom();
  Engine::Routine MoveToBottomCR();

  Engine::Ref<ChatMessageViewModel> _itemTemplate;
  Engine::Ref<Engine::ScrollView> _scrollRect;
  std::vector<Engine::Ref<Engine::SceneObject>> _items;
  int32_t _messageCount = 0;  // since the list was last replaced
  bool _moveToBottomOnEnable = false;
  DESCRIBED(NonOptimizedChatMessagesBinding)
};

}  // namespace Quib

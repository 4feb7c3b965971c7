#include "source/Features/Alliance/Chat/ChatMessageLists.h"

#include "engine/ui/ScrollView.h"
#include "source/Common/Bindings/ListItem.h"

namespace Quib {

DESCRIBE(ChatScrollableBinding, PooledScrollableBindingBase);
DESCRIBE(NonOptimizedChatMessagesBinding, Binding, MaxChatMessages, _itemTemplate);

static bool IsOwn(const ChatMessageData* message) {
  return message && message->ChatMessageType == ChatMessageType::LocalPlayerMessage;
}

void ChatScrollableBinding::SetValue(const Engine::Any& value) {
  const auto* message = value.As<ChatMessageData>();
  if (!_strategy || !IsOwn(message)) return PooledScrollableBinding::SetValue(value);
  std::vector<ChatMessageData> messages;
  for (const Engine::Any& item : _strategy->AllItems()) messages.push_back(*item.As<ChatMessageData>());
  messages.push_back(*message);
  PooledScrollableBinding::SetValue(Engine::Any(messages));
}

// ---- The last messages

void NonOptimizedChatMessagesBinding::HandleCreation() {
  _scrollRect = Owner().Find<Engine::ScrollView>();
  if (_itemTemplate) _itemTemplate->Owner().SetActive(false);
}

void NonOptimizedChatMessagesBinding::HandleEnable() {
  Binding::HandleEnable();
  if (std::exchange(_moveToBottomOnEnable, false)) MoveToBottom();
}

void NonOptimizedChatMessagesBinding::SetValue(const Engine::Any& value) {
  if (!_itemTemplate || !_scrollRect) return;
  const auto* message = value.As<ChatMessageData>();
  const bool followsTalk = IsOwn(message) || IsNearBottom();
  if (message) {
    Add(*message);
  } else if (const auto* messages = value.As<std::vector<ChatMessageData>>()) {
    Show(*messages);
  } else {
    return;
  }
  if (followsTalk) MoveToBottom();
}

void NonOptimizedChatMessagesBinding::Show(const std::vector<ChatMessageData>& messages) {
  for (const auto& item : _items) Engine::Destroy(item);
  _items.clear();
  _messageCount = 0;
  const size_t first = messages.size() - std::min(messages.size(), size_t(MaxChatMessages));
  for (size_t i = first; i < messages.size(); ++i) Add(messages[i]);
}

void NonOptimizedChatMessagesBinding::Add(const ChatMessageData& message) {
  Engine::SceneObject& item = Engine::Copy(_itemTemplate->Owner(), _scrollRect->Content->Owner());
  item.Name = message.PlayerName;
  item.SetActive(true);
  NotifyItem(item, &ViewModel::SetData, Engine::Any(message));
  ++_messageCount;
  _items.emplace_back(item);
  if (int32_t(_items.size()) <= MaxChatMessages) return;
  Engine::Destroy(_items.front());
  _items.erase(_items.begin());
}

bool NonOptimizedChatMessagesBinding::IsNearBottom() const {
  return _items.empty() || _scrollRect->Place().Y <= 1 / float(_messageCount);
}

void NonOptimizedChatMessagesBinding::MoveToBottom() {
  _moveToBottomOnEnable = !Owner().IsActiveInScene();
  if (!_moveToBottomOnEnable) StartRoutine(MoveToBottomCR());
}
Engine::Routine NonOptimizedChatMessagesBinding::MoveToBottomCR() {
  co_await Engine::NextFrame();  // the content's height includes the new rows only then
  _scrollRect->SetPlace({_scrollRect->Place().X, 0});
}

}  // namespace Quib

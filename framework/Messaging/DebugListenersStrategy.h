#pragma once

#include <memory>
#include <string>
#include <typeindex>
#include <vector>

#include "framework/Messaging/Handler.h"

namespace Morvent {

// Counts the current subscriptions of one operation of a class to one message.
struct DebugListenerItem {
  std::string MessageType, ClassName, Method;  // without namespaces
  int32_t Count = 1;
};

// Receives the subscriptions to messages, by their type, and to the events of UIManager, by their name, so that a
// debugging tool can show who listens to what.
class IDebugListenersStrategy {
 public:
  virtual ~IDebugListenersStrategy() = default;
  virtual void AddListener(const Handler& handler, std::type_index messageType) = 0;
  virtual void RemoveListener(const Handler& handler, std::type_index messageType) = 0;
  virtual void AddListener(const Handler& handler, const std::string& messageType) = 0;
  virtual void RemoveListener(const Handler& handler, const std::string& messageType) = 0;
  virtual void Clear() = 0;
  virtual const std::vector<DebugListenerItem>* GetItems() const = 0;  // the current list; null if nothing is recorded
};

// Returns the recording strategy in the editor, otherwise one that does nothing.
std::unique_ptr<IDebugListenersStrategy> MakeDebugListenersStrategy();

class DebugListenersEditorStrategy : public IDebugListenersStrategy {
 public:
  void AddListener(const Handler& handler, std::type_index messageType) override;
  void RemoveListener(const Handler& handler, std::type_index messageType) override;
  void AddListener(const Handler& handler, const std::string& messageType) override;
  void RemoveListener(const Handler& handler, const std::string& messageType) override;
  void Clear() override { _items.clear(); }
  const std::vector<DebugListenerItem>* GetItems() const override { return &_items; }

 private:
  std::vector<DebugListenerItem>::iterator FindItem(const Handler& handler, const std::string& messageType);

  std::vector<DebugListenerItem> _items;
};

class DebugListenersEmptyStrategy : public IDebugListenersStrategy {
 public:
  void AddListener(const Handler&, std::type_index) override {}
  void RemoveListener(const Handler&, std::type_index) override {}
  void AddListener(const Handler&, const std::string&) override {}
  void RemoveListener(const Handler&, const std::string&) override {}
  void Clear() override {}
  const std::vector<DebugListenerItem>* GetItems() const override { return nullptr; }
};

}  // namespace Morvent

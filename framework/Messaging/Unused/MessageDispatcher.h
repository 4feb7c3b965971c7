#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "engine/core/Text.h"
#include "engine/scene/Component.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/Messaging/Unused/MessageInfo.h"

namespace Morvent {

void LogNamesWithoutMessage(const Engine::Component& dispatcher, size_t names, size_t messages);

// Lets a button or an animation raise messages by names that are defined in the scene.
template <class TMessageInfo>
class BaseMessageDispatcher : public Engine::Component {
 public:
  std::string Test;  // a note for the scene's author
  std::vector<std::string> MessageNames;
  std::vector<TMessageInfo> MessagesToSend;  // each with its name

  // Raises all messages with that name, in any letter case.
  void DispatchByName(const std::string& messageName) {
    if (MessageNames.size() > MessagesToSend.size()) {
      LogNamesWithoutMessage(*this, MessageNames.size(), MessagesToSend.size());
    }
    for (size_t i = 0; i < std::min(MessageNames.size(), MessagesToSend.size()); ++i) {
      if (Engine::CompareText(MessageNames[i], messageName, true) == 0) DispatchInfo(MessagesToSend[i]);
    }
  }

 protected:
  virtual void DispatchInfo(const TMessageInfo& messageInfo) = 0;
};

template <class TMessage, class TInfo = MessageInfoNoParam<TMessage>>
class MessageDispatcher : public BaseMessageDispatcher<TInfo> {
 public:
  void DispatchMessage(const TMessage& msg) { MessageRouter::RaiseMessage(msg); }

 protected:
  void DispatchInfo(const TInfo& messageInfo) override { DispatchMessage(messageInfo.MessageToSend); }
};

template <class TMessage, class TParam, class TInfo = MessageInfoWithParam<TMessage, TParam>>
class MessageDispatcherWithParam : public BaseMessageDispatcher<TInfo> {
 public:
  void DispatchMessage(const TMessage& msg) { MessageRouter::RaiseMessage(msg); }
  void DispatchMessageWithParam(const TMessage& msg, const TParam& param) { MessageRouter::RaiseMessage(msg, param); }

 protected:
  void DispatchInfo(const TInfo& messageInfo) override {
    DispatchMessageWithParam(messageInfo.MessageToSend, messageInfo.Param);
  }
};

// Used in scenes: DispatchByName raises the messages with that name, DispatchMessage raises the text itself.
class StringMessageDispatcher : public MessageDispatcher<std::string, StringMessageInfo> {
  DESCRIBED(StringMessageDispatcher)
};

}  // namespace Morvent

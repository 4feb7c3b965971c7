#pragma once

#include "engine/physics/Physics.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/Messaging/Unused/MessageInfo.h"

namespace Morvent {

template <class TMessageInfo>
class BaseConditionalMessageDispatcher : public Engine::Component {
 protected:
  virtual void DispatchInfo(const TMessageInfo& messageInfo) = 0;
  void CheckDispatchMessage(const TMessageInfo& messageInfo) {
    if (messageInfo.DispatchMessage) DispatchInfo(messageInfo);
  }
};

// Raises a message when its object begins or stops touching any other object, or when one enters or leaves its trigger
// volume.
template <class TMessageInfo>
class BaseMessageDispatcherOnCollision : public BaseConditionalMessageDispatcher<TMessageInfo>,
                                         public Engine::ContactHandler {
 public:
  TMessageInfo MessageOnCollisionEnter, MessageOnCollisionExit, MessageOnTriggerEnter, MessageOnTriggerExit;
  int32_t CollisionLayerMask = 0;  // stored in scenes, but ignored: contacts of all layers count

  void HandleContact(Engine::Contact kind, Engine::BoxCollider&) override {
    switch (kind) {
      case Engine::Contact::CollisionBegin:
        return this->CheckDispatchMessage(MessageOnCollisionEnter);
      case Engine::Contact::CollisionEnd:
        return this->CheckDispatchMessage(MessageOnCollisionExit);
      case Engine::Contact::TriggerEnter:
        return this->CheckDispatchMessage(MessageOnTriggerEnter);
      case Engine::Contact::TriggerLeave:
        return this->CheckDispatchMessage(MessageOnTriggerExit);
    }
  }
};

// The template arguments are <message, its info> or <message, parameter, info of both>.
template <class TMessage, class... T>
class MessageDispatcherOnCollision;
template <class TMessage, class TInfo>
class MessageDispatcherOnCollision<TMessage, TInfo> : public BaseMessageDispatcherOnCollision<TInfo> {
 protected:
  void DispatchInfo(const TInfo& messageInfo) override {
    MessageRouter::RaiseMessage<TMessage>(messageInfo.MessageToSend);
  }
};
template <class TMessage, class TParam, class TInfo>
class MessageDispatcherOnCollision<TMessage, TParam, TInfo> : public BaseMessageDispatcherOnCollision<TInfo> {
 protected:
  void DispatchInfo(const TInfo& messageInfo) override {
    MessageRouter::RaiseMessage<TMessage, TParam>(messageInfo.MessageToSend, messageInfo.Param);
  }
};

class StringMessageDispatcherOnCollision : public MessageDispatcherOnCollision<std::string, StringMessageInfo> {
  DESCRIBED(StringMessageDispatcherOnCollision)
};
class StringMessageDispatcherOnCollisionWithIntParam
    : public MessageDispatcherOnCollision<std::string, int32_t, StringMessageInfoWithIntParam> {
  DESCRIBED(StringMessageDispatcherOnCollisionWithIntParam)
};
class StringMessageDispatcherOnCollisionWithStringParam
    : public MessageDispatcherOnCollision<std::string, std::string, StringMessageInfoWithStringParam> {
  DESCRIBED(StringMessageDispatcherOnCollisionWithStringParam)
};

}  // namespace Morvent

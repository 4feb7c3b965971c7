#pragma once

#include <string>

#include "engine/animation/Animator.h"
#include "framework/Messaging/MessageRouter.h"

namespace Morvent {

// Sets an animator parameter on its object whenever a message equal to `Message` is raised, alone or with a TParam. To
// use it in authored data, derive a described class, like the ones for texts below.
template <class TMessage, class TParam>
class SetAnimatorParameterOnMessage : public Engine::Component {
 public:
  TMessage Message{};  // not to be changed while enabled
  std::string ParameterToSet;
  TParam ValueToSet{};
  bool GetValueFromMessage = false;  // uses the message's parameter instead of ValueToSet; TParam() if it has none

  void HandleCreation() override { Animator = Owner().template Find<Engine::Animator>(); }
  void HandleEnable() override {
    MessageRouter::AddListener<TMessage>(Message, Engine::Bind<&SetAnimatorParameterOnMessage::OnMessage>(this));
    MessageRouter::AddListener<TMessage, TParam>(Message,
                                                 Engine::Bind<&SetAnimatorParameterOnMessage::OnMessageParam>(this));
  }
  void HandleDisable() override {
    MessageRouter::RemoveListener<TMessage>(Message, Engine::Bind<&SetAnimatorParameterOnMessage::OnMessage>(this));
    MessageRouter::RemoveListener<TMessage, TParam>(Message,
                                                    Engine::Bind<&SetAnimatorParameterOnMessage::OnMessageParam>(this));
  }

 protected:
  virtual void ApplyParameter(const TParam& value) = 0;
  Engine::Ref<Engine::Animator> Animator;

 private:
  void OnMessage(const TMessage& msg) { OnMessageParam(msg, TParam()); }
  void OnMessageParam(const TMessage& msg, const TParam& param) {
    if (msg == Message) ApplyParameter(GetValueFromMessage ? param : ValueToSet);
  }
};

template <class TMessage>
class SetAnimatorBoolOnMessage : public SetAnimatorParameterOnMessage<TMessage, bool> {
 protected:
  void ApplyParameter(const bool& value) override { this->Animator->SetBool(this->ParameterToSet, value); }
};
template <class TMessage>
class SetAnimatorFloatOnMessage : public SetAnimatorParameterOnMessage<TMessage, float> {
 protected:
  void ApplyParameter(const float& value) override { this->Animator->SetFloat(this->ParameterToSet, value); }
};
template <class TMessage>
class SetAnimatorIntOnMessage : public SetAnimatorParameterOnMessage<TMessage, int32_t> {
 protected:
  void ApplyParameter(const int32_t& value) override { this->Animator->SetInt(this->ParameterToSet, value); }
};
// Sets the trigger for any value. Besides messages without a parameter, it receives only those whose parameter is an
// Engine::Any.
template <class TMessage>
class SetAnimatorTriggerOnMessage : public SetAnimatorParameterOnMessage<TMessage, Engine::Any> {
 protected:
  void ApplyParameter(const Engine::Any&) override { this->Animator->SetTrigger(this->ParameterToSet); }
};

class SetAnimatorBoolOnStringMessage : public SetAnimatorBoolOnMessage<std::string> {
  DESCRIBED(SetAnimatorBoolOnStringMessage)
};
class SetAnimatorFloatOnStringMessage : public SetAnimatorFloatOnMessage<std::string> {
  DESCRIBED(SetAnimatorFloatOnStringMessage)
};
class SetAnimatorIntOnStringMessage : public SetAnimatorIntOnMessage<std::string> {
  DESCRIBED(SetAnimatorIntOnStringMessage)
};
class SetAnimatorTriggerOnStringMessage : public SetAnimatorTriggerOnMessage<std::string> {
  DESCRIBED(SetAnimatorTriggerOnStringMessage)
};

}  // namespace Morvent

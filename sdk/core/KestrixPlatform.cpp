#include "sdk/core/KestrixPlatform.h"

#include "sdk/core/ServiceBehaviours.h"

namespace Kestrix {

DESCRIBE(KestrixPlatform, Engine::Component, ReceiveMessage);

KestrixPlatform& KestrixPlatform::Instance() {
  return _instance ? *_instance : Engine::SceneObject::Create("KestrixPlatform").Add<KestrixPlatform>();
}

void KestrixPlatform::HandleCreation() {
  if (_instance) {
    Engine::Destroy(Owner());
    return;
  }
  _instance = this;
  Owner().Name = "KestrixPlatform";  // the device finds it by this name, whatever it was called in its scene
  Engine::KeepAcrossScenes(Owner());
}

void KestrixPlatform::HandleSceneStart() { ServiceBehaviourRegister::NotifyAll(&AbstractServiceBehaviour::Start); }
void KestrixPlatform::HandleFrame() { ServiceBehaviourRegister::NotifyAll(&AbstractServiceBehaviour::Update); }
void KestrixPlatform::HandleFocus(bool hasFocus) {
  ServiceBehaviourRegister::NotifyAll([=](auto& behaviour) { behaviour.OnApplicationFocus(hasFocus); });
}
void KestrixPlatform::HandlePause(bool isPaused) {
  ServiceBehaviourRegister::NotifyAll([=](auto& behaviour) { behaviour.OnApplicationPause(isPaused); });
}
void KestrixPlatform::HandleQuit() {
  ServiceBehaviourRegister::NotifyAll(&AbstractServiceBehaviour::OnApplicationQuit);
}

}  // namespace Kestrix

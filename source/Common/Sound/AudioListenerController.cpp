#include "source/Common/Sound/AudioListenerController.h"

#include <algorithm>

namespace Quib {

DESCRIBE(AudioListenerController, Engine::Component);
DESCRIBE(AudioListenerHost, Engine::Component, Container);

static Engine::Ref<AudioListenerController> _instance;

Engine::Ref<AudioListenerController> AudioListenerController::Instance() { return _instance; }

void AudioListenerController::HandleCreation() {
  if (!_instance) _instance = this;
  if (_instance != Engine::Ref<AudioListenerController>(this)) Engine::Destroy(Owner());
}

void AudioListenerController::RequestListener(const Engine::Ref<Engine::SceneObject>& host) {
  _requests.push_back(host);
}

void AudioListenerController::ReleaseRequest(const Engine::Ref<Engine::SceneObject>& host) {
  auto first = std::ranges::find(_requests, host);
  if (first != _requests.end()) _requests.erase(first);
  if (_requests.empty()) Engine::KeepAcrossScenes(Owner());  // otherwise it would be destroyed with its scene
}

void AudioListenerController::HandleLateFrame() {
  auto host = std::ranges::find_if(_requests, [](const auto& request) { return bool(request); });
  if (host != _requests.end()) Owner().SetPosition((*host)->Position());
}

void AudioListenerHost::HandleEnable() {
  _host = Container ? Container : Engine::Ref<Engine::SceneObject>(Owner());
  if (auto listener = AudioListenerController::Instance()) listener->RequestListener(_host);
}

void AudioListenerHost::HandleDisable() {
  if (auto listener = AudioListenerController::Instance()) listener->ReleaseRequest(_host);
}

}  // namespace Quib

#include "source/Common/Bindings/SpamBlocker.h"

#include "engine/core/Time.h"
#include "framework/UI/DisableLayerComponent.h"
#include "framework/UI/UIManager.h"
#include "sdk/qa/PandrelTestRunner.h"

namespace Quib {

DESCRIBE(SpamBlocker, Engine::Component, _isForceBlocked);

Engine::Ref<SpamBlocker> SpamBlocker::_instance;

// The layers of whole screens and the popups right above them.
static constexpr int32_t _guardedLayers = 3;

Engine::Event<bool>& SpamBlocker::OnBlockingChanged() {
  static Engine::Event<bool> event;
  return event;
}

bool SpamBlocker::IsSpamFree() { return !_instance || _instance->_remainingTime <= 0; }

bool SpamBlocker::IsForceBlocked() { return _instance && _instance->_isForceBlocked; }

void SpamBlocker::BlockSpam() {
  if (_instance) _instance->ForceBlockSpam();
}

bool SpamBlocker::CountsThisTap() { return IsSpamFree() || _instance->_blockFrame == Engine::Time::Frame(); }

void SpamBlocker::ForceBlockSpam() {
  if (_remainingTime <= 0) _blockFrame = Engine::Time::Frame();
  _remainingTime = _cooldownTimePreset;
  OnBlockingChanged().Raise(true);
}

void SpamBlocker::HandleCreation() {
  if (_instance) {
    Engine::Destroy(Owner());
    return;
  }
  _instance = this;
  Morvent::DisableLayerComponent::IsTapAllowed = &SpamBlocker::CountsThisTap;
  Kestrix::Pandrel::PandrelTestRunner::IsTapAllowed = &SpamBlocker::IsSpamFree;  // recordings play in the game, too
  Engine::KeepAcrossScenes(Owner());
}

void SpamBlocker::HandleSceneStart() {
  Morvent::UIManager::Instance().OnBeforeViewStateChange.Add(Engine::Bind<&SpamBlocker::OnBeforeViewStateChange>(this));
}

void SpamBlocker::OnBeforeViewStateChange(const std::string&, const std::string&, int32_t layer, const Engine::Any&) {
  if (layer < _guardedLayers) ForceBlockSpam();
}

void SpamBlocker::HandleFrame() {
  if (_remainingTime <= 0) return;
  _remainingTime -= Engine::Time::Delta();
  if (_remainingTime <= 0) OnBlockingChanged().Raise(false);
}

}  // namespace Quib

#include "source/Game/Scenes/LutManager.h"

#include "engine/render/Material.h"

namespace Quib {

DESCRIBE(LutManager, Engine::Component, _lutDefault);

void LutManager::HandleCreation() {
  if (_instance) return Engine::Destroy(&Owner());
  _instance = this;
  Engine::KeepAcrossScenes(Owner());
}

// A second manager, which is about to be removed, must not change the colours of the first.
void LutManager::HandleEnable() {
  if (_instance.Get() == this) ResetShaders();
}
void LutManager::HandleDisable() {
  if (_instance.Get() == this) ResetShaders();
}

void LutManager::ResetShaders() {
  if (!_instance) return;
  _instance->StopRoutine(_instance->_fade);
  Engine::Properties::Global().Set(LUT_TEXTURE_A, _instance->_lutDefault);
  _instance->SetInfluence(0);
}

void LutManager::SetInfluence(float influence) {
  _influence = influence;
  Engine::Properties::Global().Set(LUT_TEXTURE_A_to_B, influence);
}

// Replaces the less visible set of colours by the new one.
void LutManager::SetLut(const Engine::Ref<Engine::Texture>& texture, float transitionTime) {
  const bool showsSecond = _influence > 0.5f;
  StopRoutine(_fade);
  Engine::Properties::Global().Set(showsSecond ? LUT_TEXTURE_A : LUT_TEXTURE_B, texture);
  _fade = StartRoutine(FadeTo(showsSecond ? 0 : 1, transitionTime));
}

Engine::Routine LutManager::FadeTo(float target, float transitionTime) {
  while (_influence != target) {
    const float left = target - _influence;
    const float step = transitionTime > 0 ? Engine::Time::Delta() / transitionTime : 1;
    SetInfluence(std::abs(left) <= step ? target : _influence + std::copysign(step, left));
    if (_influence != target) co_await Engine::NextFrame();
  }
}

}  // namespace Quib

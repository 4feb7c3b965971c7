#include "source/Features/BattleView/Totem/StageTotem.h"

#include "engine/animation/Animator.h"

namespace Quib {

DESCRIBE(StageTotem, Engine::Component, _totemRenderer);

void StageTotem::HandleSceneStart() {
  _animator = Owner().Find<Engine::Animator>();
  SetState(_currentState);
}

void StageTotem::SetState(EZaphEventState eventState) {
  _currentState = eventState;
  if (_animator) _animator->SetInt("eventState", int32_t(eventState));
}

void StageTotem::SetTotemImage(const Engine::Ref<Engine::Texture>& totemTexture) {
  if (!_totemRenderer) return;
  if (_totemRenderer->SharedMaterials.empty()) {
    _totemRenderer->SharedMaterials = {Engine::CreateAsset<Engine::Material>()};
  }
  _totemRenderer->Materials()[0]->Set("_MainTex", totemTexture);
  _totemRenderer->SetEnabled(bool(totemTexture));
}

}  // namespace Quib

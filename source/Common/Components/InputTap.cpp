#include "source/Common/Components/InputTap.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/ui/Pointer.h"

namespace Quib {

DESCRIBE(InputTapData, Engine::UiComponent, _animation);
DESCRIBE(InputTapController, Engine::Component, _clickInput, _holdInput, _canvas);

void InputTapController::HandleCreation() {
  if (_instance) return Engine::Destroy(Owner());
  _instance = this;
}

void InputTapController::SetClickInputState() {
  if (_instance.Get() != this || !_clickInput) return;
  if (Engine::Input::WentDown()) {
    _clickInput->StartState(1);
  } else {
    _clickInput->ResetState(false);
  }
}

void InputTapData::PutBelow(Engine::SceneObject& parent, Engine::Vector3 place) {
  Owner().SetParent(parent, false);
  Owner().SetLocalPosition(place);
  Owner().SetLocalScale(_initialLocalScale);
}

void InputTapData::StartState(float holdTime) {
  const auto controller = InputTapController::Instance();
  if (!controller || !controller->Canvas() || !_animation) return;
  const auto place = controller->Canvas()->GetRect().FromScreen(Engine::Input::PointerPosition());
  if (!place) return;
  Owner().SetActive(true);
  _animation->Stop();
  PutBelow(controller->Canvas()->Owner(), {place->X, place->Y, 0});
  const float length = std::abs(holdTime) * Engine::Time::Scale();
  if (length > 0 && _animation->Clip) _animation->SetSpeed(_animation->Clip->Name, 1 / length);
  _animation->Play();
}

void InputTapData::ResetState(bool forceReset) {
  const auto controller = InputTapController::Instance();
  if (!controller || !_animation || !Owner().IsActive() || (_animation->IsPlaying() && !forceReset)) return;
  _animation->Stop();
  PutBelow(controller->Owner(), controller->Owner().LocalPosition());
  Owner().SetActive(false);
}

}  // namespace Quib

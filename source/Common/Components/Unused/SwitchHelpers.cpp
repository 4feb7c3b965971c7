/*
 * Small components that act on their object or its animator when it is enabled or started, or when
 * a described method is called. They share nothing but the static CameraController, through which
 * a dispatcher reaches a controller on another object.
 */
#include "source/Common/Components/Unused/SwitchHelpers.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Localization/LocalizationService.h"

namespace Quib {

DESCRIBE(UIRandomSpeed, Engine::Component, minSpeed, maxSpeed);
DESCRIBE(PlayLegacyAnimationWhenEnabled, Engine::Component);
DESCRIBE(TimeDeactivation, Engine::Component, time);
DESCRIBE(UIDeactivateWhenStart, Engine::Component);
DESCRIBE(DeactivateEvent, Engine::Component, DeactivateObject);
DESCRIBE(UITimeActivation, Engine::Component, time);
DESCRIBE(LocalizedObjectActivation, Engine::Component, _languageToHandleActivation, _inverse);
DESCRIBE(UICameraController, Engine::Component, ShakeParameter, Shake);
DESCRIBE(UICameraEventDispatcher, Engine::Component, ShakeCamera);

void UIRandomSpeed::HandleEnable() {
  // Drawn anew at each enabling, so an object that is used again also changes its speed.
  const float speed = Engine::Random::Range(minSpeed, maxSpeed);
  if (auto animator = Owner().Find<Engine::Animator>()) animator->SetFloat("collect_speed", speed);
}

Engine::Routine PlayLegacyAnimationWhenEnabled::Play() {
  co_await Engine::NextFrame();
  auto player = Owner().Find<Engine::ClipPlayer>();
  // The object or the player may have been switched off during the frame of waiting.
  if (IsActiveAndEnabled() && player && player->IsActiveAndEnabled()) player->Play();
}

void TimeDeactivation::HandleEnable() { CallLater(time, Engine::Bind<&TimeDeactivation::Deactivate>(this)); }

void LocalizedObjectActivation::HandleEnable() {
  const std::string& language = Glidan::ServiceFactory::Instance().Resolve<LocalizationService>()->CurrentLanguage();
  const bool isListed = std::ranges::count(_languageToHandleActivation, language) > 0;
  // Active if exactly one of the two is true: listed without _inverse, or not listed with it. Once
  // the object is off, other code must activate it before the language is checked again.
  Owner().SetActive(isListed != _inverse);
}

void UICameraController::Shake() {
  if (auto animator = Owner().Find<Engine::Animator>()) animator->SetTrigger(ShakeParameter);
}
void UICameraEventDispatcher::ShakeCamera() {
  // Null until a controller has been created; the call is then ignored.
  if (UICameraController::CameraController) UICameraController::CameraController->Shake();
}

}  // namespace Quib

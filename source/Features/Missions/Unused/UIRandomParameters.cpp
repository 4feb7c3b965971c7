#include "source/Features/Missions/Unused/UIRandomParameters.h"

#include "engine/animation/Animator.h"
#include "engine/core/Random.h"
#include "engine/ui/UiRect.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Game/Scenes/HomeMessages.h"

namespace Quib {

DESCRIBE(UIRandomParameters, Engine::Component, CanvasPriority, MinAutoCollectTime, MaxAutoCollectTime, AutoCollect);

using Morvent::MessageRouter;

void UIRandomParameters::HandleEnable() {
  const auto draw = [](float low, float high) { return Engine::Random::Range(low, high); };
  if (auto animator = Owner().Find<Engine::Animator>()) {
    animator->SetFloat("left_right", draw(-1, 1));
    animator->SetFloat("top_down", draw(-1, 1));
    animator->SetFloat("drop_speed", draw(0.85f, 1.25f));
  }
  MessageRouter::AddListener<SetInputMessage>(Engine::Bind<&UIRandomParameters::InputChanged>(this));
  CallLater(draw(MinAutoCollectTime, MaxAutoCollectTime), Engine::Bind<&UIRandomParameters::AutoCollect>(this));
}

void UIRandomParameters::HandleDisable() {
  MessageRouter::RemoveListener<SetInputMessage>(Engine::Bind<&UIRandomParameters::InputChanged>(this));
}

void UIRandomParameters::HandleLateFrame() {
  if (auto canvas = Owner().Find<Engine::Canvas>()) canvas->SortingOrder = int32_t(CanvasPriority);
}

void UIRandomParameters::AutoCollect() {
  CancelCalls();
  if (auto animator = Owner().Find<Engine::Animator>()) animator->SetTrigger("collect");
}

void UIRandomParameters::InputChanged(const SetInputMessage& message) {
  if (message.Input != EInputSystem::MissionsInput) AutoCollect();
}

}  // namespace Quib

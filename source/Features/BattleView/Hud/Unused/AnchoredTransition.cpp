#include "source/Features/BattleView/Hud/Unused/AnchoredTransition.h"

#include "engine/ui/Graphic.h"

namespace Quib {

DESCRIBE(AnchoredTransition, Binding, m_hoverSpeed, m_hoverTime, m_transitionTime, m_decoloringTime, targetTransform);

void AnchoredTransition::HandleCreation() {
  Binding::HandleCreation();
  m_text = Owner().Find<Engine::Label>();
  m_transform = Owner().Find<Engine::UiRect>();
  m_initialOffset = m_transform->AnchoredPosition;
}

void AnchoredTransition::SetValue(const Engine::Any& value) {
  if (!value.ToBool()) return;
  StopRoutine(_running);  // two routines would move the same text
  m_transform->AnchoredPosition = m_initialOffset;
  _running = StartRoutine(Run());
}

Engine::Routine AnchoredTransition::Run() {
  m_text->Color.A = 1;
  for (float time = 0; time < m_hoverTime; time += Engine::Time::Delta()) {
    m_transform->AnchoredPosition.Y += m_hoverSpeed * Engine::Time::Delta();
    co_await Engine::NextFrame();
  }
  const auto glide = [this](float share) {
    const Engine::Vector3 position = Engine::Lerp(Owner().Position(), targetTransform->Position(), share);
    Owner().SetPosition({position.X, position.Y, 0});
  };
  for (float time = 0; time < m_transitionTime; time += Engine::Time::Delta()) {
    const float k = time / m_transitionTime;
    glide(k * k * (3 - 2 * k));
    co_await Engine::NextFrame();
  }
  glide(1);
  for (float time = 0; time < m_decoloringTime; time += Engine::Time::Delta()) {
    m_text->Color.A = 1 - time / m_decoloringTime;
    co_await Engine::NextFrame();
  }
  m_text->Color.A = 0;
  m_transform->AnchoredPosition = m_initialOffset;
}

}  // namespace Quib

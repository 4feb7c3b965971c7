#include "source/Features/Profile/Unused/GetPlayerIdButton.h"

#include "engine/device/Device.h"
#include "engine/ui/Controls.h"
#include "engine/ui/UiRect.h"

namespace Quib {

DESCRIBE(GetPlayerIdButton, Engine::Component, _copiedIdFeedbackRect, _moveCurve, _scaleCurve, _speed,
         CopyIdToClipboard);

void GetPlayerIdButton::HandleCreation() {
  if (const auto button = Owner().Find<Engine::Button>()) {
    button->Clicked.Add(Engine::Bind<&GetPlayerIdButton::CopyIdToClipboard>(this));
  }
  if (!_copiedIdFeedbackRect) return;
  _initialPos = _copiedIdFeedbackRect->AnchoredPosition;
  _initialScale = _copiedIdFeedbackRect->Owner().LocalScale();
}

void GetPlayerIdButton::HandleDisable() {
  StopRoutine(_running);
  _clickCounter = 0;
  HideCopied();
}
void GetPlayerIdButton::HideCopied() {
  if (!_copiedIdFeedbackRect) return;
  _copiedIdFeedbackRect->Owner().SetActive(false);
  _copiedIdFeedbackRect->Owner().SetLocalScale(_initialScale);
  _copiedIdFeedbackRect->AnchoredPosition = _initialPos;
}

void GetPlayerIdButton::CopyIdToClipboard() {
  static constexpr int32_t NUMBER_OF_CLICKS = 5;
  static constexpr size_t idLength = 36;
  if (++_clickCounter < NUMBER_OF_CLICKS) return;
  _clickCounter = 0;
  const auto label = Owner().Find<Engine::Label>();
  const std::string text = label ? label->PlainText() : "";
  if (text.size() < idLength) return;
  Engine::CopyToClipboard(text.substr(text.size() - idLength));
  if (_copiedIdFeedbackRect && !_running.IsRunning()) _running = StartRoutine(ShowCopied());
}

Engine::Routine GetPlayerIdButton::ShowCopied() {
  _copiedIdFeedbackRect->Owner().SetActive(true);
  for (float t = 0; t < 1;) {
    co_await Engine::NextFrame();
    t += Engine::Time::Delta() * _speed;
    const Engine::Vector3 scale = _initialScale;
    _copiedIdFeedbackRect->AnchoredPosition.X = _initialPos.X + _moveCurve.At(t);
    _copiedIdFeedbackRect->Owner().SetLocalScale({scale.X * _scaleCurve.At(t), scale.Y, scale.Z});
  }
  HideCopied();
}

}  // namespace Quib

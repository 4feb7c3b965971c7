#include "source/Features/BattleView/Hud/CharacterTextFeedbackViewModel.h"

#include "engine/device/Device.h"
#include "engine/ui/UiRect.h"
#include "framework/Frames/EventProxy.h"
#include "source/Common/Util/SceneObjectPool.h"
#include "source/Features/BattleView/Hud/VadovTextFeedback.h"

namespace Quib {

using Morvent::EventProxy;

DESCRIBE(CharacterTextFeedbackViewModel, ViewModel, _upperRow, _lowerRow);

void CharacterTextFeedbackViewModel::HandleDestruction() {
  EventProxy::OnUpdate.RemoveListener(Engine::Bind<&CharacterTextFeedbackViewModel::ShowNext>(this));
  ViewModel::HandleDestruction();
}

// ---- Where they float

void CharacterTextFeedbackViewModel::SetUpperFeedbackPosition(Engine::Vector2 point) {
  _upperRow->AnchoredPosition = point;
}
void CharacterTextFeedbackViewModel::SetLowerFeedbackPosition(Engine::Vector2 point) {
  _lowerRow->AnchoredPosition = point;
}

void CharacterTextFeedbackViewModel::RefreshLeftAnimation(Engine::Vector2 screenPoint) {
  _isLeftAnimation = screenPoint.X > float(Engine::Device().ScreenWidth / 2);
}

// ---- One after the other

void CharacterTextFeedbackViewModel::Add(const Template& look, const Row& parent, TextFeedbackContext context) {
  if (_waiting.size() > MAX_FEEDBACK_PER_FRAME) return;
  if (_waiting.empty()) EventProxy::OnUpdate.AddListener(Engine::Bind<&CharacterTextFeedbackViewModel::ShowNext>(this));
  _waiting.push_back({look, parent, std::move(context)});
}

void CharacterTextFeedbackViewModel::ShowNext() {
  if (_waiting.empty())
    return EventProxy::OnUpdate.RemoveListener(Engine::Bind<&CharacterTextFeedbackViewModel::ShowNext>(this));
  FeedbackQueueItem next = std::move(_waiting.front());
  _waiting.pop_front();
  next.Context.LeftAnimation = _isLeftAnimation;
  const auto instance = SceneObjectPool::GetObjectFromPool(next.Look->Owner());
  instance->SetParent(next.Parent->Owner(), /*keepWorldPlace=*/false);
  // The newest one stands in the middle: nobody moves when the oldest one goes.
  instance->SetSiblingIndex(next.Parent == _upperRow ? std::numeric_limits<int32_t>::max() : 0);
  auto& text = *instance->Find<VadovTextFeedback>();
  text.SetData(next.Context);
  instance->SetActive(true);
  text.OnShowFinished.Add(Engine::Bind<&CharacterTextFeedbackViewModel::Deactivate>(this));
  _active.push_back(text);
}

void CharacterTextFeedbackViewModel::Deactivate(VadovTextFeedback& text) {
  text.OnShowFinished.Remove(Engine::Bind<&CharacterTextFeedbackViewModel::Deactivate>(this));
  std::erase(_active, Template(text));
  try {
    SceneObjectPool::Recycle(text.Owner());
  } catch (const Engine::KeyNotFoundError&) {  // the pools were emptied meanwhile
    text.Owner().SetActive(false);
  }
}

void CharacterTextFeedbackViewModel::HideAllFeedbacks() {
  while (!_active.empty()) Deactivate(*_active.back());
}

}  // namespace Quib

#include "source/Features/BattleView/Hud/CharacterTextFeedbackViewModel.h"

#include "engine/device/Device.h"
#include "engine/ui/UiRect.h"
#include "framework/Frames/EventProxy.h"
#include "source/Common/Util/SceneObjectPool.h"
#include "source/Features/BattleView/Hud/VadovTextFeedback.h"

namespace Quib {

using Morvent::EventProxy;

DESCRIBE(CharacterTextFeedbackViewModel, ViewModel, _upperRow, _lowerRow, _lowerRoom);

// ---- The position

void CharacterTextFeedbackViewModel::SetUpperFeedbackPosition(Engine::Vector2 point) {
  _upperRow->AnchoredPosition = point;
}
void CharacterTextFeedbackViewModel::SetLowerFeedbackPosition(Engine::Vector2 point) {
  const float room = Owner().Parent()->Find<Engine::UiRect>()->Size().X / 2 - _lowerRow->Size().X / 2;
  const float place = Owner().LocalPosition().X;
  if (room > 0) point.X = std::clamp(place + point.X, -room, room) - place;
  _lowerRow->AnchoredPosition = point;
}

void CharacterTextFeedbackViewModel::RefreshLeftAnimation(Engine::Vector2 screenPoint) {
  _isLeftAnimation = screenPoint.X > float(Engine::Device().ScreenWidth / 2);
}

// ---- The queue

void CharacterTextFeedbackViewModel::Add(const Template& look, const Row& parent, TextFeedbackContext context) {
  if (std::ranges::count(_waiting, parent, &FeedbackQueueItem::Parent) > MAX_FEEDBACK_PER_FRAME) return;
  if (_waiting.empty()) EventProxy::OnUpdate.AddListener(Engine::Bind<&CharacterTextFeedbackViewModel::ShowNext>(this));
  _waiting.push_back({look, parent, std::move(context)});
}

int32_t CharacterTextFeedbackViewModel::CountBelow() const {
  const auto isBelow = [this](const Template& text) { return text->Owner().Parent() == _lowerRow->Owner(); };
  return int32_t(std::ranges::count_if(_active, isBelow));
}

bool CharacterTextFeedbackViewModel::Overlaps(const CharacterTextFeedbackViewModel& other) const {
  const auto mine = _lowerRow->WorldCorners(), theirs = other._lowerRow->WorldCorners();
  return this != &other && CountBelow() > 0 && mine[0].X < theirs[2].X && theirs[0].X < mine[2].X;
}

bool CharacterTextFeedbackViewModel::HasRoom(const FeedbackQueueItem& item) const {
  if (item.Parent != _lowerRow || _lowerRoom == 0) return true;
  if (CountBelow() >= _lowerRoom) return false;
  return std::ranges::none_of(Owner().Parent()->FindAllBelow<CharacterTextFeedbackViewModel>(),
                              [this](const auto* area) { return area->Overlaps(*this); });
}

void CharacterTextFeedbackViewModel::ShowNext() {
  if (_waiting.empty())
    return EventProxy::OnUpdate.RemoveListener(Engine::Bind<&CharacterTextFeedbackViewModel::ShowNext>(this));
  const auto first = std::ranges::find_if(_waiting, [this](const auto& item) { return HasRoom(item); });
  if (first == _waiting.end()) return;
  FeedbackQueueItem next = std::move(*first);
  _waiting.erase(first);
  next.Context.LeftAnimation = _isLeftAnimation;
  const auto instance = SceneObjectPool::GetObjectFromPool(next.Look->Owner());
  instance->SetParent(next.Parent->Owner(), /*keepWorldPlace=*/false);
  // The newest text appears at the bottom of the upper row or at the top of the lower one, so that the others don't
  // move when the oldest one disappears.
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

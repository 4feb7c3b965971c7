#include "source/Features/Rewards/Screen/RewardAnchors.h"

#include <algorithm>

#include "engine/core/Time.h"

namespace Quib {

DESCRIBE(UIRewardPositionReference, Engine::UiComponent, _rewardType);
DESCRIBE(UIRewardFollowReference, Engine::UiComponent, FollowId, _type);
DESCRIBE(UIRewardCard, Engine::UiComponent, startPoint, middlePoint, gridPoint, enableGridObject, goToGrid, GlobalSpace,
         smoothTime);

// ---- Places

static std::vector<Engine::Ref<UIRewardPositionReference>>& Places() {
  static std::vector<Engine::Ref<UIRewardPositionReference>> places;
  return places;
}

void UIRewardPositionReference::HandleCreation() {
  std::erase_if(Places(), [](const auto& place) { return !place; });
  Places().emplace_back(this);
}

Engine::Ref<Engine::UiRect> UIRewardPositionReference::Find(UIRewardType type) {
  const auto found = std::ranges::find_if(Places(), [&](const auto& place) { return place && place->Compare(type); });
  return found == Places().end() ? nullptr : &(*found)->GetRect();
}

// ---- What follows the places

void UIRewardFollowReference::SetType(UIRewardType type) {
  _type = type;
  UpdateReference();
}

void UIRewardFollowReference::UpdateReference() {
  if (auto place = UIRewardPositionReference::Find(_type)) _followRectTransform = place;
}

void UIRewardFollowReference::HandleFrame() {
  if (!_followRectTransform) UpdateReference();
  if (_followRectTransform) {
    Owner().SetPosition(_followRectTransform->Owner().Position());
  } else {
    GetRect().AnchoredPosition = {0, 750};
  }
}

// ---- The card

Engine::Vector2 UIRewardCard::PositionOf(const Engine::UiRect& rect) const {
  if (!GlobalSpace) return rect.AnchoredPosition;
  const Engine::Vector3 position = rect.Owner().Position();
  return {position.X, position.Y};
}
void UIRewardCard::MoveTo(Engine::Vector2 position) {
  if (GlobalSpace) {
    Owner().SetPosition({position.X, position.Y, 0});
  } else {
    GetRect().AnchoredPosition = position;
  }
}

void UIRewardCard::HandleEnable() {
  enableGridObject = false;
  if (startPoint) MoveTo(PositionOf(*startPoint));
}

void UIRewardCard::HandleFrame() {
  constexpr float maxSpeed = 2000;
  if (!startPoint || !middlePoint || !gridPoint) return;
  gridPoint->Owner().SetActive(enableGridObject);
  const Engine::Vector2 target = PositionOf(goToGrid ? *gridPoint : *middlePoint), now = PositionOf(GetRect());
  const float delta = Engine::Time::Delta();
  MoveTo({Engine::SmoothDamp(now.X, target.X, _currentVelocityX, smoothTime, delta, maxSpeed),
          Engine::SmoothDamp(now.Y, target.Y, _currentVelocityY, smoothTime, delta, maxSpeed)});
}

void UIRewardCard::HandleDisable() {
  if (gridPoint) gridPoint->Owner().SetActive(false);
  gridPoint = _defaultGridPoint;
}

}  // namespace Quib

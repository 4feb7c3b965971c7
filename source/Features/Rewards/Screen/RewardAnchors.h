#pragma once

#include "engine/ui/UiRect.h"
#include "source/Game/TopBar/TopBarMessages.h"

// The places to which rewards fly when they are revealed: their counters, the middle of the screen, the place of a
// character.
namespace Quib {

// Marks the place for one kind of reward.
class UIRewardPositionReference : public Engine::UiComponent {
 public:
  UIRewardType RewardType() const { return _rewardType; }
  bool Compare(UIRewardType type) const { return _rewardType == type; }
  void HandleCreation() override;
  static Engine::Ref<Engine::UiRect> Find(UIRewardType type);  // if there are several, the one that was created first

 private:
  UIRewardType _rewardType = UIRewardType::Gold;
  DESCRIBED(UIRewardPositionReference)
};

// Follows the place for its kind of reward, or else the one that it had before. Without any it waits above the screen.
class UIRewardFollowReference : public Engine::UiComponent {
 public:
  std::string FollowId;  // names this object for its owner: "start", "end"
  UIRewardType Type() const { return _type; }
  void SetType(UIRewardType type);
  void UpdateReference();
  void HandleEnable() override { UpdateReference(); }
  void HandleFrame() override;

 private:
  UIRewardType _type = UIRewardType::Gold;
  Engine::Ref<Engine::UiRect> _followRectTransform;
  DESCRIBED(UIRewardFollowReference)
};

// A card that glides from its start to the middle, and on to its place in the grid. Animations steer it.
class UIRewardCard : public Engine::UiComponent {
 public:
  Engine::Ref<Engine::UiRect> startPoint, middlePoint, gridPoint;
  bool enableGridObject = false, goToGrid = false, GlobalSpace = false;
  float smoothTime = 0.3f;

  void HandleCreation() override { _defaultGridPoint = gridPoint; }
  void HandleEnable() override;
  void HandleFrame() override;
  void HandleDisable() override;

 private:
  Engine::Vector2 PositionOf(const Engine::UiRect& rect) const;
  void MoveTo(Engine::Vector2 position);

  float _currentVelocityX = 0, _currentVelocityY = 0;
  Engine::Ref<Engine::UiRect> _defaultGridPoint;
  DESCRIBED(UIRewardCard)
};

}  // namespace Quib

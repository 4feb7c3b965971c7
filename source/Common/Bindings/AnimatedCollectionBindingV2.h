#pragma once

#include <memory>
#include <unordered_map>

#include "source/Common/Bindings/AnimatedCollectionBinding.h"

namespace Quib {

class AnimatedCollectionContext;
struct RewardScreenBackgroundClickMessage;

// Shows the items one after the other, as an AnimatedCollectionContext says. A tap on the screen's background skips the
// animation.
class AnimatedCollectionBindingV2 : public CollectionBinding {
 public:
  std::string AnimatorTrigger = "item_in";
  std::vector<TriggerAnimatorData> TriggerAnimatorsOnFinish;  // at once, whatever their delays

  void HandleEnable() override;
  void HandleDisable() override;
  void SetValue(const Engine::Any& value) override;
  void ResetValues();

 private:
  void UpdateItemsToShow(bool rescale);
  void Rescale(Engine::SceneObject& item);
  Engine::Routine StartAnimationsCoroutine(float waitTimeInSecondsToStart);
  void StopAnimateCoroutine();
  void DisplayNextItem();
  void TriggerAnimator();
  void OnBackgroundClick(const RewardScreenBackgroundClickMessage& message);

  bool _getAnimatorOnChildren = false;                      // or on the item itself alone
  std::vector<Engine::Ref<Engine::Animator>> _itemsToShow;  // null: an item without one
  size_t _itemDisplayedIndex = 0;                           // of the next item
  bool _isFinished = false;                                 // the end of this run was reported
  std::shared_ptr<AnimatedCollectionContext> _context;
  Engine::RoutineHandle _animateCoroutine;

  // The original sizes of the items, because items are reused.
  std::unordered_map<Engine::Ref<Engine::SceneObject>, Engine::Vector3> _originalScales;
  std::unordered_map<Engine::Ref<Engine::SceneObject>, Engine::Vector2> _originalSizes;
  DESCRIBED(AnimatedCollectionBindingV2)
};

}  // namespace Quib

#pragma once

#include <string>
#include <vector>

#include "source/Common/Bindings/CollectionBinding.h"

namespace Engine {
struct Animator;
}

namespace Quib {

// A trigger that fires when all items are there; once in the binding's life.
struct TriggerAnimatorData {
  bool triggered = false;
  Engine::Ref<Engine::Animator> Animator;
  float delay = 0;  // seconds
  std::string Trigger;

  void Fire();
  RECORD(TriggerAnimatorData)
};

// Shows the items one after the other, at most one in each frame. Each new value and each activation starts from the
// beginning. An AnimatedCollectionList may continue where the last one was. It has its own interval, and is notified of
// each element.
class TimedCollectionBinding : public CollectionBinding {
 public:
  float InitialDelay = 0, Interval = 0.13f;  // seconds
  std::vector<TriggerAnimatorData> TriggerAnimatorsOnFinish;

  void HandleEnable() override;
  void HandleFrame() override;
  void SetValue(const Engine::Any& value) override;
  void ResetValues();

 private:
  virtual void DisplayItem(Engine::SceneObject& item) = 0;
  void UpdateItemsToShow();
  void RevealNext();
  void TriggerAnimators();

  std::vector<Item> _itemsToShow;
  Engine::Any _container;  // the last value, if it was an AnimatedCollectionList
  bool _initialized = false;
  size_t _itemDisplayedIndex = 0;  // of the next item
  float _timeCounter = 0;
  DESCRIBED(TimedCollectionBinding)
};

// Shows each item with a trigger of its animator.
class AnimatedCollectionBinding : public TimedCollectionBinding {
 public:
  std::string AnimatorTrigger = "item_in";

 private:
  void DisplayItem(Engine::SceneObject& item) override;
  DESCRIBED(AnimatedCollectionBinding)
};

}  // namespace Quib

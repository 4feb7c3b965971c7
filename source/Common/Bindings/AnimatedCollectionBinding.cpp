#include "source/Common/Bindings/AnimatedCollectionBinding.h"

#include "engine/animation/Animator.h"
#include "source/Common/Util/AnimatedCollectionList.h"

namespace Quib {

DESCRIBE(TriggerAnimatorData, void, triggered, Animator, delay, Trigger);
DESCRIBE(TimedCollectionBinding, CollectionBinding, InitialDelay, Interval, TriggerAnimatorsOnFinish);
DESCRIBE(AnimatedCollectionBinding, TimedCollectionBinding, AnimatorTrigger);

void TriggerAnimatorData::Fire() {
  triggered = true;
  if (Animator) Animator->SetTrigger(Trigger);
}

void TimedCollectionBinding::HandleEnable() {
  CollectionBinding::HandleEnable();
  ResetValues();
  UpdateItemsToShow();
}

void TimedCollectionBinding::SetValue(const Engine::Any& value) {
  CollectionBinding::SetValue(value);
  const auto* list = value.As<IAnimatedCollectionList>();
  _container = list ? value : Engine::Any();
  if (!list || list->ForceRestartAnimation) ResetValues();
  if (list) Interval = list->Interval;
  UpdateItemsToShow();
}

void TimedCollectionBinding::ResetValues() {
  _timeCounter = 0;
  _itemDisplayedIndex = 0;
  _initialized = false;
}

void TimedCollectionBinding::UpdateItemsToShow() {
  _itemsToShow = ItemsInUse();
  _initialized = !_itemsToShow.empty();
}

void TimedCollectionBinding::HandleFrame() {
  if (!_initialized) return;
  _timeCounter += Engine::Time::Delta();
  if (_itemDisplayedIndex < _itemsToShow.size()) RevealNext();
  if (_itemDisplayedIndex >= _itemsToShow.size()) TriggerAnimators();
}

void TimedCollectionBinding::RevealNext() {
  const float wait = _itemDisplayedIndex == 0 ? InitialDelay : Interval;
  if (_timeCounter < wait) return;
  _timeCounter -= wait;
  const size_t index = _itemDisplayedIndex++;
  if (const Item item = _itemsToShow[index]) DisplayItem(item->Owner());
  const Engine::Any container = _container;  // copied, because a listener may set another value
  const auto* list = container.As<IAnimatedCollectionList>();
  if (!list || !list->OnRevealItem) return;
  const Engine::Any elements = list->Elements();
  if (index < elements.Count()) list->OnRevealItem(elements[index]);
}

void TimedCollectionBinding::TriggerAnimators() {
  bool isWaiting = false;
  for (TriggerAnimatorData& data : TriggerAnimatorsOnFinish) {
    if (!data.triggered && data.delay <= _timeCounter) data.Fire();
    isWaiting |= !data.triggered;
  }
  _initialized = isWaiting;
}

void AnimatedCollectionBinding::DisplayItem(Engine::SceneObject& item) {
  if (const auto animator = item.Find<Engine::Animator>()) animator->SetTrigger(AnimatorTrigger);
}

}  // namespace Quib

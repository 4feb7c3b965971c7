#include "source/Common/Bindings/AnimatedCollectionBindingV2.h"

#include "engine/animation/Animator.h"
#include "engine/ui/UiRect.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Bindings/AnimatedCollectionContext.h"
#include "source/Common/Bindings/RewardScreenMessages.h"
#include "source/Common/ViewModels/BindingTemplateItem.h"

namespace Quib {

DESCRIBE(AnimatedCollectionBindingV2, CollectionBinding, AnimatorTrigger, TriggerAnimatorsOnFinish,
         _getAnimatorOnChildren);

using ClickMessage = RewardScreenBackgroundClickMessage;

void AnimatedCollectionBindingV2::HandleEnable() {
  CollectionBinding::HandleEnable();
  ResetValues();
  UpdateItemsToShow(false);
  Morvent::MessageRouter::AddListener<ClickMessage>(
      Engine::Bind<&AnimatedCollectionBindingV2::OnBackgroundClick>(this));
}

void AnimatedCollectionBindingV2::HandleDisable() {
  CollectionBinding::HandleDisable();
  StopAnimateCoroutine();
  Morvent::MessageRouter::RemoveListener<ClickMessage>(
      Engine::Bind<&AnimatedCollectionBindingV2::OnBackgroundClick>(this));
}

void AnimatedCollectionBindingV2::SetValue(const Engine::Any& value) {
  CollectionBinding::SetValue(value);
  if (value.IsNone()) return;
  if (auto context = value.TryShare<AnimatedCollectionContext>()) {
    _context = std::move(context);
  } else if (const auto* item = value.As<BindingTemplateItem<std::shared_ptr<AnimatedCollectionContext>>>()) {
    _context = item->Context;
  } else {
    ResetValues();
  }
  if (_context && _context->ForceRestartAnimation) ResetValues();
  UpdateItemsToShow(true);
}

void AnimatedCollectionBindingV2::ResetValues() {
  _itemDisplayedIndex = 0;
  _isFinished = false;
}

void AnimatedCollectionBindingV2::UpdateItemsToShow(bool rescale) {
  const std::vector<Item> items = ItemsInUse();
  if (items.empty()) return;
  _itemsToShow.clear();
  for (const Item& item : items) {
    const Engine::SceneObject& object = item->Owner();
    _itemsToShow.push_back(_getAnimatorOnChildren ? object.FindBelow<Engine::Animator>()
                                                  : object.Find<Engine::Animator>());
    if (rescale && _context && _itemsToShow.back()) Rescale(_itemsToShow.back()->Owner());
  }
  StopAnimateCoroutine();
  _animateCoroutine = Morvent::EventProxy::StartCoroutine(
      StartAnimationsCoroutine(_context ? _context->WaitInSecondsToStartAnimation : 0));
}

void AnimatedCollectionBindingV2::Rescale(Engine::SceneObject& item) {
  const float factor = _context->ScaleMultiplier;
  item.SetLocalScale(_originalScales.try_emplace(item, item.LocalScale()).first->second * factor);
  const auto parent = item.Parent();
  const auto rect = parent ? parent->Find<Engine::UiRect>() : nullptr;
  if (!rect) return;
  const Engine::Vector2 size = _originalSizes.try_emplace(parent, rect->Size()).first->second * factor;
  rect->SetSize(0, size.X);
  rect->SetSize(1, size.Y);
}

// Runs on the frame driver, because a value may arrive while the binding's object is inactive.
Engine::Routine AnimatedCollectionBindingV2::StartAnimationsCoroutine(float waitTimeInSecondsToStart) {
  co_await Engine::Seconds(waitTimeInSecondsToStart);
  while (_itemDisplayedIndex < _itemsToShow.size()) {
    DisplayNextItem();
    co_await Engine::RealSeconds(_context ? _context->Interval : 0);
  }
  if (!_isFinished) TriggerAnimator();
}

void AnimatedCollectionBindingV2::StopAnimateCoroutine() { Morvent::EventProxy::StopCoroutine(_animateCoroutine); }

void AnimatedCollectionBindingV2::DisplayNextItem() {
  const size_t index = _itemDisplayedIndex++;
  _isFinished = false;
  if (const auto animator = _itemsToShow[index]) animator->SetTrigger(AnimatorTrigger);
  if (const auto context = _context; context && index < context->Elements.Count()) {
    context->OnRevealItem.Raise(context->Elements[index]);
  }
}

void AnimatedCollectionBindingV2::TriggerAnimator() {
  _isFinished = true;
  for (TriggerAnimatorData& data : TriggerAnimatorsOnFinish) {
    if (!data.triggered) data.Fire();
  }
  if (const auto context = _context) context->OnFinishAllAnimations.Raise();
}

void AnimatedCollectionBindingV2::OnBackgroundClick(const RewardScreenBackgroundClickMessage&) {
  if (_animateCoroutine.IsRunning() && _context) std::shared_ptr(_context)->SkipAllAnimations();
}

}  // namespace Quib

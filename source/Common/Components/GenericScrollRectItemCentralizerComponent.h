#pragma once

#include <optional>

#include "engine/ui/ScrollView.h"

namespace Quib {

struct BundleAssetSetMessage;

// Opens a list at its top, and scrolls smoothly to the important item, until the player drags the list.
class ScrollRectItemCentralizer : public Engine::Component {
 public:
  void HandleCreation() override;
  void HandleEnable() override;
  void HandleDisable() override;
  void HandleLateFrame() override;

  // Screens may call it, too: after their own animation, or for a button. Then the list scrolls even if the player has
  // dragged it.
  void MoveToHighlightPosition();
  void MoveToInitialPosition();
  void CancelMove();
  void RestoreScrollMovement(), RestrictScrollMovement();  // by controls and clips: beyond the list's ends, or not

 protected:
  virtual Engine::Ref<Engine::SceneObject> FindItem() const = 0;  // null: the list stays where it is

 private:
  Engine::Routine CenterItem();
  void GlideTo(Engine::Vector3 target);
  void OnBundleAssetSet(const BundleAssetSetMessage&);

  float _scrollAnimationTime = 0.15f;       // seconds
  float _listBindingDelayInSeconds = 0.3f;  // until the items exist
  Engine::Ref<Engine::ScrollView> ScrollItems;
  Engine::Vector3 _initialPosition, _currentScrollVelocity;  // of the content
  std::optional<Engine::Vector3> _targetPosition, _previousLocalPosition;
  bool _autoMoveScroll = false;
  DESCRIBED(ScrollRectItemCentralizer)
};

// The list's class derives from it and says which item: class RewardCentralizer : public Generic…<RewardViewModel>.
// It is described with the plain base.
template <class T>
class GenericScrollRectItemCentralizerComponent : public ScrollRectItemCentralizer {
 protected:
  virtual bool Evaluate(const T& item) const = 0;  // the first one counts

  Engine::Ref<Engine::SceneObject> FindItem() const final {
    for (T* item : this->Owner().template FindAllBelow<T>()) {
      if (Evaluate(*item)) return item->Owner();
    }
    return nullptr;
  }
};

}  // namespace Quib

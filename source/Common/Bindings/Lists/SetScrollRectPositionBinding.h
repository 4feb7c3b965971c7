#pragma once

#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct ScrollView;
struct SizeFitter;
}  // namespace Engine

namespace Quib {

class PooledScrollableBindingBase;

// Scrolls a row of cards from its left end until the card of the given item rests at a place, or the row ends.
class SetScrollRectPositionBinding : public Binding {
 public:
  void HandleEnable() override;
  void HandleDestruction() override;
  void SetValue(const Engine::Any& value) override;  // an item that the list shows
  void StartScrollToObject(bool reset);
  void StopScrollToObject();

 private:
  bool FindCurrentCardPosition(float& position) const;
  void MoveScrollPosition(float difference);
  void SetScrollPosition(float position);
  float ScrollPosition() const;
  void TakeOver();
  float WidthInWorld() const;
  Engine::Routine ScrollToObject();

  Engine::Ref<PooledScrollableBindingBase> _scrollableBinding;
  Engine::Ref<Engine::ScrollView> _scrollRect;
  Engine::Ref<Engine::SizeFitter> _contentSizeFitter;  // on only while the row scrolls
  Engine::Ref<Engine::SceneObject> _inputBlocker;      // on only while the row scrolls; may be missing
  float _targetPosition = 2;                           // from left to right, in the world
  Engine::Ref<Engine::SceneObject> _targetPlace;       // in its stead: on a screen of any size
  float _ItemCyclesPerFrame = 1;                       // the longest step, in items

  Engine::Any _item;
  Engine::RoutineHandle _scrollCoroutine;
  bool _isScrolling = false;
  std::string _movementTypeBkp;  // of the scroll view, given back at the end
  bool _inertiaBkp = false;
  DESCRIBED(SetScrollRectPositionBinding)
};

}  // namespace Quib

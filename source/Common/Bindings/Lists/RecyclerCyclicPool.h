#pragma once

#include <vector>

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// The elements of a recycling list as a ring: the template itself and copies of it. They are used in the order of the
// list, forwards or backwards. So an element that leaves the window at one end comes back at the other.
class RecyclerCyclicPool {
 public:
  RecyclerCyclicPool(ViewModel& elementTemplate, Engine::SceneObject& parent);
  RecyclerCyclicPool(const RecyclerCyclicPool&) = delete;
  ~RecyclerCyclicPool();  // the template stays, hidden: the list may come back to it

  void UpdatePoolLength(int32_t length);  // elements that are left over are hidden and kept
  int32_t Length() const { return _length; }
  ViewModel& GetNext();      // the element that shows the start of the window
  ViewModel& GetPrevious();  // the element that shows its end

 private:
  std::vector<Engine::Ref<ViewModel>> _elements;  // the first element is the template
  Engine::Ref<ViewModel> _blank;  // of elements with lists: the template shows its own ones, which copies must not have
  Engine::Ref<Engine::SceneObject> _parent;
  int32_t _length = 0;
  int32_t _currentIndex = -1;  // of the element that shows the end of the window
};

}  // namespace Quib

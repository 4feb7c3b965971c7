#include "source/Common/Bindings/Lists/RecyclerCyclicPool.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "source/Common/Bindings/ListBinding.h"
#include "source/Common/Bindings/Lists/RecyclerListBinding.h"

namespace Quib {

static bool HasLists(const Engine::SceneObject& element) {
  return !element.FindAllBelow<RecyclerListBinding>(true).empty() || !element.FindAllBelow<ListBinding>(true).empty();
}

RecyclerCyclicPool::RecyclerCyclicPool(ViewModel& elementTemplate, Engine::SceneObject& parent)
    : _elements{elementTemplate}, _parent(parent) {
  if (!HasLists(elementTemplate.Owner())) return;
  _blank = Engine::Copy(elementTemplate, parent);
  _blank->Owner().SetActive(false);
}

RecyclerCyclicPool::~RecyclerCyclicPool() {
  if (_blank) Engine::Destroy(_blank->Owner());
  for (size_t i = 1; i < _elements.size(); ++i) {
    if (_elements[i]) Engine::Destroy(_elements[i]->Owner());
  }
  if (_elements[0]) _elements[0]->Owner().SetActive(false);
}

void RecyclerCyclicPool::UpdatePoolLength(int32_t length) {
  length = std::max(length, 0);
  if (std::exchange(_length, length) != length) _currentIndex = -1;
  if (std::ssize(_elements) < length) _elements.resize(size_t(length));
  for (int32_t i = 0; i < std::ssize(_elements); ++i) {
    Engine::Ref<ViewModel>& element = _elements[size_t(i)];
    if (i < length && !element) {
      element = Engine::Copy(_blank ? _blank : _elements[0], _parent);
    } else if (i >= length && element) {
      element->Owner().SetActive(false);
    }
  }
}

ViewModel& RecyclerCyclicPool::GetNext() {
  _currentIndex = (_currentIndex + 1) % _length;
  return *_elements[size_t(_currentIndex)];
}

ViewModel& RecyclerCyclicPool::GetPrevious() {
  ViewModel& element = *_elements[size_t(_currentIndex)];
  _currentIndex = (_currentIndex + _length - 1) % _length;
  return element;
}

}  // namespace Quib

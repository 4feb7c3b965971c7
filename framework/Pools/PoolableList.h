/*
 * Keeps copies of a template in a vector and shows as many as requested. SetActiveCount drops
 * destroyed entries, uses the leading items, creates what is lacking and hides the rest. Hidden
 * items stay in the list, so its size can exceed the active count. The in-use mark that
 * Instantiate searches for is stored in each item's PoolableComponent.
 */
#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "engine/core/Error.h"
#include "framework/Pools/PoolableComponent.h"

namespace Morvent {

// A list of copies of a template. Surplus copies are hidden and reused later.
template <class T = Engine::Component>
class PoolableList : public std::vector<Engine::Ref<T>> {
 public:
  Engine::Ref<Engine::SceneObject> Parent;
  Engine::Ref<T> Template;
  bool WorldPositionStaysWhenInstantiating = false;

  virtual ~PoolableList() = default;

  // With 5 items and a count of 3, items 0 to 2 are used and items 3 and 4 hidden. With 2 items
  // and a count of 4, two are added.
  void SetActiveCount(int32_t desiredCount) {
    if (desiredCount < 0) {
      throw Engine::ArgumentError(std::to_string(desiredCount) + " is not a valid value for desiredCount",
                                  "desiredCount");
    }
    std::erase(*this, nullptr);  // destroyed with their scene
    auto count = size_t(desiredCount);
    for (size_t i = 0; i < std::min(count, this->size()); ++i) Use(*(*this)[i]);
    while (this->size() < count) Instantiate();
    for (size_t i = count; i < this->size(); ++i) Dispose(*(*this)[i]);
  }
  // An override must still set the in-use mark. Otherwise Instantiate would pick the same item
  // again and the loop in SetActiveCount would not end.
  virtual void Use(T& item) { PoolableComponent::SetUsing(item.Owner(), true); }
  virtual void Dispose(T& item) { PoolableComponent::SetUsing(item.Owner(), false); }

  // Authored data contains the template for new items, never the items themselves.
  void SetAuthored(const Engine::Any& data) {
    Engine::FromAny(data["Parent"], Parent);
    Engine::FromAny(data["Template"], Template);
    Engine::FromAny(data["WorldPositionStaysWhenInstantiating"], WorldPositionStaysWhenInstantiating);
  }
  Engine::Any Authored() const {
    return Engine::ValueMap{{"Parent", Parent},
                            {"Template", Template},
                            {"WorldPositionStaysWhenInstantiating", WorldPositionStaysWhenInstantiating}};
  }
  void CopyAuthored(const PoolableList& original, const Engine::CopyMap& map) {
    Engine::CopyValue(original.Parent, Parent, map);
    Engine::CopyValue(original.Template, Template, map);
    WorldPositionStaysWhenInstantiating = original.WorldPositionStaysWhenInstantiating;
  }

 protected:
  T& Instantiate() {  // reuses a hidden copy or creates one
    for (const auto& item : *this) {
      if (item->Owner().template Require<PoolableComponent>().IsUsing) continue;
      Use(*item);
      return *item;
    }
    T& item = Engine::Copy(*Template, Parent);
    if (WorldPositionStaysWhenInstantiating) {
      item.Owner().SetPosition(Template->Owner().Position());
      item.Owner().SetRotation(Template->Owner().Rotation());
    }
    // Activates the copy even if an override of Use doesn't.
    item.Owner().SetActive(true);
    Use(item);
    this->push_back(item);
    return item;
  }
};

}  // namespace Morvent

#pragma once

#include <unordered_map>

#include "engine/ui/UiRect.h"
#include "framework/Pools/PoolableList.h"
#include "source/Features/BattleView/Stage/ISceneObject.h"

namespace Quib {

// Copies of a template, one over each fighter, at the place where the fighter stands when the copy is created: bars,
// target buttons, areas for texts.
template <class T>
class FighterTags : public Morvent::PoolableList<T> {
 public:
  // `offset` begins at the fighter's feet, in units of the scene. Returns null if the fighter already has a copy, or if
  // there is no fighter.
  T* Add(const Engine::Ref<ISceneObject>& fighter, Engine::Vector3 offset = {}) {
    if (!fighter || Of(fighter)) return nullptr;
    T& tag = this->Instantiate();
    _tags[fighter] = tag;
    auto& rect = *tag.Owner().template Find<Engine::UiRect>();
    const auto place = this->Parent->template Find<Engine::UiRect>()->FromScreen(fighter->GetScreenPosition(offset));
    if (place) rect.Owner().SetLocalPosition({place->X, place->Y, 0});
    return &tag;
  }
  T* Of(const Engine::Ref<ISceneObject>& fighter) const {  // null if there is none
    const auto found = _tags.find(fighter);
    return found == _tags.end() || !found->second ? nullptr : &*found->second;
  }
  void Clear() {
    _tags.clear();
    for (const Engine::Ref<T>& tag : *this) {
      if (tag) Engine::Destroy(tag->Owner());
    }
    this->clear();
  }

 private:
  std::unordered_map<Engine::Ref<ISceneObject>, Engine::Ref<T>> _tags;
};

}  // namespace Quib

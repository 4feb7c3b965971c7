#pragma once

#include "source/Features/Characters/Figures/CharacterObjectFactoryBase.h"

namespace Quib {

// The single character that a screen shows: always the one that was requested last. It is removed with the screen:
//   _character.Show(*_factory, id, FigurePlace::OnPodium(_figure), _factory->UILayer());
class ShownCharacter : public Engine::Object {
 public:
  using Handle = CharacterObjectFactoryBase::Handle;

  // Removes the previous character at once. `shown` is called as by BuildCharacter, but only for the last call.
  void Show(CharacterObjectFactoryBase& factory, const std::string& characterId, const FigurePlace& place,
            int32_t layer, int32_t skin = 0, Engine::Callback<void(const Handle&)> shown = {});
  void Clear();

  bool IsCurrent(const std::string& characterId, int32_t skin) const;  // the character shows or is loading
  Engine::Ref<Engine::SceneObject> Instance() const;                   // null until the character shows
  Engine::Ref<Engine::Animator> Animator() const;                      // null, too, if the character doesn't move

 private:
  int32_t _skin = 0;
  Handle _figure;
  bool _isSeen = false;
};

}  // namespace Quib

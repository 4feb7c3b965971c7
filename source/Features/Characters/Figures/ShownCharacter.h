#pragma once

#include "source/Features/Characters/Figures/CharacterObjectFactoryBase.h"

namespace Quib {

// The character that a screen shows: alone, and always the one asked for last. He goes with the screen:
//   _character.Show(*_factory, id, FigurePlace::OnPodium(_figure), _factory->UILayer());
class ShownCharacter : public Engine::Object {
 public:
  using Handle = CharacterObjectFactoryBase::Handle;

  // The one before goes at once. `shown` as with BuildCharacter, for the one asked for last alone.
  void Show(CharacterObjectFactoryBase& factory, const std::string& characterId, const FigurePlace& place,
            int32_t layer, int32_t skin = 0, Engine::Callback<void(const Handle&)> shown = {});
  void Clear();

  bool IsAskedFor(const std::string& characterId, int32_t skin) const;  // the character stands here, or is on his way
  Engine::Ref<Engine::SceneObject> Instance() const;                    // none until he is seen
  Engine::Ref<Engine::Animator> Animator() const;                       // none, too, if the character doesn't move

 private:
  int32_t _skin = 0;
  Handle _figure;
  bool _isSeen = false;
};

}  // namespace Quib

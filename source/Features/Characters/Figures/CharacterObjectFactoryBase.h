#pragma once

#include <optional>

#include "engine/core/Error.h"
#include "source/Features/Characters/Figures/CharacterInstanceHandle.h"
#include "source/Features/Characters/Figures/EyeAnimationPairOverrideController.h"

namespace Engine {
struct Camera;
}

namespace Quib {

// Where a character stands in a scene.
struct FigurePlace {
  Engine::Ref<Engine::SceneObject> ObjectParent;  // at its origin, turned like it. None: he stays when scenes change
  std::optional<Engine::Vector3> LocalScale;      // none: as his template has it
  Engine::Ref<Engine::Camera> Camera;             // set: his head goes before it, where his model marks one

  // In the interface, where a unit is a pixel: on the podium of the kit's `figure`, below its child Figure.
  static FigurePlace OnPodium(const Engine::Ref<Engine::SceneObject>& figure) {
    return {figure, Engine::Vector3{160, 160, 160}, {}};
  }
};

// Puts characters into scenes. An heir says only what is special on its screen.
class CharacterObjectFactoryBase : public Engine::Object {
 public:
  using Handle = std::shared_ptr<CharacterInstanceHandle>;

  // The scene objects' layers for models: of the interface, of the characters' own cameras.
  static int32_t UILayer();
  static int32_t CharacterLayer();

  // The character is hidden until he is ready; then `shown` hears of him, in a later frame. Null: he can't be had.
  // Whoever lets go of the handle before hears nothing. Skin 0: the one that the player's character wears. Without an
  // id ArgumentError.
  Handle BuildCharacter(const std::string& characterId, Engine::Callback<void(const Handle&)> shown,
                        const FigurePlace& place, int32_t layer, int32_t skin = 0);

 protected:
  // The character stands in his place, hidden. Once `ready` is called, he is seen; after he is freed that does nothing.
  virtual void ProcessInstance(CharacterInstanceHandle& figure, Engine::Callback<void()> ready);
  // For heirs: he gets the clips and eyes of that part of the game, if there are any, and then is ready.
  static void OverrideAnimations(CharacterInstanceHandle& figure, EAnimationContext context,
                                 Engine::Callback<void()> ready);
  // For heirs whose characters walk: units a second. Not called for whom nobody knows how he walks.
  static void FindWalkSpeed(const std::string& characterId, Engine::Callback<void(float)> found);

 private:
  void HandleTemplate(const Handle& figure, const AssetHandleRef& loaded,
                      const Engine::Callback<void(const Handle&)>& shown, const FigurePlace& place, int32_t layer);
};

}  // namespace Quib

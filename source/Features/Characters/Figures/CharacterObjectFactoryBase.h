#pragma once

#include <optional>

#include "engine/core/Error.h"
#include "source/Features/Characters/Figures/CharacterInstanceHandle.h"
#include "source/Features/Characters/Figures/EyeAnimationPairOverrideController.h"

namespace Engine {
struct Camera;
}

namespace Quib {

// The place of a character in a scene.
struct FigurePlace {
  Engine::Ref<Engine::SceneObject> ObjectParent;  // null: the character stays when scenes change
  std::optional<Engine::Vector3> LocalScale;      // no value: the template's own
  Engine::Ref<Engine::Camera> Camera;             // if set, the head is placed before it, where the model marks one

  // In the interface, where a unit is a pixel: on the podium of the kit's `figure`, whose child Figure is passed.
  static FigurePlace OnPodium(const Engine::Ref<Engine::SceneObject>& figure) {
    return {figure, Engine::Vector3{160, 160, 160}, {}};
  }
};

// Puts characters into scenes. Derived classes add only what is special on their screens.
class CharacterObjectFactoryBase : public Engine::Object {
 public:
  using Handle = std::shared_ptr<CharacterInstanceHandle>;

  // Layers for models: in the interface, and in front of the characters' own cameras.
  static int32_t UILayer();
  static int32_t CharacterLayer();

  // The character is hidden until it is ready; then `shown` is called, but never before this function returns. It gets
  // null if the character can't be loaded. It isn't called if the handle is released before. Skin 0 is the one that the
  // player's character has. An empty id throws an ArgumentError.
  Handle BuildCharacter(const std::string& characterId, Engine::Callback<void(const Handle&)> shown,
                        const FigurePlace& place, int32_t layer, int32_t skin = 0);

 protected:
  // The character is in its place, but hidden. Calling `ready` shows it; after it is freed, `ready` does nothing.
  virtual void ProcessInstance(CharacterInstanceHandle& figure, Engine::Callback<void()> ready);
  // True if the character stands where its template was saved, and not at the origin of its place.
  virtual bool KeepsPlaceOfTemplate() const { return false; }
  // For derived classes: applies the animations for that part of the game, if there are any, and then calls `ready`.
  static void OverrideAnimations(CharacterInstanceHandle& figure, EAnimationContext context,
                                 Engine::Callback<void()> ready);
  // For characters that walk: their speed in units a second. `found` isn't called if it is unknown.
  static void FindWalkSpeed(const std::string& characterId, Engine::Callback<void(float)> found);

 private:
  void HandleTemplate(const Handle& figure, const AssetHandleRef& loaded,
                      const Engine::Callback<void(const Handle&)>& shown, const FigurePlace& place, int32_t layer);
};

}  // namespace Quib

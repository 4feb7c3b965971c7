#pragma once

#include "source/Features/Characters/Figures/ShownCharacter.h"

namespace Quib {

struct RequestLoadCharModelMessage;
struct RequestUnloadCharModelMessage;

// The character on a card of the store. The store shows one at a time: of all cards only that one has its figure active,
// and so hears who is to be shown.
class CharacterRenderTextureCameraManager : public Engine::Component {
 public:
  void HandleEnable() override;
  void HandleDisable() override;

 private:
  void OnLoadCharRenderTexture(const RequestLoadCharModelMessage& message);
  void OnUnloadCharRenderTexture(const RequestUnloadCharModelMessage&);
  void Clear();
  Engine::Routine CycleAnimation();

  ShownCharacter _character;
  Engine::Ref<Engine::SceneObject> characterTransform;  // on which he stands; none: the component's own object
  std::string cycleAnimationTrigger = "unlock", specialAnimationTrigger = "special";
  float cycleAnimationTime = 10;
  DESCRIBED(CharacterRenderTextureCameraManager)
};

}  // namespace Quib

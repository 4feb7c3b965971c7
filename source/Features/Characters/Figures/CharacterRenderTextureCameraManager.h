#pragma once

#include "source/Features/Characters/Figures/ShownCharacter.h"

namespace Quib {

struct RequestLoadCharModelMessage;
struct RequestUnloadCharModelMessage;

// The character on a card of the store. Only one card at a time has its figure active and shows a character: the others
// are disabled and don't receive the message.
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
  Engine::Ref<Engine::SceneObject> characterTransform;  // where the character stands; null: the component's own object
  std::string cycleAnimationTrigger = "unlock", specialAnimationTrigger = "special";
  float cycleAnimationTime = 10;
  DESCRIBED(CharacterRenderTextureCameraManager)
};

}  // namespace Quib

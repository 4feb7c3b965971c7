#pragma once

#include "source/Common/ViewModels/Binding.h"
#include "source/Features/Characters/EvolutionModel.h"
#include "source/Features/Characters/Figures/ShownCharacter.h"

namespace Quib {

// A component that draws a figure of its own way, below the binding that shows him.
struct ILockableFigure {
  virtual ~ILockableFigure() = default;
  virtual void ShowLocked(bool isLocked) = 0;  // again whenever another figure stands there
};

// Shows a character in one of his skins, as long as its object is active: a CharacterSkinInfo.
class CharacterSkinBinding : public Binding {
 public:
  void HandleEnable() override;
  void HandleDisable() override;
  void SetValue(const Engine::Any& value) override;

 private:
  void Show();
  void UpdateLook();
  void SetLoading(bool isLoading);

  Engine::Ref<Engine::SceneObject> LoadingObject, CharacterParent;  // none: nothing; the binding's own object
  Engine::Ref<Engine::Camera> LocalCamera;                          // before which he stands; none: on a podium
  bool CharacterLayer = false;                                      // else that of the interface
  CharacterSkinInfo _skinInfo;
  ShownCharacter _figure;
  DESCRIBED(CharacterSkinBinding)
};

}  // namespace Quib

#pragma once

#include "source/Common/ViewModels/Binding.h"
#include "source/Features/Characters/EvolutionModel.h"
#include "source/Features/Characters/Figures/ShownCharacter.h"

namespace Quib {

// A component that changes the look of the figure below a CharacterSkinBinding.
struct ILockableFigure {
  virtual ~ILockableFigure() = default;
  virtual void ShowLocked(bool isLocked) = 0;  // called for each new figure, too
};

// Shows the character of a CharacterSkinInfo while its object is active.
class CharacterSkinBinding : public Binding {
 public:
  void HandleEnable() override;
  void HandleDisable() override;
  void SetValue(const Engine::Any& value) override;

 private:
  void Show();
  void UpdateLook();
  void SetLoading(bool isLoading);

  Engine::Ref<Engine::SceneObject> LoadingObject, CharacterParent;  // null: none; the binding's own
  Engine::Ref<Engine::Camera> LocalCamera;  // the character stands in front of it; null: on a podium
  bool CharacterLayer = false;              // false: the interface's layer
  CharacterSkinInfo _skinInfo;
  ShownCharacter _figure;
  DESCRIBED(CharacterSkinBinding)
};

}  // namespace Quib

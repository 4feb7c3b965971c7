#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "engine/render/Renderer.h"
#include "engine/ui/UiRect.h"

namespace Morvent {

// Components that change the material of the renderer on their object. Without a renderer they do nothing.

// Passes unscaled time to a shader, which therefore also runs while the game is paused. Affects all users of the
// material.
struct UnscaledTimeMaterialParameter : Engine::Component {
  std::string ParameterName = "_UnscaledTime";
  void HandleLateFrame() override;

 private:
  std::vector<Engine::Ref<Engine::Material>> _materials;  // those of the first frame
  Engine::NameId _parameterId;
  DESCRIBED(UnscaledTimeMaterialParameter)
};

// Gives the renderer a copy of its material: its own, or one shared by all that had the same material.
struct InstantiateMaterial : Engine::Component {
  bool ShareBetweenObjects = false;
  void HandleCreation() override;

 private:
  using Copies = std::unordered_map<Engine::Ref<Engine::Material>, Engine::Ref<Engine::Material>>;
  static Copies InstancedMaterials;
  DESCRIBED(InstantiateMaterial)
};

// Fades a mesh with the interface around it.
struct CopyCanvasGroupAlphaToMeshRenderer : Engine::Component {
  Engine::Ref<Engine::CanvasGroup> CopyThisCanvas;  // empty: the nearest one above
  std::string MaterialProperty;                     // the name of a colour
  void HandleCreation() override;
  void HandleFrame() override;

 private:
  Engine::Ref<Engine::Material> _materialToModify;
  DESCRIBED(CopyCanvasGroupAlphaToMeshRenderer)
};

}  // namespace Morvent

#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "engine/render/Renderer.h"
#include "engine/ui/UiRect.h"

namespace Morvent {

// Components that change what the renderer beside them draws with. Without one they do nothing.

// Tells a shader the time that goes on while the game stands still. All who share the material see it.
struct UnscaledTimeMaterialParameter : Engine::Component {
  std::string ParameterName = "_UnscaledTime";
  void HandleLateFrame() override;

 private:
  std::vector<Engine::Ref<Engine::Material>> _materials;  // the materials of the first frame
  Engine::NameId _parameterId;
  DESCRIBED(UnscaledTimeMaterialParameter)
};

// Gives the renderer a copy of its material, its own or one for all who began with the same.
struct InstantiateMaterial : Engine::Component {
  bool ShareBetweenObjects = false;
  void HandleCreation() override;

 private:
  using Copies = std::unordered_map<Engine::Ref<Engine::Material>, Engine::Ref<Engine::Material>>;
  static Copies InstancedMaterials;
  DESCRIBED(InstantiateMaterial)
};

// Lets a mesh fade with the interface around it.
struct CopyCanvasGroupAlphaToMeshRenderer : Engine::Component {
  Engine::Ref<Engine::CanvasGroup> CopyThisCanvas;  // none: the nearest above
  std::string MaterialProperty;                     // a colour
  void HandleCreation() override;
  void HandleFrame() override;

 private:
  Engine::Ref<Engine::Material> _materialToModify;
  DESCRIBED(CopyCanvasGroupAlphaToMeshRenderer)
};

}  // namespace Morvent

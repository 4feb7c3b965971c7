#include "framework/Components/Unused/MaterialComponents.h"

#include "engine/core/Time.h"
#include "framework/Messaging/DebugMessenger.h"

namespace Morvent {

DESCRIBE(UnscaledTimeMaterialParameter, Engine::Component, ParameterName);
DESCRIBE(InstantiateMaterial, Engine::Component, ShareBetweenObjects);
DESCRIBE(CopyCanvasGroupAlphaToMeshRenderer, Engine::Component, CopyThisCanvas, MaterialProperty);

void UnscaledTimeMaterialParameter::HandleLateFrame() {
  if (_materials.empty()) {
    auto renderer = Owner().Find<Engine::Renderer>();
    if (!renderer) return;
    _materials = renderer->SharedMaterials;
    _parameterId = ParameterName;
  }
  for (const auto& material : _materials) {
    if (material) material->Set(_parameterId, float(Engine::Time::UnscaledNow()));
  }
}

InstantiateMaterial::Copies InstantiateMaterial::InstancedMaterials;

void InstantiateMaterial::HandleCreation() {
  auto renderer = Owner().Find<Engine::Renderer>();
  if (!renderer || renderer->SharedMaterials.empty() || !renderer->SharedMaterials[0]) return;
  auto& material = renderer->SharedMaterials[0];
  if (!ShareBetweenObjects) {
    material = Engine::CopyAsset(material);
    return;
  }
  auto& copy = InstancedMaterials[material];
  if (!copy) copy = Engine::CopyAsset(material);
  material = copy;
}

void CopyCanvasGroupAlphaToMeshRenderer::HandleCreation() {
  auto renderer = Owner().Find<Engine::Renderer>();
  if (!renderer || renderer->SharedMaterials.empty()) return;
  _materialToModify = renderer->Materials()[0];
  if (!CopyThisCanvas) CopyThisCanvas = Owner().FindAbove<Engine::CanvasGroup>();
  if (!CopyThisCanvas) {
    DebugMessenger::LogWarning("[Awake] Couldn't find a canvas to copy.", this);
    SetEnabled(false);
  } else if (!_materialToModify || !_materialToModify->Has(MaterialProperty)) {
    DebugMessenger::LogWarningFormat(this, "[Awake] Material does not have a property named \"{0}\".",
                                     MaterialProperty);
    SetEnabled(false);
  } else {
    HandleFrame();
  }
}

void CopyCanvasGroupAlphaToMeshRenderer::HandleFrame() {
  if (!_materialToModify || !CopyThisCanvas) return;
  auto color = _materialToModify->Get<Engine::Color>(MaterialProperty);
  color.A = CopyThisCanvas->Alpha;
  _materialToModify->Set(MaterialProperty, color);
}

}  // namespace Morvent

/*
 * Writes keywords and, on request, a pivot's matrices into the global shader properties when the
 * component is enabled or disabled.
 */
#include "source/Features/BattleView/Stage/Unused/EnableShaderKeywordHelper.h"

#include "engine/render/Material.h"

namespace Quib {

DESCRIBE(EnableShaderKeywordHelper, Engine::Component, _shaderKeywords, _enableKeywords, _setGlobalMatrix, _pivot);

void EnableShaderKeywordHelper::EnableShaderKeyword(const std::string& name) {
  Engine::Properties::Global().Set(name, true);
}
void EnableShaderKeywordHelper::DisableShaderKeyword(const std::string& name) {
  Engine::Properties::Global().Set(name, false);
}

void EnableShaderKeywordHelper::ApplyValues() const {
  for (const std::string& keyword : _shaderKeywords) {
    _enableKeywords ? EnableShaderKeyword(keyword) : DisableShaderKeyword(keyword);
  }
  UpdatePivotGlobalMatrix();
}
// Sets the keywords to false even if _enableKeywords is false; earlier global values aren't
// restored.
void EnableShaderKeywordHelper::DisableValues() const {
  for (const std::string& keyword : _shaderKeywords) DisableShaderKeyword(keyword);
  UpdatePivotGlobalMatrix();
}

// Takes the matrices at the time of the call, so a pivot that moves later needs another one.
// Without a pivot, the former global values stay.
void EnableShaderKeywordHelper::UpdatePivotGlobalMatrix() const {
  if (!_setGlobalMatrix || !_pivot) return;
  const Engine::Matrix4 localToWorld = _pivot->LocalToWorld();
  Engine::Properties::Global().Set("_WorldToLocalReference", localToWorld.Inverse());
  Engine::Properties::Global().Set("_LocalToWorldReference", localToWorld);
}

}  // namespace Quib

#pragma once

#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"

namespace Quib {

// While enabled, sets its keywords for all shaders, with the position of its pivot. A keyword is a global shader value.
class EnableShaderKeywordHelper : public Engine::Component {
 public:
  static void EnableShaderKeyword(const std::string& name);
  static void DisableShaderKeyword(const std::string& name);  // even if other objects have enabled it, too

  void HandleEnable() override { ApplyValues(); }
  void HandleDisable() override { DisableValues(); }
  void ApplyValues() const;
  void DisableValues() const;
  void UpdatePivotGlobalMatrix() const;

 private:
  std::vector<std::string> _shaderKeywords;
  bool _enableKeywords = true;  // false: disables the keywords
  bool _setGlobalMatrix = false;
  Engine::Ref<Engine::SceneObject> _pivot;
  DESCRIBED(EnableShaderKeywordHelper)
};

}  // namespace Quib

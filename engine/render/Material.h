#pragma once

#include "engine/render/Texture.h"

namespace Engine {

struct Properties {  // float, int32, Color, Vector4, Matrix4, Ref<Texture> by name
  bool Has(NameId name) const;
  template <class T>
  T Get(NameId name) const;          // unset: the shader's default, else T()
  void Set(NameId name, Any value);  // a property the shader does not list: ignored
  static Properties& Global();       // shader values for everything
};
struct Shader : DataAsset {
  std::map<std::string, Any> Defaults;
  static Ref<Shader> Find(std::string_view name);
};  // without any listed it has every property
struct Material : DataAsset, Properties {
  Ref<Engine::Shader> Shader;
  std::set<std::string> Keywords;
};  // main texture: "_MainTex"; CopyAsset copies

}  // namespace Engine

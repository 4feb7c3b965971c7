#pragma once

#include <map>
#include <set>
#include <string>

#include "engine/render/Texture.h"

namespace Engine {

// Material values by name, in files {"_Color": "#FFD700", "_MainTex": "Assets/…"}.
struct PropertyValues {
  std::map<NameId, Any> Known;
  void SetAuthored(const Any& data);
  Any Authored() const;
  void CopyAuthored(const PropertyValues& original, const CopyMap& map);
};

// Shader parameters by name: float, int32, Color, Vector4, Matrix4 or Ref<Texture>.
struct Properties {
  bool Has(NameId name) const { return !Find(name).IsNone(); }
  template <class T>
  T Get(NameId name) const {  // T() if unset
    Any value = Find(name);
    return value.IsNone() ? T() : FromAny<T>(value);
  }
  void Set(NameId name, Any value) { Values.Known[name] = std::move(value); }
  static Properties& Global();  // applies to all shaders
  PropertyValues Values;

 private:
  Any Find(NameId name) const;
};

struct Shader : DataAsset {
  static Ref<Shader> Find(std::string_view name);
  DESCRIBED(Shader)
};

// A shader with its parameters; the main texture is "_MainTex". Copy it with CopyAsset.
struct Material : DataAsset, Properties {
  Ref<Engine::Shader> Shader;
  std::set<std::string> Keywords;
  DESCRIBED(Material)
};

}  // namespace Engine

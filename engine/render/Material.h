#pragma once

#include <map>
#include <set>
#include <string>

#include "engine/render/Texture.h"

namespace Engine {

// Values by name, in files {"_Color": "#FFD700", "_MainTex": "Assets/…"}.
struct PropertyValues {
  std::map<NameId, Any> Known;
  void SetAuthored(const Any& data);
  Any Authored() const;
  void CopyAuthored(const PropertyValues& original, const CopyMap& map);
};

// What a shader is given: float, int32, Color, Vector4, Matrix4, Ref<Texture>, by name.
struct Properties {
  bool Has(NameId name) const { return !Find(name).IsNone(); }
  template <class T>
  T Get(NameId name) const {  // unset: T()
    Any value = Find(name);
    return value.IsNone() ? T() : FromAny<T>(value);
  }
  void Set(NameId name, Any value) { Values.Known[name] = std::move(value); }
  static Properties& Global();  // shader values for everything
  PropertyValues Values;

 private:
  Any Find(NameId name) const;
};

struct Shader : DataAsset {
  static Ref<Shader> Find(std::string_view name);
  DESCRIBED(Shader)
};

// A shader with values; the main texture is "_MainTex". CopyAsset copies.
struct Material : DataAsset, Properties {
  Ref<Engine::Shader> Shader;
  std::set<std::string> Keywords;
  DESCRIBED(Material)
};

}  // namespace Engine

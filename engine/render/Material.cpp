#include "engine/render/Material.h"

#include "engine/assets/Resources.h"
#include "engine/core/Frame.h"

namespace Engine {

DESCRIBE(Shader, DataAsset);
DESCRIBE(Material, DataAsset, Shader, Keywords, Values);

// Reads a value; a text that isn't a colour names a texture.
static Any Value(const Any& data) {
  if (data.Is<std::string>()) {
    if (data.ToText().starts_with('#')) return FromAny<Color>(data);
    return FromAny<Ref<Texture>>(data);
  }
  if (data.Count() == 4) return FromAny<Vector4>(data);
  return data;
}

void PropertyValues::SetAuthored(const Any& data) {
  Known.clear();
  for (const auto& [name, value] : data.Get<ValueMap>()) Known[NameId(name)] = Value(value);
}

Any PropertyValues::Authored() const {
  ValueMap values;
  for (const auto& [name, value] : Known) values[std::to_string(name.Hash)] = value;
  return values;
}

void PropertyValues::CopyAuthored(const PropertyValues& original, const CopyMap&) { Known = original.Known; }

Any Properties::Find(NameId name) const {
  auto found = Values.Known.find(name);
  return found == Values.Known.end() ? Any() : found->second;
}

static Properties _global;
static const ApplicationPart _part(ApplicationPart::Phase::Scenes, nullptr, [] { _global.Values.Known.clear(); });
Properties& Properties::Global() { return _global; }

Ref<Shader> Shader::Find(std::string_view name) {
  return dynamic_cast<Shader*>(AssetSearch::Find(name, WantedAsset::Of<Shader>()));
}

}  // namespace Engine

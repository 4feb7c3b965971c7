#pragma once

#include <string>
#include <vector>

#include "engine/assets/DataAsset.h"

namespace Engine {
struct Font;
struct Material;
}  // namespace Engine

namespace Quib {

// Replaces one of the fonts in the screens, for a language whose letters it lacks.
struct TextMeshFontMapping {
  std::string OriginalFont;
  Engine::Ref<Engine::Font> ReplacementFontAsset;
  std::vector<Engine::Ref<Engine::Material>> FontMaterials;  // the styles of the original font, recreated
  RECORD(TextMeshFontMapping)
};
struct TextMeshFontMapped {  // font or material may be missing
  Engine::Ref<Engine::Font> FontAsset;
  Engine::Ref<Engine::Material> FontMaterial;
};

// The replacement fonts for a language that needs them.
struct ExoticTextMeshFontMapping : Engine::DataAsset {
  std::vector<TextMeshFontMapping> Mapping;
  float OutlineMultiplier = 1;

  Engine::Ref<Engine::Font> GetReplacement(std::string_view originalFontName) const;
  // A material replaces another one if their names end alike, as in "Latin - Outline" and "Arabic - Outline".
  TextMeshFontMapped GetReplacementMapped(std::string_view originalFontName, std::string_view originalMatName) const;
  DESCRIBED(ExoticTextMeshFontMapping)
};

// The older form, without styles.
struct FontMapping {
  std::string OriginalFont;
  Engine::Ref<Engine::Font> ReplacementFont, TmpReplacementFont;
  RECORD(FontMapping)
};

}  // namespace Quib

#pragma once

#include <string>
#include <vector>

#include "engine/assets/DataAsset.h"

namespace Engine {
struct Font;
struct Material;
}  // namespace Engine

namespace Quib {

// What stands for one of the fonts that the screens are made with, in a language that it has no letters for.
struct TextMeshFontMapping {
  std::string OriginalFont;
  Engine::Ref<Engine::Font> ReplacementFontAsset;
  std::vector<Engine::Ref<Engine::Material>> FontMaterials;  // the styles of the designed font, made anew
  RECORD(TextMeshFontMapping)
};
struct TextMeshFontMapped {  // font or material may be missing
  Engine::Ref<Engine::Font> FontAsset;
  Engine::Ref<Engine::Material> FontMaterial;
};

// The fonts that stand for the designed ones in a language that needs others.
struct ExoticTextMeshFontMapping : Engine::DataAsset {
  std::vector<TextMeshFontMapping> Mapping;
  float OutlineMultiplier = 1;

  Engine::Ref<Engine::Font> GetReplacement(std::string_view originalFontName) const;
  // A material stands for another when their names end alike, in the style: "Arabic - Blue Outline".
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

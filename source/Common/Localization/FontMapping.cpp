/*
 * Looks up the font, and on request the material, that stands in for a font of the screens. Both
 * lookups compare the original font's name with the entries of Mapping, and a font without an
 * entry gives null.
 */
#include "source/Common/Localization/FontMapping.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "engine/render/Material.h"

namespace Quib {

DESCRIBE(TextMeshFontMapping, void, OriginalFont, ReplacementFontAsset, FontMaterials);
DESCRIBE(ExoticTextMeshFontMapping, Engine::DataAsset, Mapping, OutlineMultiplier);
DESCRIBE(FontMapping, void, OriginalFont, ReplacementFont, TmpReplacementFont);

static constexpr size_t _styleLength = 10;

template <class T>
static const T* FindByFont(const std::vector<T>& mapping, std::string_view fontName) {
  auto found = std::find_if(mapping.begin(), mapping.end(), [&](const T& entry) {
    return Engine::CompareText(entry.OriginalFont, fontName, true) == 0;
  });
  return found == mapping.end() ? nullptr : &*found;
}

Engine::Ref<Engine::Font> ExoticTextMeshFontMapping::GetReplacement(std::string_view originalFontName) const {
  const TextMeshFontMapping* entry = FindByFont(Mapping, originalFontName);
  return entry ? entry->ReplacementFontAsset : nullptr;
}

TextMeshFontMapped ExoticTextMeshFontMapping::GetReplacementMapped(std::string_view originalFontName,
                                                                   std::string_view originalMatName) const {
  // The style is the end of the name, at most ten characters: "Latin - Outline" gives " -
  // Outline", with which "Arabic - Outline" ends, too. A shorter name is taken whole.
  std::string_view style =
      originalMatName.substr(originalMatName.size() - std::min(originalMatName.size(), _styleLength));
  TextMeshFontMapped mapped;
  for (const TextMeshFontMapping& entry : Mapping) {
    if (Engine::CompareText(entry.OriginalFont, originalFontName, true) != 0) continue;
    // Kept even if no material fits. The search then goes on, and a later entry for the same font
    // overwrites it.
    mapped.FontAsset = entry.ReplacementFontAsset;
    for (const Engine::Ref<Engine::Material>& material : entry.FontMaterials) {
      // Every name ends with an empty style, so that one must not match.
      if (style.empty() || !material || !material->Name.ends_with(style)) continue;
      mapped.FontMaterial = material;
      return mapped;
    }
  }
  return mapped;
}

}  // namespace Quib

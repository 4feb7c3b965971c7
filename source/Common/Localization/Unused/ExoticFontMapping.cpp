/*
 * Finds the replacement for a font by the original's name, in a mapping that has no materials.
 */
#include "source/Common/Localization/Unused/ExoticFontMapping.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "engine/render/Material.h"

namespace Quib {

DESCRIBE(ExoticFontMapping, Engine::DataAsset, Mapping);

template <class T>
static const T* FindByFont(const std::vector<T>& mapping, std::string_view fontName) {
  auto found = std::find_if(mapping.begin(), mapping.end(), [&](const T& entry) {
    return Engine::CompareText(entry.OriginalFont, fontName, true) == 0;
  });
  // The first entry for a font counts, later ones are ignored. The pointer is valid only while the
  // mapping stays unchanged.
  return found == mapping.end() ? nullptr : &*found;
}

Engine::Ref<Engine::Font> ExoticFontMapping::GetReplacement(std::string_view originalFontName) const {
  const FontMapping* entry = FindByFont(Mapping, originalFontName);
  // Of the entry's two fonts only this one is used.
  return entry ? entry->TmpReplacementFont : nullptr;
}

}  // namespace Quib

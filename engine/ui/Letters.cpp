#include "engine/ui/Letters.h"

#include <ft2build.h>

#include <unordered_map>

#include "engine/core/Log.h"
#include FT_FREETYPE_H
#include FT_ADVANCES_H

namespace Engine {

static FT_Face Open() {
  static FT_Library library = nullptr;
  FT_Face face = nullptr;
  if (FT_Init_FreeType(&library) != 0 || FT_New_Face(library, Letters::Font, 0, &face) != 0) {
    Log::Warning(std::string("Font not found: ") + Letters::Font + ".");
  }
  return face;
}

float Letters::Advance(char32_t code) {
  static const FT_Face face = Open();
  static std::unordered_map<char32_t, float> known;
  auto [entry, isNew] = known.try_emplace(code);
  const FT_UInt glyph = isNew && face ? FT_Get_Char_Index(face, code) : 0;
  FT_Fixed units = 0;
  if (glyph != 0 && FT_Get_Advance(face, glyph, FT_LOAD_NO_SCALE, &units) == 0) {
    entry->second = float(units) / float(face->units_per_EM);
  }
  return entry->second;
}

}  // namespace Engine

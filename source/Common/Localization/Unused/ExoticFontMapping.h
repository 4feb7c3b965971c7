/*
 * Declares a data asset that holds a list of font mappings and looks up a replacement font by the
 * original font's name.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/assets/DataAsset.h"
#include "source/Common/Localization/FontMapping.h"

namespace Engine {
struct Font;
}  // namespace Engine

namespace Quib {

struct ExoticFontMapping : Engine::DataAsset {
  std::vector<FontMapping> Mapping;
  Engine::Ref<Engine::Font> GetReplacement(std::string_view originalFontName) const;
  DESCRIBED(ExoticFontMapping)
};

}  // namespace Quib

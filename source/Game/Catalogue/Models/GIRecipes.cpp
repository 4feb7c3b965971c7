#include "source/Game/Catalogue/Models/GIRecipes.h"

namespace Quib {

// Levels outside all ranges keep the factor 1. If ranges overlap, the last one counts.
void GIRecipeConsumePotion::Prepare() {
  const bool isDecimal = !Data().FloatIngredientMultiplier.empty();
  _levelMultipliers.clear();
  for (const auto& entry : isDecimal ? Data().FloatIngredientMultiplier : Data().IngredientMultipliers) {
    const int32_t min = std::max<int32_t>(0, entry.LevelRange->MinLevel);
    const int32_t max = std::min<int32_t>(INT16_MAX, entry.LevelRange->MaxLevel);  // levels have 16 bits
    if (max >= int32_t(_levelMultipliers.size())) _levelMultipliers.resize(size_t(max) + 1, 1);
    const double multiplier = isDecimal ? double(entry.MultiplierWithDecimalPrecision) : int32_t(entry.Multiplier);
    for (int32_t level = min; level <= max; ++level) _levelMultipliers[size_t(level)] = multiplier;
  }
}

}  // namespace Quib

#include "source/Battle/DataImport/TargetPhrases.h"

#include "engine/core/Error.h"

namespace Quib::Battle {

ETargetType ParseTargetType(std::string_view content, ETargetType fallbackTargetType) {
  Engine::NotBuilt("ParseTargetType");
}

}  // namespace Quib::Battle

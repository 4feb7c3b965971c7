#include "source/Battle/DataImport/MomentPhrases.h"

#include "engine/core/Error.h"

namespace Quib::Battle {

MomentValidator NewVadovMomentFactory::CreateMomentEvaluator(std::string_view moment, std::string_view momentSubject) {
  Engine::NotBuilt("NewVadovMomentFactory::CreateMomentEvaluator");
}

}  // namespace Quib::Battle

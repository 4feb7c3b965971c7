#include "source/Battle/Model/CharacterStarsData.h"

#include "engine/core/Error.h"

namespace Quib::Battle {

std::string CharacterStarsData::RankDescription() const { Engine::NotBuilt("CharacterStarsData::RankDescription"); }
CharacterStarsData RankStarFragmentsConfig::GetStarsByRank(int32_t rank) {
  Engine::NotBuilt("RankStarFragmentsConfig::GetStarsByRank");
}

}  // namespace Quib::Battle

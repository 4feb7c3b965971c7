#include <algorithm>

#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Model/VadovModel.h"

namespace Quib::Battle {

int32_t VadovValidator::GetRandomIndex(int32_t first, int32_t count) {
  return std::max(std::min(_rngProvider.Next(first, count), count - 1), first);
}

void VadovValidator::UpdateRngProvider() { _rngProvider = Xorshift32Random(_vadovModel.Seed()); }

}  // namespace Quib::Battle

#pragma once

#include <memory>
#include <vector>

#include "source/Common/Util/SharedGuard.h"

namespace Quib {

class ActInfo;
class CampaignInfo;
class ChapterInfo;
class StageInfo;

// Shows the energies for these battles in the top bar, as long as the result is held.
namespace CampaignEnergies {

template <class T>
using Records = std::vector<std::shared_ptr<T>>;

[[nodiscard]] SharedGuard HoldForCampaigns(const Records<CampaignInfo>& campaigns, bool includeGem = true);
[[nodiscard]] SharedGuard HoldForChapters(const Records<ChapterInfo>& chapters, bool includeGem = true);
[[nodiscard]] SharedGuard HoldForActs(const Records<ActInfo>& acts, bool includeGem = true);
[[nodiscard]] SharedGuard HoldForStages(const Records<StageInfo>& stages, bool includeGem = true);

}  // namespace CampaignEnergies

}  // namespace Quib

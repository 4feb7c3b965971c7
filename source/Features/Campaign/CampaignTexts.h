#pragma once

#include <string>

namespace Quib {

class ActInfo;
class GIBaseCampaignItem;
class GIBaseItem;
struct UnlockStatus;

// The keys of what is written on a campaign, or on a part of it.
struct CampaignTexts {
  static std::string TitleKey(const GIBaseItem& item);
  static std::string DescriptionKey(const GIBaseItem& item);
  static std::string WonStages(const ActInfo& act);  // "3/12"
  // Why it is closed, a key or a finished text. "": it is open, or doesn't say.
  static std::string LockDescription(const GIBaseCampaignItem& item, const UnlockStatus& status);
};

}  // namespace Quib

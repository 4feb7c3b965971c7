#pragma once

#include <string>

namespace Quib {

class ActInfo;
class GIBaseCampaignItem;
class GIBaseItem;
struct UnlockStatus;

// Keys and texts for campaigns and their parts.
struct CampaignTexts {
  static std::string TitleKey(const GIBaseItem& item);
  static std::string DescriptionKey(const GIBaseItem& item);
  static std::string WonStages(const ActInfo& act);  // "3/12"
  // Returns the reason why it is closed, as a key or a finished text. "": it is open, or there is no text for the
  // reason.
  static std::string LockDescription(const GIBaseCampaignItem& item, const UnlockStatus& status);
};

}  // namespace Quib

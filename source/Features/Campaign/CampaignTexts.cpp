/*
 * Builds the strings that describe a campaign item: localization keys, an act's count of won
 * stages and the reason for a lock.
 */
#include "source/Features/Campaign/CampaignTexts.h"

#include "source/Common/Util/StringUtils.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Game/Catalogue/LocalizationFacade.h"

namespace Quib {

std::string CampaignTexts::TitleKey(const GIBaseItem& item) {
  return LocalizationFacade::GetLocalizationKey(&item, "TITLE", &item, EAssetType::TitleKey);
}
std::string CampaignTexts::DescriptionKey(const GIBaseItem& item) {
  return LocalizationFacade::GetLocalizationKey(&item, "DESCRIPTION", &item, EAssetType::DescriptionKey);
}
std::string CampaignTexts::WonStages(const ActInfo& act) {
  // The casts hand the formatter two 32-bit integers in place of size types.
  return StringUtils::TryFormat("{0}/{1}", int32_t(act.CountWonStages()), int32_t(act.Stages.size()));
}
std::string CampaignTexts::LockDescription(const GIBaseCampaignItem& item, const UnlockStatus& status) {
  // Several reasons may hold at once, but the text covers just the requirement that the item
  // returns as the first.
  const auto requirement = item.GetFirstUnlockRequirement(status.LockReasons);
  return requirement ? requirement->GetLockDescription() : "";
}

}  // namespace Quib

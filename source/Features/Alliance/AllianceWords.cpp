#include "source/Features/Alliance/AllianceWords.h"

#include "source/Common/Localization/Localized.h"
#include "source/Common/Localization/PlayerText.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

std::string AllianceWords::Name(const std::string& tag, const std::string& name, char between) {
  const std::string shown = PlayerText::Show(EPlayerText::AllianceName, name);
  return tag.empty() ? shown : "[" + PlayerText::Show(EPlayerText::AllianceName, tag) + "]" + between + shown;
}
std::string AllianceWords::Members(int32_t count) {
  return std::to_string(count) + "/" + std::to_string(The<AllianceFacade>()->GetMaxAllianceSize());
}
std::string AllianceWords::Trophies(int32_t sum) { return StringUtils::ToUnitPresentation(std::to_string(sum), 6); }
std::string AllianceWords::Place(int64_t rank) { return rank < 1 ? "-" : std::to_string(rank); }
std::string AllianceWords::MinimumText(int32_t amount) {
  return amount < 1 ? Localized("alliance_setting_none") : std::to_string(amount);
}

}  // namespace Quib

#include "source/Features/Alliance/Bindings/AllianceTexts.h"

#include "engine/core/Text.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/TimeFormat.h"
#include "source/Features/Alliance/AllianceEnumerations.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(AlliancePolicySearchResultTextBinding, TextBinding);
DESCRIBE(AllianceRoleTextBinding, TextBinding);

std::string AgeText(int64_t timestamp, int64_t maxMinutes, const std::string& longAgoKey) {
  const int64_t minutes = (The<GlobalTimeFacade>()->ServerTime() - timestamp) / 60'000;
  if (minutes <= 0) return "";
  if (minutes > maxMinutes) return Localized(longAgoKey);
  return Localized("alliance_requests_receive_time",
                   TimeFormat::FormatAge(int32_t(minutes * 60), *The<LocalizationService>()));
}

static std::string GetLocalizedAlliancePolicySearchResult(EAlliancePolicy policy) {
  const std::string key = "alliance_invite_policy";
  switch (policy) {
    case EAlliancePolicy::Open:
      return Localized(key + "1");
    case EAlliancePolicy::InviteOnly:
      return Localized(key + "2");
    case EAlliancePolicy::UnknownPolicy:
      return Localized(key + "_unknown");
  }
  return Localized(key);
}

void AlliancePolicySearchResultTextBinding::SetValue(const Engine::Any& value) {
  TextBinding::SetValue(GetLocalizedAlliancePolicySearchResult(EAlliancePolicy(value.ToInt())));
}

void AllianceRoleTextBinding::SetValue(const Engine::Any& value) {
  TextBinding::SetValue(GetLocalizedAllianceRole(ERoleInAlliance(value.ToInt())));
}

std::string GetLocalizedAlliancePolicy(EAlliancePolicy policy) {
  switch (policy) {
    case EAlliancePolicy::Open:
      return Localized("alliance_profile_open_join");
    case EAlliancePolicy::InviteOnly:
      return Localized("alliance_profile_request_invite");
    case EAlliancePolicy::UnknownPolicy:
      break;
  }
  return "(invalid invite policy)";
}

std::string GetLocalizedAllianceRole(ERoleInAlliance role) {
  const std::string key = "alliance_members_ranking";
  switch (role) {
    case ERoleInAlliance::Leader:
      return Localized(key + "3");
    case ERoleInAlliance::Coleader:
      return Localized(key + "4");
    case ERoleInAlliance::Officer:
      return Localized(key + "2");
    case ERoleInAlliance::Member:
      return Localized(key + "1");
    case ERoleInAlliance::Requester:
      return Localized(key + "5");
    case ERoleInAlliance::Unknown:
      break;
  }
  return Localized(key);
}

}  // namespace Quib

#include "source/Features/AllianceWars/Enlistment/AllianceWarsMemberItemViewModel.h"

#include "protocol/war_config.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/Util/TimeFormat.h"
#include "source/Features/Alliance/AlliancePlayer.h"
#include "source/Features/Profile/PlayerProfileData.h"
#include "source/Features/Profile/PlayerProfileFacade.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(AllianceWarsMemberItemViewModel, InitializableViewModel, Name, Title, LastActivity, CollectionPower, Level,
         HasTitle, IsEligible, IsNonEligibleHeader);

void AllianceWarsMemberItemViewModel::OnShow() {
  ViewModelOf::OnShow();
  ClearBindings();
  IsNonEligibleHeader = !_data->Member;
  if (!_data->Member) return;
  const AlliancePlayer& member = *_data->Member;
  const auto profiles = The<PlayerProfileFacade>();
  Name = member.Name;
  Level = member.Level;
  Title = profiles->GetTitleById(member.TitleId);
  HasTitle = !Title.Value().empty();
  IsEligible = _data->EligibilityReason == Client::EEligibilityStatus::ELIGIBLE;
  LastActivity = TimeFormat::GetLastTimeFromTimestampFormatted(member.LastActiveTime, *The<GlobalTimeFacade>(),
                                                               *The<LocalizationService>());
  profiles->GetOtherPlayerProfileData(member.Id, _profile.MakeCallback([this](const PlayerProfileData& profile) {
    CollectionPower = StringUtils::ToUnitPresentationCommaOnly(profile.CollectionPower);
  }));
}

void AllianceWarsMemberItemViewModel::OnHide() {
  ViewModelOf::OnHide();
  _profile.Forget();
}

}  // namespace Quib

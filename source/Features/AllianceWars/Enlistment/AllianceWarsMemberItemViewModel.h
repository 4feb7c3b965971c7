#pragma once

#include <memory>

#include "source/Common/Util/LatestResponse.h"
#include "source/Common/ViewModels/ViewModelOf.h"

namespace Quib {

namespace Client {
enum class EEligibilityStatus : int32_t;
}
class AlliancePlayer;

struct AllianceWarsMemberItemData {
  std::shared_ptr<AlliancePlayer> Member;  // null: the row is the header above those who may not fight
  Client::EEligibilityStatus EligibilityReason{};
  bool operator==(const AllianceWarsMemberItemData&) const = default;
};

class AllianceWarsMemberItemViewModel : public ViewModelOf<AllianceWarsMemberItemData> {
 public:
  PropertyBinding<std::string> Name, Title;
  PropertyBinding<std::string> LastActivity;     // how long ago; "": less than a minute
  PropertyBinding<std::string> CollectionPower;  // "" if not known yet
  PropertyBinding<int32_t> Level;
  PropertyBinding<bool> HasTitle, IsEligible, IsNonEligibleHeader;

  void OnShow() override;
  void OnHide() override;

 private:
  LatestResponse _profile;
  DESCRIBED(AllianceWarsMemberItemViewModel)
};

}  // namespace Quib

#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Alliance/AlliancePlayer.h"

namespace Quib {

class AllianceMemberTooltipViewModel;

struct AllianceMemberColorScheme {
  Engine::Color Top3Color, Top3ShadowColor, Top10Color, Top10ShadowColor, Top20Color, OnlineColor, OfflineColor;
  RECORD(AllianceMemberColorScheme)
};

// A member in the list, with their contribution to the alliance's event and when they were last online.
class JoinedAllianceDetailsMemberViewModel : public ViewModelOf<AlliancePlayer> {
 public:
  PropertyBinding<std::string> Name, Title;
  PropertyBinding<int32_t> Level, Trophies, LastEventContribution;
  PropertyBinding<ERoleInAlliance> Role;
  PropertyBinding<bool> HasTitle, RankHasShadow, IsOwnPlayer;
  PropertyBinding<std::string> Rank;  // a text's key, or "-"
  PropertyBinding<Engine::Color> RankColor, RankShadowColor, StatusColor;
  PropertyBinding<std::string> StatusText;

  void SetData(const Engine::Any& data) override;
  void OnHide() override;
  void OnPlayerMemberClicked();

 private:
  void Follow(std::shared_ptr<AlliancePlayer> member);
  void UpdatePlayerDetails(AlliancePlayer& member);
  void ShowRank(const AlliancePlayer& member);
  void ShowStatus(const AlliancePlayer& member);

  AllianceMemberColorScheme _memberColorScheme;
  Engine::Ref<AllianceMemberTooltipViewModel> _tooltip;
  std::shared_ptr<AlliancePlayer> _followed;
  DESCRIBED(JoinedAllianceDetailsMemberViewModel)
};

}  // namespace Quib

#include "source/Features/Alliance/Members/JoinedAllianceDetailsMemberViewModel.h"

#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/TimeFormat.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/Members/AllianceMemberTooltipViewModel.h"
#include "source/Features/Alliance/Profile/ShowPlayerProfile.h"
#include "source/Features/Profile/PlayerProfileFacade.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Row = JoinedAllianceDetailsMemberViewModel;

DESCRIBE(AllianceMemberColorScheme, void, Top3Color, Top3ShadowColor, Top10Color, Top10ShadowColor, Top20Color,
         OnlineColor, OfflineColor);
DESCRIBE(JoinedAllianceDetailsMemberViewModel, InitializableViewModel, Name, Title, Level, Trophies,
         LastEventContribution, Role, HasTitle, RankHasShadow, IsOwnPlayer, Rank, RankColor, RankShadowColor,
         StatusColor, StatusText, OnPlayerMemberClicked, _memberColorScheme, _tooltip);

void Row::SetData(const Engine::Any& data) {
  ViewModelOf::SetData(data);
  Follow(_data);
}
void Row::OnHide() {
  Follow(nullptr);
  ViewModelOf::OnHide();
}

void Row::Follow(std::shared_ptr<AlliancePlayer> member) {
  const auto update = Engine::Bind<&Row::UpdatePlayerDetails>(this);
  if (_followed) _followed->AlliancePlayerUpdated.Remove(update);
  _followed = std::move(member);
  if (!_followed) return;
  _followed->AlliancePlayerUpdated.Add(update);
  UpdatePlayerDetails(*_followed);
}

void Row::UpdatePlayerDetails(AlliancePlayer& member) {
  Name = member.Name;
  Level = member.Level;
  Trophies = member.Trophies;
  Role = member.Role();
  LastEventContribution = member.LastEventContribution;
  IsOwnPlayer = member.Id == AccountSystem::Instance().Owner();
  HasTitle = !member.TitleId.empty();
  Title = HasTitle ? The<PlayerProfileFacade>()->GetTitleById(member.TitleId) : "";
  ShowRank(member);
  ShowStatus(member);
}

void Row::ShowRank(const AlliancePlayer& member) {
  static constexpr Engine::Color none{1, 1, 1, 0};
  const AllianceMemberColorScheme& colors = _memberColorScheme;
  const struct {
    int32_t Count;
    Engine::Color Text, Shadow;
  } ranks[] = {{3, colors.Top3Color, colors.Top3ShadowColor},
               {10, colors.Top10Color, colors.Top10ShadowColor},
               {20, colors.Top20Color, none}};
  const auto rank = std::ranges::find_if(ranks, [&](const auto& top) {
    return member.CurrentEventContribution != 0 && member.ContributionsRank < top.Count;
  });
  const bool hasRank = rank != std::end(ranks);
  Rank = hasRank ? "alliance_player_rank_top_" + std::to_string(rank->Count) : "-";
  RankColor = hasRank ? rank->Text : colors.Top20Color;
  RankShadowColor = hasRank ? rank->Shadow : none;
  RankHasShadow = hasRank && rank->Shadow.A > 0;
}

void Row::ShowStatus(const AlliancePlayer& member) {
  const auto localization = The<LocalizationService>();
  const int64_t seconds = (member.LastActiveTime - The<GlobalTimeFacade>()->ServerTime()) / 1000;
  StatusColor = member.IsOnline() ? _memberColorScheme.OnlineColor : _memberColorScheme.OfflineColor;
  StatusText = member.IsOnline() ? Localized("alliance_chat_online_status")
                                 : TimeFormat::FormatAge(int32_t(seconds), *localization);
}

// A tap on a member who ranks lower opens the menu of actions, on any other member the profile.
void Row::OnPlayerMemberClicked() {
  if (!_followed) return;
  const ERoleInAlliance own = The<AllianceFacade>()->GetPlayerRoleInAlliance();
  if (!_tooltip || own >= _followed->Role()) return ShowPlayerProfile(_followed->Id);
  _tooltip->SetTooltipData({.PlayerId = _followed->Id,
                            .TooltipYPosition = Owner().Position().Y,
                            .OwnRole = own,
                            .PlayerRole = _followed->Role()});
}

}  // namespace Quib

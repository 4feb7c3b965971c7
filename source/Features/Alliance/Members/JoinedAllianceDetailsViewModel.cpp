#include "source/Features/Alliance/Members/JoinedAllianceDetailsViewModel.h"

#include "engine/core/Text.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Downloads/DownloadableAssetHelper.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/AllianceMessages.h"
#include "source/Features/Alliance/AlliancePlayer.h"
#include "source/Features/Alliance/AllianceStates.h"
#include "source/Features/Alliance/AllianceWords.h"
#include "source/Features/Alliance/ChatFacade.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Page = JoinedAllianceDetailsViewModel;
using Morvent::MessageRouter;
using Morvent::UIManager;

DESCRIBE(JoinedAllianceDetailsViewModel, TabElementViewModel, NumberOfPlayers, Players, SortingOptions,
         CurrentSortingOption, ShowLastEventColumn, LastEventIcon, CanAcceptAllianceRequests, HasPendingRequestsToJoin,
         GetCurrentSortingOption, SetCurrentSortingOption, OnRoleInfoClick, OnRequestsClick);

// The sorting options that the player can choose.
static constexpr EAllianceMemberSorting _options[] = {EAllianceMemberSorting::Trophy, EAllianceMemberSorting::Level,
                                                      EAllianceMemberSorting::Role, EAllianceMemberSorting::LastActive};

// ---- While the page is open

void Page::OnTabSelected(const Engine::Any&) {
  if (SortingOptions->empty()) {
    std::vector<std::string> words;
    for (const EAllianceMemberSorting option : _options) {
      words.push_back(Localized("alliance_member_tab_sort_" + Engine::ToLower(std::string(Engine::EnumName(option)))));
    }
    SortingOptions = std::move(words);
  }
  Load();
  The<AllianceFacade>()->OnAllianceDataRefreshed.Add(Engine::Bind<&Page::Load>(this));
  MessageRouter::AddListener<AllianceUpdatedMessage>(Engine::Bind<&Page::HandleUpdated>(this));
  The<ChatFacade>()->OnMemberConnectionChange().Add(Engine::Bind<&Page::ShowOnline>(this));
}
void Page::OnTabUnselected() {
  The<AllianceFacade>()->OnAllianceDataRefreshed.Remove(Engine::Bind<&Page::Load>(this));
  MessageRouter::RemoveListener<AllianceUpdatedMessage>(Engine::Bind<&Page::HandleUpdated>(this));
  The<ChatFacade>()->OnMemberConnectionChange().Remove(Engine::Bind<&Page::ShowOnline>(this));
}

// ---- The members

void Page::Load() {
  const auto alliances = The<AllianceFacade>();
  CanAcceptAllianceRequests = alliances->IsOfficerOrHigherRole();
  HasPendingRequestsToJoin = alliances->HasOpenRequestsToJoin();
  const auto alliance = alliances->PlayerItemAlliance;
  if (!alliance) return;
  NumberOfPlayers = Localized("alliance_members_marker") + AllianceWords::Members(int32_t(alliance->Players.size()));
  DownloadableAssetHelper::DownloadAndFillRawImage(alliance->LastEventIconPath, this, LastEventIcon);
  _players = alliance->Players;
  ShowOnline(The<ChatFacade>()->OnlineMembers());
  ShowPlayers(ERecyclerListBehavior::KeepPositionOnUpdate);
}

// Each member's row listens to its member.
void Page::ShowOnline(const std::set<std::string>& members) {
  for (const auto& member : _players) member->SetIsOnline(members.contains(member->Id));
}

// ---- Their order

void Page::SetSortingOption(EAllianceMemberSorting sorting) {
  CurrentSortingOption = sorting;
  ShowLastEventColumn = sorting == EAllianceMemberSorting::LastEvent;
  ShowPlayers(ERecyclerListBehavior::Reset);
}
void Page::ShowPlayers(ERecyclerListBehavior behavior) {
  SortMembers(_players, CurrentSortingOption);
  Players = RecyclerContext{.Elements = _players, .Behavior = behavior};
}

Engine::Any Page::GetCurrentSortingOption() {
  return int32_t(std::ranges::find(_options, CurrentSortingOption.Value()) - std::begin(_options));
}
void Page::SetCurrentSortingOption(const Engine::Any& option) {
  const auto index = size_t(option.ToInt());
  if (index < std::size(_options)) SetSortingOption(_options[index]);
}

// ---- Buttons

void Page::OnRoleInfoClick() { UIManager::Instance().ChangeState(UIStateConstants::ALLIANCE_ROLE_POPUP); }
void Page::OnRequestsClick() {
  UIManager::Instance().ChangeState(AllianceStates::ALLIANCE_POPUP_REQUEST_LIST,
                                    The<AllianceFacade>()->AllianceRequestsToJoin);
}

}  // namespace Quib

#include "source/Features/Alliance/Profile/AllianceProfilePopupViewModel.h"

#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/AllianceWords.h"
#include "source/Features/Alliance/Bindings/AllianceTexts.h"
#include "source/Features/Alliance/Profile/ShowPlayerProfile.h"
#include "source/Features/Profile/PlayerProfileFacade.h"
#include "source/Game/Screens/InfoButtonFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(AllianceProfilePopupViewModel, ViewModel, AllianceName, AllianceMessage, AllianceId, MemberCount,
         AllianceTrophies, AllianceRank, LeaderLevel, LeaderName, LeaderTitle, MinimumPlayerLevel, MinimumTrophyCount,
         InvitePolicy, JoinButtonLabel, AllianceIcon, AllianceInfoRequestState, JoinButtonInteractable,
         IsTooEarlyToJoin, JoinButtonState, JoinButtonClicked, LeaderProfileClicked);

void AllianceProfilePopupViewModel::SetData(const Engine::Any& data) {
  const auto* id = data.As<std::string>();
  _requestedId = id ? *id : "";
}
void AllianceProfilePopupViewModel::OnShow() {
  ViewModel::OnShow();
  Load();
}
void AllianceProfilePopupViewModel::OnHide() {
  Clear();
  ViewModel::OnHide();
}

// ---- Loading the alliance

void AllianceProfilePopupViewModel::Load() {
  Clear();
  if (_requestedId.empty()) return;
  AllianceInfoRequestState = EAllianceInfoRequestState::Loading;
  The<AllianceFacade>()->FindAllianceById(_requestedId,
                                          _found.MakeCallback([this](const SearchAllianceResult& alliance) {
                                            alliance.IsValidResult ? SetAllianceProfile(alliance) : Clear();
                                          }));
}

void AllianceProfilePopupViewModel::Clear() {
  _found.Forget();
  _offer = {};
  _leaderId.clear();
  ClearBindings();
  AllianceInfoRequestState = EAllianceInfoRequestState::Nothing;
}

void AllianceProfilePopupViewModel::SetAllianceProfile(const SearchAllianceResult& alliance) {
  AllianceName = AllianceWords::Name(alliance.Label, alliance.Name);
  AllianceMessage = alliance.Description;
  AllianceId = Localized("alliance_profile_id") + ": " + alliance.Id;
  AllianceIcon = AllianceFlagSourceAndPaletteAssetIds{alliance.FlagSourceAssetId, alliance.FlagPaletteAssetId};
  MemberCount = AllianceWords::Members(alliance.NumberOfPlayers);
  AllianceTrophies = AllianceWords::Trophies(alliance.PlayerTrophiesSum);
  AllianceRank = AllianceWords::Place(alliance.Rank);
  _leaderId = alliance.LeaderId;
  LeaderLevel = std::to_string(alliance.LeaderLevel);
  LeaderName = alliance.LeaderName;
  LeaderTitle = The<PlayerProfileFacade>()->GetTitleById(alliance.LeaderTitleId);
  MinimumPlayerLevel = std::to_string(alliance.MinimumEntryLevel);
  MinimumTrophyCount = StringUtils::ToUnitPresentationCommaOnly(alliance.MinimumRequiredTrophies);
  _offer = JoinOffer::Of(alliance);
  InvitePolicy = GetLocalizedAlliancePolicy(_offer.Policy);
  SetupJoinButton();
  AllianceInfoRequestState = EAllianceInfoRequestState::Shown;
}

void AllianceProfilePopupViewModel::SetupJoinButton() {
  JoinButtonState = _offer.State;
  JoinButtonLabel = _offer.Label;
  JoinButtonInteractable = _offer.CanBeTapped();
  IsTooEarlyToJoin = _offer.IsTooEarly();
}

// ---- Joining the alliance

void AllianceProfilePopupViewModel::JoinButtonClicked() {
  _offer.Accept(Engine::Bind(this, [this](bool) { HandleStayed(); }));
}
// Called if the player hasn't joined. The reloaded profile shows why, or that a request was sent. If a dialog has
// replaced this popup, it is opened again.
void AllianceProfilePopupViewModel::HandleStayed() {
  if (IsShown()) return Load();
  The<InfoButtonFacade>()->ShowAllianceInfoPopup(_requestedId);
}

void AllianceProfilePopupViewModel::LeaderProfileClicked() { ShowPlayerProfile(_leaderId); }

}  // namespace Quib

#include "source/Features/Profile/Card/PlayerProfileViewModel.h"

#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Localization/PlayerText.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Alliance/Bindings/AllianceTexts.h"
#include "source/Features/Alliance/RoleInAllianceMethods.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Leaderboards/LeaderboardFacade.h"
#include "source/Features/Profile/PlayerProfileBadges.h"
#include "source/Features/Profile/PlayerProfileFacade.h"
#include "source/Features/Profile/ProfileMessages.h"
#include "source/Features/Profile/ProfileStates.h"
#include "source/Features/Raids/MatchmakingEntry.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Badges/InGameNotificationUtils.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Screens/InfoButtonFacade.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::UIManager;

DESCRIBE(PlayerProfileViewModel, BaseProfileViewModel, ActivatorElements, Level, Name, Title, TitleNotification,
         CanEditTitle, CanEditName, HasLeague, HasLeaderboardFeature, LeaderboardPalette, LeagueUnavailableMessage,
         LeagueTitle, LeagueNumber, Trophies, Position, HighestTrophies, HasArenaLeague, HasArenaFeature,
         ArenaLeaderboardPalette, ArenaLeagueUnavailableMessage, ArenaLeagueTitle, ArenaLeagueNumber, Masks,
         ArenaPosition, HighestMasks, CompletedQuests, LatestQuest, IsAllianceLoaded, ShowDefaultFlag, AllianceIcon,
         AllianceName, AllianceRole, CanRecruit, ShowRecruitButton, EnableRecruitButton, ShowInviteFeedback,
         ShowInviteExpires, InviteFeedback, InviteExpiresText, HasCollection, HasLastPvpTeam, HighestPowerCharacterIcon,
         LatestPvpTeam, CollectionPower, HighestCharacterPower, TotalPvpTeamPower, TotalToonsUnlocked,
         OnChangeNamePressed, OnEditTitlePressed, OnClosePressed, OnAllianceFlagPressed, OnRecruitPlayerPressed);

// ---- Lifecycle

void PlayerProfileViewModel::HandleCreation() {
  BaseProfileViewModel::HandleCreation();
  // Soon after a start the card may be there before the leagues and the titles are known.
  The<LeaderboardFacade>()->LeaderboardReadyCallback.Add(Engine::Bind(this, [this] {
    if (_profile) ShowLeagues();
  }));
  Morvent::MessageRouter::AddListener<TitlesReadyMessage>(Engine::Bind<&PlayerProfileViewModel::HandleTitles>(this));
}

void PlayerProfileViewModel::SetData(const Engine::Any& data) {
  _source = data;
  if (!_isEditing) _wayBack = {};
  if (const auto* chosen = data.As<std::pair<std::string, Engine::Callback<void()>>>()) _wayBack = chosen->second;
}

void PlayerProfileViewModel::OnShow() {
  BaseProfileViewModel::OnShow();
  _isEditing = false;
  Load();
}

void PlayerProfileViewModel::OnHide() {
  _invitation.Clear();
  BaseProfileViewModel::OnHide();
}

void PlayerProfileViewModel::HandleDestruction() {
  BaseProfileViewModel::HandleDestruction();
  if (const auto profiles = The<PlayerProfileFacade>()) profiles->ClearCache();
}

// ---- Which player the card shows

void PlayerProfileViewModel::Load() {
  const Engine::Any source = std::exchange(_source, {});
  if (source.IsNone() && _profile) {
    ShowCharacters();  // hidden lists have dropped their content
    return ShowTitleNotification();
  }
  _latestResponse.Forget();
  _raidLook.Dispose();
  _arenaLook.Dispose();
  ClearBindings();
  EnableTutorialBehaviour = TutorialStatus::IsStepActive();
  _profile.reset();
  _playerId = _competitorId = "";
  _isOwn = false;
  if (const auto* bot = source.As<MatchmakingEntry>()) return ShowBot(*bot);

  if (const auto* id = source.As<std::string>()) _playerId = *id;
  if (const auto* chosen = source.As<std::pair<std::string, Engine::Callback<void()>>>()) _playerId = chosen->first;
  if (const auto* competitor = source.As<std::pair<std::string, std::string>>()) {
    _competitorId = competitor->first;
    _playerId = competitor->first + ":" + competitor->second;
  }
  const auto profiles = The<PlayerProfileFacade>();
  _isOwn = profiles->IsOwnPlayerId(_playerId);
  CanEditName = _isOwn;
  CanEditTitle = _isOwn && profiles->HaveTitles();
  const auto callback =
      _latestResponse.MakeCallback([this](const PlayerProfileData& profile) { ApplyProfile(profile); },
                                   [this] { ActivatorElements = EProfilePage::Error; });
  if (_isOwn) return profiles->GetPlayerProfileData(callback, callback);
  profiles->GetOtherPlayerProfileData(_playerId, callback, callback);
}

// A bot is shown in the player's own league.
void PlayerProfileViewModel::ShowBot(const MatchmakingEntry& bot) {
  _playerId = bot.PlayerId;
  const auto leaderboards = The<LeaderboardFacade>();
  const std::string leaderboard = leaderboards->GetLeaderboardId(PlayerFeatureType::Leaderboards);
  ApplyProfile({bot.Name, bot.Level, bot.DefendersList, leaderboards->GetPlayerLeagueId(leaderboard)});
}

void PlayerProfileViewModel::ApplyProfile(const PlayerProfileData& profile) {
  _profile = profile;
  Level = profile.Level;
  Name = profile.Name;
  ShowTitle();
  CompletedQuests = profile.CompletedQuests;
  LatestQuest = profile.LatestQuest;
  ShowAlliance();
  ShowCharacters();
  ShowLeagues();
  ActivatorElements = EProfilePage::Content;
  ShowTitleNotification();
  if (_isOwn) return;
  SetupRecruiting();
  if (!profile.IsBot()) TrackOpening();
}

void PlayerProfileViewModel::TrackOpening() const {
  const std::pair<const char*, std::string> items[] = {
      {"player_name", _profile->Name},      {"player_level", std::to_string(_profile->Level)},
      {"alliance", _profile->AllianceName}, {"collection_power", std::to_string(_profile->CollectionPower)},
      {"number_of_masks", _profile->Masks}, {"number_of_trophies", _profile->TrophiesLabel},
  };
  std::string content;
  for (const auto& [name, value] : items) {
    content += (content.empty() ? "[" : ",") + AnalyticsManager::GetScreenContentItem(name, value);
  }
  AnalyticsManager::TrackOtherPlayerProfileOpen(content + "]");
}

// ---- The shown player's leagues

// One after the other: the look of the second league is loaded when the first one is there.
void PlayerProfileViewModel::ShowLeagues() {
  const auto grouped = [](const std::string& digits) { return StringUtils::ToUnitPresentationCommaOnly(digits); };
  Trophies = grouped(_profile->TrophiesLabel);
  Position = grouped(_profile->Position);
  HighestTrophies = grouped(_profile->HighestTrophies);
  Masks = grouped(_profile->Masks);
  ArenaPosition = grouped(_profile->ArenaPosition);
  HighestMasks = _profile->HighestMasks == "0" ? HIGHEST_MASKS_ZERO_VALUE : grouped(_profile->HighestMasks);
  const LeaguePart raids{PlayerFeatureType::Leaderboards,
                         "player_profile_brawl_league_available_on",
                         "player_profile_not_placed_in_brawl_league",
                         HasLeaderboardFeature,
                         HasLeague,
                         LeagueUnavailableMessage,
                         LeagueTitle,
                         LeagueNumber,
                         LeaderboardPalette,
                         _raidLook};
  const LeaguePart arena{PlayerFeatureType::ArenaTournaments,
                         "player_profile_arena_league_available_on",
                         "player_profile_not_placed_in_arena_league",
                         HasArenaFeature,
                         HasArenaLeague,
                         ArenaLeagueUnavailableMessage,
                         ArenaLeagueTitle,
                         ArenaLeagueNumber,
                         ArenaLeaderboardPalette,
                         _arenaLook};
  ShowLeague(raids, _profile->LeagueId,
             Engine::Bind(this, [this, arena] { ShowLeague(arena, _profile->ArenaLeagueId, {}); }));
}

void PlayerProfileViewModel::ShowLeague(const LeaguePart& part, const std::string& leagueId,
                                        const Engine::Callback<void()>& ended) {
  const bool isOpen = The<InventoryFacade>()->IsPlayerFeatureAvailable(part.Feature);
  part.IsThere = isOpen && !leagueId.empty();
  if (!part.IsThere) {
    part.Unavailable = Localized(isOpen ? part.FallbackKey : part.LockedKey);
    return ended();
  }
  const auto leagues = The<LeaderboardFacade>();
  const auto league = leagues->GetLeague(leagues->GetLeaderboardId(part.Feature), leagueId);
  if (!league) return ended();
  const auto show = [part, ended, name = league->LeagueNameLocalizationKey](const LeaderboardLeagueAssets& assets,
                                                                            const std::string&) {
    part.Title = Localized(StringUtils::TryFormat("leaderboard_banner_{0}", name));
    part.Number = Localized(StringUtils::TryFormat("leaderboard_banner_number_{0}", name));
    part.Look = assets.Pallete;
    part.HasLook = true;
    ended();
  };
  LeaderboardFacade::LoadLeaderboardLeagueAssets(part.Loader, league, Engine::Bind(this, show));
}

// ---- The shown player's alliance and characters

void PlayerProfileViewModel::ShowAlliance() {
  const bool isInAlliance = !_profile->AllianceId.empty();
  ShowDefaultFlag = !isInAlliance;
  if (isInAlliance || _profile->IsBot()) {
    AllianceName = PlayerText::Show(EPlayerText::AllianceName, _profile->AllianceName);
    AllianceRole =
        GetLocalizedAllianceRole(RoleInAllianceMethods::FromTPlayerAllianceRoleIndex(_profile->AllianceRole));
  } else {
    AllianceName = Localized("player_profile_alliance_fallback");
    AllianceRole = "-";
  }
  AllianceIcon = AllianceFlagSourceAndPaletteAssetIds{_profile->AllianceFlagSourceId, _profile->AllianceFlagPaletteId};
  IsAllianceLoaded = true;
}

void PlayerProfileViewModel::ShowCharacters() {
  HasCollection = bool(_profile->HighestPowerGICharacterIcon);
  if (!HasCollection) return;
  HighestPowerCharacterIcon = Characters{_profile->HighestPowerGICharacterIcon};
  CollectionPower = _profile->CollectionPower;
  HighestCharacterPower = _profile->HighestCharacterPower;
  TotalToonsUnlocked = _profile->CollectionCount;
  HasLastPvpTeam = _profile->LatestPvpTeam.has_value();
  if (!HasLastPvpTeam) return;
  LatestPvpTeam = *_profile->LatestPvpTeam;
  TotalPvpTeamPower = _profile->TotalPvpTeamPower;
}

// ---- The player's title

void PlayerProfileViewModel::ShowTitle() {
  Title = _profile->Title.empty() && CanEditTitle ? "player_profile_player_fallback" : _profile->Title;
}

void PlayerProfileViewModel::HandleTitles(const TitlesReadyMessage&) {
  if (!_isOwn || CanEditTitle || !The<PlayerProfileFacade>()->HaveTitles()) return;
  CanEditTitle = true;
  if (!_profile) return;  // the profile's response will contain the title
  _profile->Title = The<PlayerProfileFacade>()->GetTitleById(AccountSystem::Instance().TitleId());
  ShowTitle();
  ShowTitleNotification();
}

// ---- Buttons

void PlayerProfileViewModel::ShowTitleNotification() {
  TitleNotification = InGameNotificationUtils::Badge();
  if (!CanEditTitle) return;
  TitleNotification = InGameNotificationUtils::Format(
      NotificationBadgeManager::Instance().GetNotificationValue<PlayerProfileTitleNotificationBadgeNode>());
  Morvent::MessageRouter::RaiseMessage(UpdateProfileNotificationMessage{});
}

void PlayerProfileViewModel::OnChangeNamePressed() {
  if (!CanEditName) return;
  _isEditing = true;
  UIManager::Instance().ChangeState(ProfileStates::EDIT_PLAYER_NAME);
}
void PlayerProfileViewModel::OnEditTitlePressed() {
  if (!CanEditTitle) return;
  _isEditing = true;
  UIManager::Instance().ChangeState(UIStateConstants::PLAYER_TITLES);
}

void PlayerProfileViewModel::OnAllianceFlagPressed() {
  if (_profile && !_profile->AllianceId.empty()) The<InfoButtonFacade>()->ShowAllianceInfoPopup(_profile->AllianceId);
}

void PlayerProfileViewModel::OnClosePressed() {
  const auto wayBack = std::exchange(_wayBack, {});
  UIManager::Instance().DisableLayer(UILayerConstants::LAYER_ONE);
  wayBack();
}

}  // namespace Quib

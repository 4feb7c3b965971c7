#pragma once

#include "source/Common/Util/LatestResponse.h"
#include "source/Features/Alliance/AllianceFlagSourceAndPaletteAssetIds.h"
#include "source/Features/Leaderboards/LeaderboardLeaguePalleteLoader.h"
#include "source/Features/Profile/Card/BaseProfileViewModel.h"
#include "source/Features/Profile/PlayerProfileData.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

class MatchmakingEntry;
enum class PlayerFeatureType : int32_t;
struct AllianceRecruitmentData;
struct TitlesReadyMessage;

ENUM(EProfilePage, Loading = 0, Content = 1, Error = 2);

// The card of a player, of an opponent or of a bot. Its context is one of these:
//   "" or the player's id
//   an id, and a function that leads back to where the player was chosen
//   an id, and the arena's tournament in which the player is an opponent
//   a MatchmakingEntry
class PlayerProfileViewModel : public BaseProfileViewModel {
 public:
  static constexpr int32_t ALLIANCE_FEATURE_UNLOCK_LEVEL = 10;
  static constexpr int64_t ALLIANCE_INVITE_DEFAULT_EXPIRE_TIME = 86'400'000;  // milliseconds
  static constexpr const char* HIGHEST_MASKS_ZERO_VALUE = "-";

  using Characters = std::vector<PlayerProfileData::Character>;
  using Palette = Engine::Ref<UIPaletteAsset>;

  PropertyBinding<EProfilePage> ActivatorElements;
  PropertyBinding<int32_t> Level;
  PropertyBinding<std::string> Name, Title;
  PropertyBinding<std::vector<std::string>> TitleNotification;
  PropertyBinding<bool> CanEditTitle, CanEditName;

  // The player's league of raids, and that of the arena.
  PropertyBinding<bool> HasLeague, HasLeaderboardFeature;
  PropertyBinding<Palette> LeaderboardPalette;
  PropertyBinding<std::string> LeagueUnavailableMessage, LeagueTitle, LeagueNumber, Trophies, Position, HighestTrophies;
  PropertyBinding<bool> HasArenaLeague, HasArenaFeature;
  PropertyBinding<Palette> ArenaLeaderboardPalette;
  PropertyBinding<std::string> ArenaLeagueUnavailableMessage, ArenaLeagueTitle, ArenaLeagueNumber, Masks, ArenaPosition,
      HighestMasks;

  PropertyBinding<std::string> CompletedQuests, LatestQuest;
  PropertyBinding<bool> IsAllianceLoaded, ShowDefaultFlag;
  PropertyBinding<AllianceFlagSourceAndPaletteAssetIds> AllianceIcon;
  PropertyBinding<std::string> AllianceName, AllianceRole;

  PropertyBinding<bool> CanRecruit, ShowRecruitButton, EnableRecruitButton, ShowInviteFeedback, ShowInviteExpires;
  PropertyBinding<std::string> InviteFeedback, InviteExpiresText;

  PropertyBinding<bool> HasCollection, HasLastPvpTeam;
  PropertyBinding<Characters> HighestPowerCharacterIcon, LatestPvpTeam;
  PropertyBinding<int64_t> CollectionPower, HighestCharacterPower, TotalPvpTeamPower;
  PropertyBinding<int32_t> TotalToonsUnlocked;

  void HandleCreation() override;
  void SetData(const Engine::Any& data) override;
  void ResetData(const Engine::Any& data) override { SetData(data); }
  void OnShow() override;
  void OnTransition() override { Load(); }  // when the card changes from one player to another
  void OnHide() override;
  void HandleDestruction() override;

  void OnChangeNamePressed();
  void OnEditTitlePressed();
  void OnClosePressed();
  void OnAllianceFlagPressed();
  void OnRecruitPlayerPressed();

 private:
  // What the card shows of one of these two leagues.
  struct LeaguePart {
    PlayerFeatureType Feature;
    const char *LockedKey, *FallbackKey;
    PropertyBinding<bool>&IsThere, &HasLook;
    PropertyBinding<std::string>&Unavailable, &Title, &Number;
    PropertyBinding<Palette>& Look;
    LeaderboardLeaguePalleteLoader& Loader;
  };

  void Load();
  void ShowBot(const MatchmakingEntry& bot);
  void ApplyProfile(const PlayerProfileData& profile);
  void ShowLeagues();
  void ShowLeague(const LeaguePart& part, const std::string& leagueId, const Engine::Callback<void()>& ended);
  void ShowAlliance();
  void ShowCharacters();
  void HandleTitles(const TitlesReadyMessage&);
  void ShowTitle();
  void ShowTitleNotification();
  void TrackOpening() const;

  void SetupRecruiting();
  void ShowFeedback(const char* key);
  void ShowInvitation(int64_t expires);
  void Recruit();
  void HandleRecruited(const std::string& playerId, const AllianceRecruitmentData& response);

  Engine::Any _source;  // the context of the player to show next; none: the card stays as it is
  Engine::Callback<void()> _wayBack;
  bool _isEditing = false;  // the name or the titles are being edited, from where the player comes back to the card
  std::string _playerId;
  std::string _competitorId;  // the player's id outside the tournament; "": the card wasn't opened from one
  bool _isOwn = false;
  std::optional<PlayerProfileData> _profile;  // none: not loaded yet
  LatestResponse _latestResponse;
  LeaderboardLeaguePalleteLoader _raidLook, _arenaLook;
  ServerCountdown _invitation{InviteExpiresText, Engine::Bind<&PlayerProfileViewModel::SetupRecruiting>(this),
                              "alliance_disco_player_profile_card_invited_feedback_expiration"};
  DESCRIBED(PlayerProfileViewModel)
};

}  // namespace Quib

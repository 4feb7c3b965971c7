#include "source/Common/Storage/AccountDataProvider.h"

#include "source/Common/Errors/ServiceErrors.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"

namespace Quib {

using enum EPersistentDataKey;
using Preferences = PlayerPrefsPersistenceService;

// ---- Login

std::optional<LoginData> AccountDataProvider::GetLogin() const {
  for (EPersistentDataKey key : {AccountOwner, AccountUserId, AccountUserPass}) {
    if (!Preferences::HasSavedData(key)) return std::nullopt;
  }
  return LoginData{Preferences::GetString(AccountOwner), Preferences::GetString(AccountUserId),
                   Preferences::GetString(AccountUserPass)};
}

void AccountDataProvider::SaveLogin(const LoginData& login, Engine::Callback<void()> success,
                                    Engine::Callback<void(const BaseServiceError&)> failure) {
  if (Preferences::GetString(AccountOwner) != login.Owner) {
    for (EPersistentDataKey key : {AccessToken, PlayerInfoName, PlayerInfoRating, PlayerInfoTitleId, PlayerInfoLevel}) {
      Preferences::DeleteSavedData(key);
    }
    if (Preferences::HasSavedData(AccountOwner)) Forget();
  }
  Preferences::SetString(AccountOwner, login.Owner);
  Preferences::SetString(AccountUserId, login.Login);
  Preferences::SetString(AccountUserPass, login.Password);
  Save();
  if (GetLogin()) {
    success();
  } else {
    failure(ClientError(EServiceErrorGroup::Account, EClientErrorType::SaveInternalError));
  }
}

void AccountDataProvider::SaveAccessToken(const std::string& accessToken) {
  Preferences::SetString(AccessToken, accessToken);
  Save();
}
std::string AccountDataProvider::GetAccessToken() const { return Preferences::GetString(AccessToken); }
bool AccountDataProvider::HasAccessToken() const { return Preferences::HasSavedData(AccessToken); }
void AccountDataProvider::DeleteAccessToken() { Preferences::DeleteSavedData(AccessToken); }

// ---- Player

bool AccountDataProvider::HasSetPlayerName() const { return Preferences::HasSavedData(PlayerNameSet); }
void AccountDataProvider::SavePlayerNameSet() { Preferences::SetInt(PlayerNameSet, 1); }

void AccountDataProvider::SavePlayerInfo(const PlayerInfo& playerInfo) {
  Preferences::SetString(PlayerInfoName, playerInfo.Name);
  Preferences::SetInt(PlayerInfoLevel, playerInfo.Level);
  Preferences::SetInt(PlayerInfoRating, playerInfo.Rating);
  Preferences::SetString(PlayerInfoTitleId, playerInfo.TitleId);
  Save();
}

std::optional<PlayerInfo> AccountDataProvider::GetPlayerInfo() const {
  for (EPersistentDataKey key : {PlayerInfoName, PlayerInfoRating, PlayerInfoTitleId}) {
    if (!Preferences::HasSavedData(key)) return std::nullopt;
  }
  return PlayerInfo{.Name = Preferences::GetString(PlayerInfoName),
                    .Rating = Preferences::GetInt(PlayerInfoRating),
                    .TitleId = Preferences::GetString(PlayerInfoTitleId),
                    .Level = Preferences::GetInt(PlayerInfoLevel)};
}

// ---- All of it

std::vector<void (*)()>& AccountDataProvider::Memories() {
  static std::vector<void (*)()> memories;
  return memories;
}
void AccountDataProvider::Forget() {
  for (auto forget : Memories()) forget();
}

void AccountDataProvider::Save() { Preferences::Save(); }

static constexpr EPersistentDataKey _ofAnAccount[] = {AccountOwner,
                                                      AccountUserId,
                                                      AccountUserPass,
                                                      SocialLogin,
                                                      AccessToken,
                                                      PlayerNameSet,
                                                      PlayerInfoName,
                                                      PlayerInfoRating,
                                                      PlayerInfoTitleId,
                                                      PlayerInfoLevel,
                                                      TutorialCompletedStepsIds,
                                                      TutorialState,
                                                      CoppaSelectedAge,
                                                      AssetBundleVersion,
                                                      DismissedManualClaimCharacters,
                                                      NotificationPermission,
                                                      InterstitialAppearances,
                                                      AssetFileSystemVersion,
                                                      LastAttackers,
                                                      BattleModesBadgeData,
                                                      LeaderboardsBadgeData,
                                                      StoreBadgeData,
                                                      GachaBadgeData,
                                                      PlayerTitles,
                                                      LastActiveZaphEvent,
                                                      ZaphEventBadgeData,
                                                      CrateInjectionBadgeData,
                                                      ArenaEventBadgeData,
                                                      AllianceWarsEventHash,
                                                      AllianceWarsEventFlags,
                                                      StatBoostBadgeData,
                                                      StatBoostBadgeDataV2,
                                                      TutorialOnRailsRecoveryStepKey,
                                                      PendingRegionUnlockAnimations,
                                                      ScheduledGameEnergyNotifications,
                                                      ViewedContextualOffers,
                                                      FtueMarkedAsCompletedInBackend,
                                                      ArenaBattleLogsChanged,
                                                      TeamTabsUnlocked};

void AccountDataProvider::DeleteAll() {
  for (EPersistentDataKey key : _ofAnAccount) Preferences::DeleteSavedData(key);
  Forget();
}

void AccountDataProvider::DeleteAccount(Engine::Callback<void()> success) {
  DeleteAll();
  Save();
  success();
}

}  // namespace Quib

#include "source/Common/Storage/AccountDataProvider.h"

#include "source/Common/Errors/ServiceErrors.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"

namespace Quib {

using enum EPersistentDataKey;

// ---- Login

std::optional<LoginData> AccountDataProvider::GetLogin() const {
  const LoginData login{PlayerPrefsPersistenceService::GetString(AccountOwner),
                        PlayerPrefsPersistenceService::GetString(AccountUserId),
                        PlayerPrefsPersistenceService::GetString(AccountUserPass)};
  return login.IsWhole() ? std::optional(login) : std::nullopt;
}

void AccountDataProvider::SaveLogin(const LoginData& login, Engine::Callback<void()> success,
                                    Engine::Callback<void(const BaseServiceError&)> failure) {
  if (PlayerPrefsPersistenceService::GetString(AccountOwner) != login.Owner) {
    for (EPersistentDataKey key : {AccessToken, PlayerInfoName, PlayerInfoRating, PlayerInfoTitleId, PlayerInfoLevel}) {
      PlayerPrefsPersistenceService::DeleteSavedData(key);
    }
    if (PlayerPrefsPersistenceService::HasSavedData(AccountOwner)) Forget();
  }
  PlayerPrefsPersistenceService::SetString(AccountOwner, login.Owner);
  PlayerPrefsPersistenceService::SetString(AccountUserId, login.Login);
  PlayerPrefsPersistenceService::SetString(AccountUserPass, login.Password);
  Save();
  if (GetLogin()) {
    success();
  } else {
    failure(ClientError(EServiceErrorGroup::Account, EClientErrorType::SaveInternalError));
  }
}

void AccountDataProvider::SaveAccessToken(const std::string& accessToken) {
  PlayerPrefsPersistenceService::SetString(AccessToken, accessToken);
  Save();
}
std::string AccountDataProvider::GetAccessToken() const {
  return PlayerPrefsPersistenceService::GetString(AccessToken);
}
bool AccountDataProvider::HasAccessToken() const { return PlayerPrefsPersistenceService::HasSavedData(AccessToken); }
void AccountDataProvider::DeleteAccessToken() { PlayerPrefsPersistenceService::DeleteSavedData(AccessToken); }

// ---- Player

bool AccountDataProvider::HasSetPlayerName() const {
  return PlayerPrefsPersistenceService::HasSavedData(PlayerNameSet);
}
void AccountDataProvider::SavePlayerNameSet() { PlayerPrefsPersistenceService::SetInt(PlayerNameSet, 1); }

void AccountDataProvider::SavePlayerInfo(const PlayerInfo& playerInfo) {
  PlayerPrefsPersistenceService::SetString(PlayerInfoName, playerInfo.Name);
  PlayerPrefsPersistenceService::SetInt(PlayerInfoLevel, playerInfo.Level);
  PlayerPrefsPersistenceService::SetInt(PlayerInfoRating, playerInfo.Rating);
  PlayerPrefsPersistenceService::SetString(PlayerInfoTitleId, playerInfo.TitleId);
  Save();
}

std::optional<PlayerInfo> AccountDataProvider::GetPlayerInfo() const {
  for (EPersistentDataKey key : {PlayerInfoName, PlayerInfoRating, PlayerInfoTitleId}) {
    if (!PlayerPrefsPersistenceService::HasSavedData(key)) return std::nullopt;
  }
  return PlayerInfo{.Name = PlayerPrefsPersistenceService::GetString(PlayerInfoName),
                    .Rating = PlayerPrefsPersistenceService::GetInt(PlayerInfoRating),
                    .TitleId = PlayerPrefsPersistenceService::GetString(PlayerInfoTitleId),
                    .Level = PlayerPrefsPersistenceService::GetInt(PlayerInfoLevel)};
}

// ---- All of it

std::vector<void (*)()>& AccountDataProvider::Memories() {
  static std::vector<void (*)()> memories;
  return memories;
}
void AccountDataProvider::Forget() {
  for (auto forget : Memories()) forget();
}

void AccountDataProvider::Save() { PlayerPrefsPersistenceService::Save(); }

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
  for (EPersistentDataKey key : _ofAnAccount) PlayerPrefsPersistenceService::DeleteSavedData(key);
  Forget();
}

void AccountDataProvider::DeleteAccount(Engine::Callback<void()> success) {
  DeleteAll();
  Save();
  success();
}

}  // namespace Quib

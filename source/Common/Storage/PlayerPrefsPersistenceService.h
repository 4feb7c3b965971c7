#pragma once

#include <string>
#include <vector>

#include "engine/core/Any.h"
#include "engine/core/Type.h"

namespace Engine {
class Preferences;
}

namespace Quib {

// The entries that the client stores between runs. They are stored by name, never by number.
ENUM(EPersistentDataKey, AccountOwner = 0, AccountUserId = 1, AccountUserPass = 2, AccessToken = 3, PlayerInfoName = 4,
     PlayerInfoRating = 5, PlayerInfoTitleId = 6, ConfigDefaultLanguage = 7, ConfigBattleSpeed = 8,
     TutorialCompletedStepsIds = 9, TutorialState = 10, PlayerNameSet = 11, CoppaSelectedAge = 12,
     AssetBundleVersion = 13, DismissedManualClaimCharacters = 14, EnableSound = 15, EnableNotification = 16,
     SocialLogin = 17, NotificationPermission = 18, DeviceToken = 19, InterstitialAppearances = 20,
     AssetFileSystemVersion = 21, LastAttackers = 22, ClientVersion = 23, BundlesVersion = 24, BundleBaseUrl = 25,
     BattleModesBadgeData = 26, LeaderboardsBadgeData = 27, StoreBadgeData = 28, GachaBadgeData = 29, PlayerTitles = 30,
     LastActiveZaphEvent = 31, ZaphEventBadgeData = 32, CrateInjectionBadgeData = 33, ArenaEventBadgeData = 34,
     AllianceWarsEventHash = 35, AllianceWarsEventFlags = 36, StatBoostBadgeData = 37, StatBoostBadgeDataV2 = 38,
     TutorialOnRailsRecoveryStepKey = 39, PendingRegionUnlockAnimations = 40, ScheduledGameEnergyNotifications = 41,
     ViewedContextualOffers = 42, FtueMarkedAsCompletedInBackend = 43, EnableMusic = 44, EnableSfx = 45,
     PlayerInfoLevel = 46, ArenaBattleLogsChanged = 47, TeamTabsUnlocked = 48, AppleSignInUserId = 49,
     AppleSignInUserName = 50, AppleSignInUserEmail = 51, AppleSignInUserToken = 52, LiveOpsEventAppearances = 53,
     AlphaKestrixAccess = 54, EnableHighPerformance = 55, AppleSignInAuthorizationCode = 56,
     TermsOfServiceAcceptedVersion = 57, GDPRConsent = 58, GDPRInformedValue = 59, TermsofServiceAcceptedTimestamp = 60,
     TermsofServiceSavedToServer = 61);

// A name from the list above, or one that a feature defines. The same text means the same entry.
struct PersistentKey {
  PersistentKey(EPersistentDataKey dataKey) : Name(Engine::EnumName(dataKey)) {}
  PersistentKey(std::string name) : Name(std::move(name)) {}
  PersistentKey(const char* name) : Name(name) {}
  std::string Name;
};

// Keeps the entries of different server environments apart, by a prefix for each.
struct PersistenceServiceHelper {
  static std::string GetKey(const PersistentKey& key);
};

// The device's preferences. Credentials are in their protected part.
struct PlayerPrefsPersistenceService {
  static bool HasSavedData(const PersistentKey& key);
  static void DeleteSavedData(const PersistentKey& key);
  static void Save();  // writes to disk now, not only at the next pause or the end of the game

  static int32_t GetInt(const PersistentKey& key, int32_t defaultValue = 0);
  static void SetInt(const PersistentKey& key, int32_t value);
  static bool GetBool(const PersistentKey& key, bool defaultValue = false);
  static void SetBool(const PersistentKey& key, bool value);
  static std::string GetString(const PersistentKey& key, const std::string& defaultValue = "");
  static void SetString(const PersistentKey& key, const std::string& value);
  static std::vector<std::string> GetStringArray(const PersistentKey& key, char separator);

  template <class T>
  static T GetObject(const PersistentKey& key, T defaultValue = {}) {  // default: also if the entry isn't a T
    try {
      Engine::Any stored = ReadObject(key);
      if (!stored.IsNone()) return Engine::FromAny<T>(stored);
    } catch (const Engine::Error&) {}
    return defaultValue;
  }
  static void SetObject(const PersistentKey& key, const Engine::Any& value);  // none: keeps the stored value

 private:
  static Engine::Preferences& StoreOf(const PersistentKey& key);
  static Engine::Any ReadObject(const PersistentKey& key);
};

}  // namespace Quib

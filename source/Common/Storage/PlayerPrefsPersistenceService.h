#pragma once

#include <string>

#include "engine/core/Type.h"

namespace Quib {

// What the client remembers between runs. Entries are stored by these names, never by the numbers.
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

// Entries of one server environment never mix with another's: its prefix stands before each.
struct PersistenceServiceHelper {
  static std::string GetKey(EPersistentDataKey dataKey);
  static std::string GetKey(const std::string& key);
};

// The device's preferences.
struct PlayerPrefsPersistenceService {
  static int32_t GetInt(EPersistentDataKey dataKey, int32_t defaultValue);
  static void SetInt(EPersistentDataKey dataKey, int32_t value);
};

}  // namespace Quib

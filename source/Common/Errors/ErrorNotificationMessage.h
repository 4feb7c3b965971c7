#pragma once

#include <memory>
#include <string>

#include "client/CallRules.h"
#include "engine/core/Callback.h"
#include "engine/core/Type.h"

namespace Quib {

using Client::EServiceErrorGroup;

ENUM(EErrorSeverity, Info = 0, Warning = 1, Error = 2);

ENUM(EErrorBehaviour, LogWarning = 0, Message = 1, CriticalError = 2, StoreError = 3, NetworkError = 4,
     ExpiredSession = 5, TimeIsUp = 6, AmendableError = 7, NotEnoughEnergy = 8, ForceUpdate = 9,
     BattleCrateNotAvailable = 10, MaintenanceMode = 11, StorageError = 12, CrateAlreadyOpened = 13,
     CrateAlreadyStolen = 14, ZAPHCritical = 15, DEPRECATED_StoreUserCancelled = 16,
     DEPRECATED_StoreExistingPurchasePending = 17, DEPRECATED_StorePaymentDeclined = 18,
     DEPRECATED_StoreProductUnavailable = 19, DEPRECATED_StorePurchasingUnavailable = 20,
     DEPRECATED_StoreSignatureInvalid = 21, DEPRECATED_StoreUnknownError = 22, RecipeIngredientMissing = 23,
     InboxMessageAlreadyExpired = 24, CrateUnderAttack = 25, PlayerOrDeviceBanned = 26, PlayerUnbanned = 27,
     ConnectionLost = 28, RaidInvalidTargets = 500, RaidInternalError = 501, BundleError = 502,
     RaidInvalidBattleDetected = 503, ArenaTournamentNotEnoughResources = 504, ArenaTournamentAlreadySubscribed = 505,
     ArenaTournamentSubscriptionLimitsReached = 506, ArenaTournamentSubscriptionInvalidRequirements = 507,
     ArenaTournamentInvalidPlayerState = 508, ArenaTournamentInvalidPoolState = 509,
     ArenaTournamentRewardAlreadyClaimed = 510, ArenaTournamentRewardException = 511, ArenaTournamentGenericError = 512,
     ArenaTournamentPersistence = 513, ArenaTournamentRedis = 514, ErrorItemRestriction = 515,
     ErrorNotEnoughWarEnergy = 516, AllianceWarsBattleError = 517, IAPError = 518, BattleInvalidPlayerState = 519,
     RetryBattleError = 520);

ENUM(ErrorPopupType, None = -1, Message = 0, Warning = 1, Error = 2, CallCustomerService = 3);

// What the popup does once it is closed.
ENUM(ECloseOperation, Nothing = 0, ReturnToHome = 1, ResetGame = 2, ReturnToMatchmaking = 100,
     ReturnToCrateAwardPopup = 101, ReturnToArenaTournamentHub = 102, Retry = 103, RetryInBackground = 104,
     ReturnToEnduranceTowerHub = 105, ReturnToArenaSetAttackers = 106, ReturnToAllianceHub = 107,
     ReturnToAllianceWars = 108);

// How a kind of error is shown; titles and messages are keys of texts.
struct ErrorConfigData {
  ErrorPopupType PopupType = ErrorPopupType::Message;
  EServiceErrorGroup ErrorGroup = EServiceErrorGroup::Account;
  ECloseOperation CloseOperation = ECloseOperation::Nothing;
  std::string Title, Message;
  int32_t AnimationIndex = 0;                    // of the popup
  bool IsBattleError = false;                    // closing it completes the substeps of a running tutorial step
  mutable Engine::Event<> OnCloseOperationDone;  // after a popup with this configuration has been closed
  RECORD(ErrorConfigData)
};

// The one message through which every failure reaches the player.
struct ErrorNotificationMessage {
  EErrorSeverity Severity = EErrorSeverity::Info;
  EErrorBehaviour Behaviour = EErrorBehaviour::LogWarning;
  EServiceErrorGroup Service = EServiceErrorGroup::Account;
  int32_t Code = 0;     // shown behind the title
  std::string Message;  // a key of a text, as the title
  bool ReturnToCityBuilder = true;
  Engine::Callback<void()> OnCloseCallback;
  std::string Title, ErrorDetails;
  std::shared_ptr<const Quib::ErrorConfigData> ErrorConfigData;  // without one the popup chooses by the behaviour
};

}  // namespace Quib

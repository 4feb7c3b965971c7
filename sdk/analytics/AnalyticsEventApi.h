#pragma once

#include <optional>

#include "engine/core/Any.h"
#include "engine/core/Type.h"
#include "sdk/analytics/Vocabulary.h"

namespace Kestrix::Analytics {

ENUM(EventType, Game, DeviceProperty, UnregisterDeviceProperty, ClearDeviceProperties, ABTest, Business, Advertisement,
     Error, Custom, Performance);
ENUM(EventPriority, Low, Medium, High);

using Parameters = Engine::ValueMap;      // values by name: texts, numbers, flags, bytes, dates and enumerations
using Text = std::optional<std::string>;  // events distinguish absent and empty

// The data of the larger events.
struct FirstTimeExperienceStep {
  Text TutorialVersion, TutorialName;
  int32_t Step = 0;
  Text StepName;
  int64_t Duration = 0;
  bool Skipped = false, IsOptional = false, IsBranching = false, FteComplete = false, AlreadyCompleted = false;
  std::optional<bool> Expired;
  std::optional<int32_t> InvalidAttempts;
  Text ValueSelected, TutorialType;
  std::optional<int32_t> StepOrder;
  Text TutorialId, StepId;
  std::optional<bool> IsFirstStep, IsLastStep;
  std::optional<int32_t> SubStep;
  Text SubStepName, TutorialModule;
};

struct Payment {
  bool Success = false;
  Text Error, PaymentType;
  int32_t AmountUs = 0, AmountLocal = 0;
  Text LocalCurrencyType, StoreSku, GameSku, PaymentId, SubscriptionId, SubscriptionName, StartTime, EndTime;
  std::optional<int32_t> SubscriptionDurationDays;
  Text FormattedGameSku;
};

struct Connection {
  Vocabulary::ConnectionType ConnectionType;
  Text Context, FirstName, LastName, Gender, Birthday, Email;
  std::optional<int32_t> Age;
  Text Id, Action, OriginUserId, TargetUserId;
};

struct GameTransaction {
  Text ItemName, ItemId, ItemCategory;
  int32_t ItemQuantity = 0;
  Text ReferenceType, TransactionId, TransactionType, TransactionSubtype, ItemInstanceId, ItemRarity;
  std::optional<int32_t> ItemBalance;
  Text ReferenceSubType, ReferenceSubType2, ReferenceSubType3, ReferenceId, ReferenceName, ReferenceMemo,
      ReferencePlayId, TransactionSubtype2, TransactionPromoId, ReferenceGlobalEventId, ReferenceEventId, AllianceId;
};

struct UIEvent {
  Text ScreenId, ScreenName;
  Vocabulary::UIScreenType ScreenType;
  Text ScreenCategory, ScreenSubcategory;
  Vocabulary::UIInteractionType InteractionType;
  Text InteractionObject, PreviousScreenId, PreviousScreenName, PreviousScreenCategory;
  std::optional<Vocabulary::UIInteractionObjectCategory> InteractionObjectCategory;
  Text FlowName;
  std::optional<int32_t> FlowOrder;
  Text ScreenContent, ScreenSection;
};

struct SocialInteraction {
  Text SourceUserId, TargetUserId, InteractionType, Action, ActionId, ReferenceType, InteractionFlowId, SourceUserRole,
      InteractionSubtype, ItemId, ExpirationDate;
  std::optional<int32_t> ItemQuantity;
  Text GameType, GameMode, GameId, LiveOpsId, Context, PlayerRelationship;
};

struct RedeemedPromoCode {
  Text ProductId, UserId, RedeemId, PromoCodeId;
  int64_t RewardId = 0;
  Text RewardType;
  std::optional<double> RewardAmount;
  Text RewardItem;
  std::optional<bool> IsSuccessful;
  Text ErrorMessage, Context;
};

// Records the game's events. Thread-safe, except TrackUI. `parameters` are additional values, which are copied. Throws
// ArgumentError for an unsupported value and for a parameter that the event already has.
struct IAnalyticsEventApi {
  virtual ~IAnalyticsEventApi() = default;
  virtual void TrackCustomEvent(const std::string& eventName, const Parameters& parameters = {},
                                EventPriority priority = EventPriority::High) = 0;
  virtual void TrackCustomEvent(EventType eventType, const std::string& eventName, const Parameters& parameters,
                                EventPriority priority) = 0;
  virtual void TrackAppOpen(const Text& deeplinkId, const Text& context, const Parameters& parameters = {}) = 0;
  virtual void TrackFirstTimeExperienceFlow(const FirstTimeExperienceStep& step, const Parameters& parameters = {}) = 0;
  virtual void TrackPayment(const Payment& payment, const Parameters& parameters = {}) = 0;
  virtual void TrackLevelUp(const Text& level, const Text& previousLevel, const Text& levelReached,
                            const Parameters& parameters = {}) = 0;
  virtual void TrackRegistration(const Text& type, bool success, const Text& email, const Text& error,
                                 std::optional<bool> isNew, const Parameters& parameters = {}) = 0;
  virtual void TrackConnect(const Connection& connection, const Parameters& parameters = {}) = 0;
  virtual void TrackGameTransaction(const GameTransaction& transaction, const Parameters& parameters = {}) = 0;
  virtual void TrackAchievement(const Text& achievementId, const Text& achievementName, const Text& achievementSystem,
                                const Text& metric, std::optional<int32_t> requiredQuantity,
                                const Text& rewardCommodityKey, std::optional<int32_t> rewardQuantity,
                                const Parameters& parameters = {}) = 0;
  virtual void TrackTransmissionFlowControl(const Vocabulary::TransmissionFlow& flow,
                                            const Vocabulary::TransmissionMessageType& messageType, const Text& message,
                                            const Text& requester, const Vocabulary::Product& productName,
                                            const Text& id, const Text& context) = 0;
  virtual void TrackGDPRConsentShown() = 0;
  virtual void TrackGDPRConsentGiven() = 0;
  virtual void TrackUI(const UIEvent& event, const Parameters& parameters = {}) = 0;
  virtual void TrackLogging(const Vocabulary::LoggingSource& source, const Vocabulary::LoggingLevel& level,
                            const Text& reference, const Text& message, const Text& screen, const Text& lastAction,
                            const Text& stacktrace, const Parameters& parameters = {}) = 0;
  virtual void TrackSocialInteractions(const SocialInteraction& interaction, const Parameters& parameters = {}) = 0;
  virtual void TrackGameSettings(const Text& language, bool areEffectsOn, bool isMusicOn,
                                 std::optional<bool> arePushEnabled, const Text& alias, const Text& customJsonString,
                                 const Parameters& parameters = {}) = 0;
  virtual void TrackGameRedeemPromoCode(const RedeemedPromoCode& code, const Parameters& parameters = {}) = 0;
  virtual void TrackDeviceProperty(const std::string& propertyName, const Engine::Any& propertyValue) = 0;

  // While filtering is enabled, only events with these names are recorded, besides those that the publisher always
  // needs. A list sent by the publisher replaces these names.
  virtual bool FilteringEnabled() const = 0;
  virtual void SetFilteringEnabled(bool isEnabled) = 0;
  virtual void AddEventToTrack(const std::string& eventName) = 0;
  virtual void AddEventsToTrack(const std::vector<std::string>& eventNames) = 0;
};

}  // namespace Kestrix::Analytics

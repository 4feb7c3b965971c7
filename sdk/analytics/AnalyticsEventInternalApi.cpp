#include "sdk/analytics/AnalyticsEventInternalApi.h"

#include "sdk/core/EngineFacade.h"
#include "sdk/core/Providers.h"
#include "sdk/core/Utilities.h"

namespace Kestrix::Analytics {

static const std::string _installEvent = "sys.install", _installTrackedPrefKey = "Kestrix.Analytics.InstallTracked";

// The standard parameters of an event, in the order in which they are sent.
class AnalyticsEventInternalApi::EventParameters {
 public:
  EventParameters() { Values.reserve(8); }
  EventParameters& Always(const char* key, Engine::Any value) {  // an empty value adds only the key
    Values.Add(key, std::move(value));
    return *this;
  }
  template <class T>
  EventParameters& IfGiven(const char* key, const std::optional<T>& value) {
    if (value) Values.Add(key, *value);
    return *this;
  }
  Parameters Values;
};

// Returns no value for an empty text.
static Text Given(const std::string& text) { return text.empty() ? Text() : Text(text); }
static Text LandingId() { return Given(CommandLineArgsProvider::GetArgument("--tracking_payload")); }
static Text UserId() { return Given(KestrixServiceFactory::GetService<UserIdProvider>().UserId.Get()); }

AnalyticsEventInternalApi::AnalyticsEventInternalApi(BatchBuilderService& batchBuilder, FilteringService& filter,
                                                     FunnelTrackingService& funnel)
    : _batchBuilder(batchBuilder),
      _filter(filter),
      _funnel(funnel),
      _prefs(KestrixServiceFactory::GetService<IBrisomiPlayerPrefs>()) {
  KestrixServiceFactory::GetService<UserIdProvider>().UserId.Changed().Add(Engine::Bind(
      this, [this](const std::string& userId) { TrackDeviceProperty("sys.user_id", Engine::Any(userId)); }));
  _batchBuilder.OnStored.Add(Engine::Bind<&AnalyticsEventInternalApi::HandleStored>(this));
}

void AnalyticsEventInternalApi::Track(const std::string& eventName, EventParameters own, const Parameters& external) {
  _batchBuilder.AddEvent(EventType::Game, eventName, EventPriority::High, std::move(own.Values), external);
}

// ---- Events of the game

void AnalyticsEventInternalApi::TrackCustomEvent(const std::string& eventName, const Parameters& parameters,
                                                 EventPriority priority) {
  TrackCustomEvent(EventType::Game, eventName, parameters, priority);
}
void AnalyticsEventInternalApi::TrackCustomEvent(EventType eventType, const std::string& eventName,
                                                 const Parameters& parameters, EventPriority priority) {
  _batchBuilder.AddEvent(eventType, eventName, priority, {}, parameters);
}

void AnalyticsEventInternalApi::TrackAppOpen(const Text& deeplinkId, const Text& context,
                                             const Parameters& parameters) {
  Track("sys.app_open",
        EventParameters()
            .Always("is_warm_start", _isWarmStart.load())
            .Always("app_version", EngineFacade::AppVersion())
            .Always("user_id", UserId())
            .IfGiven("deeplink_id", deeplinkId)
            .IfGiven("context", context)
            .IfGiven("user_landing_id", LandingId()),
        parameters);
  _isWarmStart = true;
}

void AnalyticsEventInternalApi::TrackFirstTimeExperienceFlow(const FirstTimeExperienceStep& step,
                                                             const Parameters& parameters) {
  Track("sys.fte_flow",
        EventParameters()
            .Always("tutorial_version", step.TutorialVersion)
            .Always("tutorial_name", step.TutorialName)
            .Always("step", step.Step)
            .Always("step_name", step.StepName)
            .Always("duration", step.Duration)
            .Always("skipped", step.Skipped)
            .Always("is_optional", step.IsOptional)
            .Always("is_branching", step.IsBranching)
            .Always("fte_complete", step.FteComplete)
            .Always("already_completed", step.AlreadyCompleted)
            .IfGiven("expired", step.Expired)
            .IfGiven("invalid_attempts", step.InvalidAttempts)
            .IfGiven("value_selected", step.ValueSelected)
            .IfGiven("tutorial_type", step.TutorialType)
            .IfGiven("step_order", step.StepOrder)
            .IfGiven("tutorial_id", step.TutorialId)
            .IfGiven("step_id", step.StepId)
            .IfGiven("is_first_step", step.IsFirstStep)
            .IfGiven("is_last_step", step.IsLastStep)
            .IfGiven("sub_step", step.SubStep)
            .IfGiven("sub_step_name", step.SubStepName)
            .IfGiven("tutorial_module", step.TutorialModule),
        parameters);
}

void AnalyticsEventInternalApi::TrackPayment(const Payment& payment, const Parameters& parameters) {
  Track("sys.payment",
        EventParameters()
            .Always("success", payment.Success)
            .Always("error", payment.Error)
            .Always("payment_type", payment.PaymentType)
            .Always("amount_us", payment.AmountUs)
            .Always("amount_local", payment.AmountLocal)
            .Always("local_currency_type", payment.LocalCurrencyType)
            .Always("store_sku", payment.StoreSku)
            .Always("game_sku", payment.GameSku)
            .Always("payment_id", payment.PaymentId)
            .IfGiven("subscription_id", payment.SubscriptionId)
            .IfGiven("subscription_name", payment.SubscriptionName)
            .IfGiven("billing_start_time", payment.StartTime)
            .IfGiven("billing_end_time", payment.EndTime)
            .IfGiven("subscription_duration_days", payment.SubscriptionDurationDays)
            .IfGiven("formatted_game_sku", payment.FormattedGameSku),
        parameters);
}

void AnalyticsEventInternalApi::TrackLevelUp(const Text& level, const Text& previousLevel, const Text& levelReached,
                                             const Parameters& parameters) {
  Track("sys.level_up",
        EventParameters()
            .Always("level", level)
            .IfGiven("previous_level", previousLevel)
            .IfGiven("level_reached", levelReached),
        parameters);
}

void AnalyticsEventInternalApi::TrackRegistration(const Text& type, bool success, const Text& email, const Text& error,
                                                  std::optional<bool> isNew, const Parameters& parameters) {
  Track("sys.registration",
        EventParameters()
            .Always("registration_type", type)
            .Always("registration_success", success)
            .IfGiven("email", email)
            .IfGiven("error", error)
            .IfGiven("is_new", isNew),
        parameters);
}

void AnalyticsEventInternalApi::TrackConnect(const Connection& connection, const Parameters& parameters) {
  Track("sys.connect",
        EventParameters()
            .Always("connection_type", Given(connection.ConnectionType.Value))
            .Always("context", connection.Context)
            .IfGiven("first_name", connection.FirstName)
            .IfGiven("last_name", connection.LastName)
            .IfGiven("gender", connection.Gender)
            .IfGiven("birthday", connection.Birthday)
            .IfGiven("email", connection.Email)
            .IfGiven("age", connection.Age)
            .IfGiven("id", connection.Id)
            .IfGiven("action", connection.Action)
            .IfGiven("origin_user_id", connection.OriginUserId)
            .IfGiven("target_user_id", connection.TargetUserId),
        parameters);
}

void AnalyticsEventInternalApi::TrackGameTransaction(const GameTransaction& transaction, const Parameters& parameters) {
  Track("sys.gti",
        EventParameters()
            .IfGiven("item_instance_id", transaction.ItemInstanceId)
            .Always("item_name", transaction.ItemName)
            .Always("item_id", transaction.ItemId)
            .Always("item_category", transaction.ItemCategory)
            .IfGiven("item_rarity", transaction.ItemRarity)
            .Always("item_quantity", transaction.ItemQuantity)
            .IfGiven("item_balance", transaction.ItemBalance)
            .Always("reference_type", transaction.ReferenceType)
            .IfGiven("reference_subtype", transaction.ReferenceSubType)
            .IfGiven("reference_subtype_2", transaction.ReferenceSubType2)
            .IfGiven("reference_subtype_3", transaction.ReferenceSubType3)
            .IfGiven("reference_global_event_id", transaction.ReferenceGlobalEventId)
            .IfGiven("reference_event_id", transaction.ReferenceEventId)
            .IfGiven("reference_id", transaction.ReferenceId)
            .IfGiven("reference_name", transaction.ReferenceName)
            .IfGiven("reference_memo", transaction.ReferenceMemo)
            .IfGiven("reference_play_id", transaction.ReferencePlayId)
            .Always("transaction_id", transaction.TransactionId)
            .Always("transaction_type", transaction.TransactionType)
            .Always("transaction_subtype", transaction.TransactionSubtype)
            .IfGiven("transaction_subtype_2", transaction.TransactionSubtype2)
            .IfGiven("transaction_promo_id", transaction.TransactionPromoId)
            .IfGiven("alliance_id", transaction.AllianceId),
        parameters);
}

void AnalyticsEventInternalApi::TrackAchievement(const Text& achievementId, const Text& achievementName,
                                                 const Text& achievementSystem, const Text& metric,
                                                 std::optional<int32_t> requiredQuantity,
                                                 const Text& rewardCommodityKey, std::optional<int32_t> rewardQuantity,
                                                 const Parameters& parameters) {
  Track("sys.achievement",
        EventParameters()
            .Always("achievement_id", achievementId)
            .Always("achievement_name", achievementName)
            .Always("achievement_system", achievementSystem)
            .IfGiven("metric", metric)
            .IfGiven("required_quantity", requiredQuantity)
            .IfGiven("reward_commodity_key", rewardCommodityKey)
            .IfGiven("reward_quantity", rewardQuantity),
        parameters);
}

void AnalyticsEventInternalApi::TrackTransmissionFlowControl(const Vocabulary::TransmissionFlow& flow,
                                                             const Vocabulary::TransmissionMessageType& messageType,
                                                             const Text& message, const Text& requester,
                                                             const Vocabulary::Product& productName, const Text& id,
                                                             const Text& context) {
  Track("sys.tfc", EventParameters()
                       .Always("transmission_flow", flow.Value)
                       .IfGiven("transmission_id", id)
                       .Always("message_type", messageType.Value)
                       .IfGiven("context", context)
                       .Always("message", message)
                       .Always("requester", requester)
                       .Always("tool_name", productName.Value));
}

void AnalyticsEventInternalApi::TrackGDPRConsentShown() { Track("sys.gdpr_consent_shown", {}); }
void AnalyticsEventInternalApi::TrackGDPRConsentGiven() { Track("sys.gdpr_consent_given", {}); }

void AnalyticsEventInternalApi::TrackUI(const UIEvent& event, const Parameters& parameters) {
  Text objectCategory;
  if (event.InteractionObjectCategory) objectCategory = event.InteractionObjectCategory->Value;
  Track("sys.ui",
        EventParameters()
            .Always("screen_id", event.ScreenId)
            .Always("screen_name", event.ScreenName)
            .Always("screen_type", event.ScreenType.Value)
            .Always("screen_category", event.ScreenCategory)
            .Always("screen_subcategory", event.ScreenSubcategory)
            .IfGiven("previous_screen_id", event.PreviousScreenId)
            .IfGiven("previous_screen_name", event.PreviousScreenName)
            .IfGiven("previous_screen_category", event.PreviousScreenCategory)
            .Always("index", _uiIndex++)
            .Always("interaction_type", event.InteractionType.Value)
            .Always("interaction_object", event.InteractionObject)
            .IfGiven("interaction_object_category", objectCategory)
            .IfGiven("screen_content", event.ScreenContent)
            .IfGiven("flow_name", event.FlowName)
            .IfGiven("flow_order", event.FlowOrder)
            .IfGiven("screen_section", event.ScreenSection),
        parameters);
  if (event.FlowName && *event.FlowName == _funnel.FunnelName()) _funnel.IncrementFunnelOrder();
}

void AnalyticsEventInternalApi::TrackLogging(const Vocabulary::LoggingSource& source,
                                             const Vocabulary::LoggingLevel& level, const Text& reference,
                                             const Text& message, const Text& screen, const Text& lastAction,
                                             const Text& stacktrace, const Parameters& parameters) {
  Track("sys.logging",
        EventParameters()
            .Always("source", source.Value)
            .Always("level", level.Value)
            .Always("reference", reference)
            .Always("message", message)
            .IfGiven("screen", screen)
            .IfGiven("last_action", lastAction)
            .IfGiven("stacktrace", stacktrace),
        parameters);
}

void AnalyticsEventInternalApi::TrackSocialInteractions(const SocialInteraction& interaction,
                                                        const Parameters& parameters) {
  Track("sys.social_interactions",
        EventParameters()
            .Always("source_user_id", interaction.SourceUserId)
            .Always("target_user_id", interaction.TargetUserId)
            .Always("interaction_type", interaction.InteractionType)
            .Always("action", interaction.Action)
            .Always("action_id", interaction.ActionId)
            .Always("reference_type", interaction.ReferenceType)
            .Always("interaction_flow_id", interaction.InteractionFlowId)
            .IfGiven("source_user_role", interaction.SourceUserRole)
            .IfGiven("interaction_subtype", interaction.InteractionSubtype)
            .IfGiven("item_id", interaction.ItemId)
            .IfGiven("expiration_date", interaction.ExpirationDate)
            .IfGiven("item_quantity", interaction.ItemQuantity)
            .IfGiven("game_type", interaction.GameType)
            .IfGiven("game_mode", interaction.GameMode)
            .IfGiven("game_id", interaction.GameId)
            .IfGiven("liveops_id", interaction.LiveOpsId)
            .IfGiven("context", interaction.Context)
            .IfGiven("player_relationship", interaction.PlayerRelationship),
        parameters);
}

void AnalyticsEventInternalApi::TrackGameSettings(const Text& language, bool areEffectsOn, bool isMusicOn,
                                                  std::optional<bool> arePushEnabled, const Text& alias,
                                                  const Text& customJsonString, const Parameters& parameters) {
  Track("game.settings",
        EventParameters()
            .Always("language", language)
            .Always("is_effects_on", areEffectsOn)
            .Always("is_music_on", isMusicOn)
            .IfGiven("alias", alias)
            .IfGiven("is_push_enabled", arePushEnabled)
            .IfGiven("custom", customJsonString),
        parameters);
}

void AnalyticsEventInternalApi::TrackGameRedeemPromoCode(const RedeemedPromoCode& code, const Parameters& parameters) {
  Track("game.redeem_promocode",
        EventParameters()
            .Always("product_id", code.ProductId)
            .Always("user_id", code.UserId)
            .Always("redeem_id", code.RedeemId)
            .Always("promocode_id", code.PromoCodeId)
            .Always("reward_id", code.RewardId)
            .IfGiven("reward_type", code.RewardType)
            .IfGiven("reward_amount", code.RewardAmount)
            .IfGiven("reward_item", code.RewardItem)
            .IfGiven("is_successful", code.IsSuccessful)
            .IfGiven("error_message", code.ErrorMessage)
            .IfGiven("context", code.Context),
        parameters);
}

void AnalyticsEventInternalApi::TrackDeviceProperty(const std::string& propertyName, const Engine::Any& propertyValue) {
  TrackDeviceProperty(propertyName, Parameters{{propertyName, propertyValue}});
}

// ---- Events of the SDK

void AnalyticsEventInternalApi::TrackInstall() {
  if (_prefs.GetInt(_installTrackedPrefKey) != 0 || _isInstallTracked.exchange(true)) return;
  Track(_installEvent, EventParameters()
                           .Always("app_version", EngineFacade::AppVersion())
                           .Always("user_id", UserId())
                           .IfGiven("user_landing_id", LandingId()));
}

// The installation is marked as reported only after its event has been stored: until then the event could still be
// lost. If a batch contains several such events, only the first one has the name.
void AnalyticsEventInternalApi::HandleStored(const EventBatch& batch) {
  if (std::ranges::find(batch.Events, Text(_installEvent), &Event::Name) == batch.Events.end()) return;
  _prefs.SetInt(_installTrackedPrefKey, 1);
  _prefs.Save();
}

void AnalyticsEventInternalApi::TrackAdvertisingTracking(const std::string& advertisingId,
                                                         const Vocabulary::AdvertisingType& type,
                                                         const Vocabulary::Platform& platform,
                                                         const Vocabulary::AuthorisationStatus& status) {
  Track("sys.advertising_tracking", EventParameters()
                                        .Always("advertising_id", advertisingId)
                                        .Always("advertising_type", type.Value)
                                        .Always("platform", platform.Value)
                                        .Always("authorisation_status", status.Value));
}

void AnalyticsEventInternalApi::TrackFpsRecorder(const FrameRate& frameRate) {
  Track("sys.framerate", EventParameters()
                             .Always("battery_level", frameRate.BatteryLevel)
                             .Always("fps_average", frameRate.Average)
                             .Always("fps_high", frameRate.High)
                             .Always("fps_low", frameRate.Low)
                             .Always("fps_samples", frameRate.Samples)
                             .Always("fps_stddev", frameRate.StandardDeviation)
                             .Always("scene", frameRate.Scene)
                             .Always("context", frameRate.Context)
                             .Always("fps_droprate", frameRate.DropRate));
}

void AnalyticsEventInternalApi::TrackHeartbeat(const Text& heartbeatContext, std::optional<Engine::DateTime> time) {
  std::optional<int64_t> timeOverride;
  if (time) timeOverride = time->FileTime();
  Track("sys.heartbeat",
        EventParameters().IfGiven("heartbeat_context", heartbeatContext).IfGiven("time_override", timeOverride));
}

void AnalyticsEventInternalApi::TrackStartupTimingEvent(const std::string& phaseCompleted, float phaseTime,
                                                        float totalTime, bool firstOpen) {
  Track("sys.startup_timing", EventParameters()
                                  .Always("phase_completed", phaseCompleted)
                                  .Always("phase_time", phaseTime)
                                  .Always("total_time", totalTime)
                                  .Always("first_open", firstOpen));
}

void AnalyticsEventInternalApi::TrackInstallTime(float duration) {
  Track("sys.install_time", EventParameters().Always("duration", duration));
}

void AnalyticsEventInternalApi::TrackStartupComplete(float timeSinceStartup) {
  Track("startup_complete",
        EventParameters().Always("frame_count", Engine::Time::Frame()).Always("time_since_startup", timeSinceStartup));
}

void AnalyticsEventInternalApi::TrackDeviceProperty(const std::string& propertyName, const Parameters& properties) {
  _batchBuilder.AddEvent(EventType::DeviceProperty, propertyName, EventPriority::High, properties, {});
}

void AnalyticsEventInternalApi::TrackDeviceProperties() {
  constexpr int32_t computeShaders = 45;  // the first level that has them
  const Engine::DeviceFacts& device = Engine::Device();
  Track("sys.device_properties", EventParameters()
                                     .Always("gpu_name", device.GraphicsName)
                                     .Always("cpu_name", device.Processor)
                                     .Always("device_unique_id", device.UniqueId)
                                     .Always("system_memory", device.MemoryMb)
                                     .Always("gpu_memory", device.GraphicsMemoryMb)
                                     .Always("model", device.Model)
                                     .Always("device_type", device.Kind)
                                     .Always("processor_count", device.ProcessorCount)
                                     .Always("processor_frequency_mhz", device.ProcessorFrequency)
                                     .Always("graphics_device_vendor", device.GraphicsVendor)
                                     .Always("graphics_device_vendor_id", device.GraphicsVendorId)
                                     .Always("graphics_device_id", device.GraphicsId)
                                     .Always("graphics_device_type", device.GraphicsKind)
                                     .Always("graphics_shader_level", device.ShaderLevel)
                                     .Always("supports_compute_shaders", device.ShaderLevel >= computeShaders)
                                     .Always("screen_width", device.ScreenWidth)
                                     .Always("screen_height", device.ScreenHeight)
                                     .Always("screen_dpi", device.ScreenDpi)
                                     .Always("screen_fullscreen", device.ScreenMode != "Windowed")
                                     .Always("screen_fullscreen_mode", device.ScreenMode));
}

void AnalyticsEventInternalApi::TrackSDKPackages(const Vocabulary::Engine& engine, const std::string& engineVersion,
                                                 const std::string& identifier, const std::string& packages) {
  Track("sys.sdk_packages", EventParameters()
                                .Always("engine", engine.Value)
                                .Always("engine_version", engineVersion)
                                .Always("bundle_id", identifier)
                                .Always("sdk_packages_versions", packages));
}

void AnalyticsEventInternalApi::TrackSessionContext(bool isEmulator, const std::string& context) {
  Track("core.session_context", EventParameters().Always("is_emulator", isEmulator).Always("context", context));
}

}  // namespace Kestrix::Analytics

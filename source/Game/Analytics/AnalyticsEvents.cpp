// Events about the game: stores, battles, the player's progress.

#include "source/Game/Analytics/AnalyticsEvents.h"

#include "engine/core/DateTime.h"
#include "engine/core/Time.h"
#include "framework/Locator/ServiceFactory.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "source/Common/Util/MathUtils.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Inventory/InventoryFacade.h"

namespace Quib {

// Takes the player's level and currencies at the moment of the call. Without an inventory service
// the result is a default `Balances`, so the event that asked for it is still sent.
AnalyticsManager::Balances AnalyticsManager::ReadBalances() {
  const auto inventory = Glidan::ServiceFactory::Instance().Resolve<InventoryFacade>(true);
  if (!inventory) return {};
  return {.Level = inventory->PlayerExperience.Level,
          .Gems = inventory->Currency.Gem,
          .Gold = inventory->Currency.Gold,
          .Tickets = inventory->Token.Tickets,
          .GoldenTickets = inventory->Token.GoldenTickets};
}

// For events whose caller doesn't pass a user id; store and alliance events bring their own.
static std::string UserId() { return AccountSystem::Instance().OwnId(); }

// ---- Stores

std::string AnalyticsManager::ToStoreAction(EStoreIdentifier store) {
  // The position in this table is the numeric value of the store identifier, so the order must
  // follow the enum and a new store needs its entry at the matching place. The empty texts at 0
  // and 6 hold the places of values without an action; removing one would shift all the names
  // after it.
  static const std::string names[] = {"",
                                      StoreAction::ShopBuildings,
                                      StoreAction::ShopCrates,
                                      StoreAction::ShopGems,
                                      StoreAction::ShopGold,
                                      StoreAction::ShopTickets,
                                      "",
                                      StoreAction::ShopSpecialOffer,
                                      StoreAction::ShopToon,
                                      StoreAction::ShopLeague,
                                      StoreAction::ShopGenericStore1,
                                      StoreAction::ShopGenericStore2,
                                      StoreAction::ShopGenericStore3,
                                      StoreAction::ShopGenericStore4,
                                      StoreAction::ShopGenericStore5,
                                      StoreAction::ShopGenericStore6,
                                      StoreAction::ShopGenericStore7,
                                      StoreAction::ShopGenericStore8,
                                      StoreAction::ShopGenericStore9,
                                      StoreAction::ShopGenericStore10};
  const size_t index = size_t(store);
  // One comparison covers both ends, because a negative value becomes a huge `size_t`. The table
  // has 20 entries: 19 gives the last name, while 20 or -1 gives the empty text.
  return index < std::size(names) ? names[index] : "";
}

// The multiplication comes before the cast, so that a fraction of a second is kept: 12.5 s gives
// 12500, not 12000.
static int64_t NowInMilliseconds() { return int64_t(Engine::Time::Utc().UnixSeconds() * 1000); }

// The optional fields go out as the text "unknown" when they are missing, so the event has the
// same keys every time. The time is that of sending, not one taken from the event.
void AnalyticsManager::TrackStoreEvent(const StoreEvent& event) {
  SendAnalyticsEvent("store", {{"action", event.Action},
                               {"store_version_id", event.StoreVersion},
                               {"user_id", event.UserId},
                               {"transaction_id", event.TransactionId.value_or("unknown")},
                               {"time", NowInMilliseconds()},
                               {"product_id", event.ProductId.value_or("unknown")},
                               {"price", event.ProductPrice.value_or("unknown")}});
}

// Shares the event name "store" with `TrackStoreEvent` and is told apart by its fixed action. The
// keys differ too: this one describes the product and has no transaction or store version.
void AnalyticsManager::TrackStoreProductDisplayEvent(const StoreProductImpression& product) {
  SendAnalyticsEvent("store", {{"action", StoreAction::ShopProductImpression},
                               {"time", NowInMilliseconds()},
                               {"store_type", product.StoreType},
                               {"store_player_item_id", product.StorePlayerItemId},
                               {"user_id", product.PlayerId},
                               {"product_id", product.ProductId},
                               {"product_type", product.ProductType},
                               {"price", product.Price},
                               {"product_name", product.ProductName},
                               {"available_count", product.AvailableCount}});
}

void AnalyticsManager::TrackSysPaymentError(const FailedStorePayment& payment) {
  // Read when the failure is reported, so the balances are those after the failed attempt, not
  // those at its start.
  const Balances balances = ReadBalances();
  // `success` is fixed, as this method reports failures only. `character_stats_sum` and
  // `eticket_balance` are sent as keys without a value, and the golden tickets go under
  // `pticket_balance`.
  SendAnalyticsEvent("sys.payment", {{"success", false},
                                     {"platform_error_message", payment.ErrorMessage},
                                     {"platform_error_code", payment.ErrorCode},
                                     {"error", payment.FailureReason},
                                     {"amount_us", payment.UsdAmount},
                                     {"amount_local", MathUtils::ToHundredths(payment.LocalizedPrice)},
                                     {"local_currency_type", payment.IsoCurrencyCode},
                                     {"store_sku", payment.StoreSku},
                                     {"liveops_active", payment.IsLiveOpsActive},
                                     {"store_version_id", payment.StoreVersion},
                                     {"transaction_id", payment.TransactionId},
                                     {"player_level", balances.Level},
                                     {"character_stats_sum", {}},
                                     {"eticket_balance", {}},
                                     {"gems_balance", balances.Gems},
                                     {"gold_balance", balances.Gold},
                                     {"player_name", AccountSystem::Instance().Name()},
                                     {"pticket_balance", balances.GoldenTickets},
                                     {"ticket_balance", balances.Tickets},
                                     {"user_id", UserId()}});
}

// Here the dollar amount is in cents: it is divided by 100 for the price, and 100 is the border
// between the two size events.
void AnalyticsManager::TrackStorePurchase(const std::string& storeType, const StorePayment& payment) {
  // The amount becomes a `float` before the division, so the cents survive: 499 gives 4.99 and not
  // 4. Widening to `double` afterwards doesn't restore precision, so the value sent is about
  // 4.98999977.
  const Parameters parameters = {{"store_type", storeType},
                                 {"sku", payment.SkuLabel},
                                 {"localized_price", double(float(payment.LocalizedPrice))},
                                 {"currency", payment.IsoCurrencyCode},
                                 {"price", double(float(payment.UsdAmount) / 100)}};
  SendFirebaseEvent(FirebaseEvents::EventPurchase, parameters);
  // Each purchase is sent twice with the same parameters, first under the general name and then
  // under one chosen by size. An amount of 99 goes to `EventPurchaseP99`, and 100 already goes to
  // `EventPurchaseP100`. A sum over both kinds of event would count the purchase double.
  SendFirebaseEvent(payment.UsdAmount >= 100 ? FirebaseEvents::EventPurchaseP100 : FirebaseEvents::EventPurchaseP99,
                    parameters);
}

void AnalyticsManager::TrackInfoButtonEvent(const std::string& name, const std::string& category,
                                            bool isActionCompleted, const std::string& allianceId) {
  // The user id is filled in here, and `transaction_id` is a key without a value. The alliance id
  // goes out as given, even if it is empty.
  SendAnalyticsEvent("info_button", {{"info_item_name", name},
                                     {"info_item_category", category},
                                     {"user_id", UserId()},
                                     {"transaction_id", {}},
                                     {"alliance_id", allianceId},
                                     {"action_completed", isActionCompleted}});
}

// ---- Battles

static std::string NameOf(VadovAnalyticsEvent event) {
  // Every value other than `VadovStart` is named as an end, so a new enum value would need its own
  // case here.
  return event == VadovAnalyticsEvent::VadovStart ? "vadov_start" : "vadov_end";
}

void AnalyticsManager::TrackPveEvent(VadovAnalyticsEvent event, const std::optional<BattleStage>& stage, bool isVictory,
                                     bool isTutorialBattle) {
  // The name from `NameOf` is used twice, as the event's own name and as its `action`; the two
  // have to stay equal.
  Parameters extras = {{"action", NameOf(event)}, {"game_mode", "pve"}, {"is_ftue", isTutorialBattle}};
  // Without a stage these keys are left out altogether, not sent empty.
  if (stage) {
    extras["stage_id"] = stage->StageId;
    extras["stage_name"] = stage->StageName;
    extras["act_id"] = stage->ActId;
    extras["act_name"] = stage->ActName;
    extras["predefined_attackers"] = "which toons are predefined??";  // all clients send this text, and no names
  }
  // The outcome is known only at the end; at the start `isVictory` is ignored and the key is
  // missing.
  if (event == VadovAnalyticsEvent::VadovEnd) extras["victory"] = isVictory;
  SendAnalyticsEvent(NameOf(event), extras);
}

void AnalyticsManager::TrackPvpEvent(VadovAnalyticsEvent event, bool /*isRevenge*/, bool isVictory,
                                     bool isTutorialBattle) {
  // Uses the same event names as `TrackPveEvent`, so only `game_mode` separates the two kinds of
  // battle. Whether the battle was a revenge is accepted as an argument but not sent.
  Parameters extras = {{"action", NameOf(event)}, {"game_mode", "pvp"}, {"is_ftue", isTutorialBattle}};
  if (event == VadovAnalyticsEvent::VadovEnd) extras["victory"] = isVictory;
  SendAnalyticsEvent(NameOf(event), extras);
}

// Puts the two sets of parameters from the caller and the three fixed ones into a single flat
// event.
void AnalyticsManager::TrackBattleCharacterStats(const std::string& battleId, const std::string& gameMode,
                                                 bool isTutorialBattle, const Parameters& teamSelection,
                                                 const Parameters& battleActions) {
  Parameters extras = {{"battle_id", battleId}, {"battle_type", gameMode}, {"is_ftue", isTutorialBattle}};
  for (const Parameters* more : {&teamSelection, &battleActions}) {
    // A later value replaces an earlier one under the same key: the actions win over the team
    // selection, and both win over the fixed keys. If `battleActions` held a `battle_type`, it
    // would replace `gameMode`, so the callers' keys must differ from each other and from those
    // above.
    for (const auto& [key, value] : *more) extras[key] = value;
  }
  SendAnalyticsEvent("battle_character_stats", extras, true);
}

void AnalyticsManager::TrackVadovZeroDamage(const std::string& perpetrator, const std::string& target,
                                            const std::string& outcome) {
  // The event's name already says that the damage was zero, so no amount is sent, only who hit
  // whom and the outcome.
  SendAnalyticsEvent("vadov_zero_damage",
                     {{"perpetrator", perpetrator}, {"target", target}, {"damage_outcome", outcome}});
}

void AnalyticsManager::TrackInvalidBattleLog(const std::string& seed, const std::string& battleLog) {
  SendAnalyticsEvent("invalid_battle_log_client", {{"battle_seed", seed}, {"battle_log", battleLog}}, true);
}

// Shared by the four battle ends below, so that `battle_result` has the same two texts in each and
// can be compared across modes.
static std::string ResultOf(bool isWon) { return isWon ? "won" : "lost"; }

// Matchmaking has no id to send. The other three modes each add one under a key of their own: the
// act, the tournament or the event.
void AnalyticsManager::TrackMatchmakingBattleEnd(bool isWon) {
  SendFirebaseEvent(FirebaseEvents::BrawBattleComplete, {{"battle_result", ResultOf(isWon)}});
}
void AnalyticsManager::TrackCampaignBattleEnd(const std::string& actId, bool isWon) {
  SendFirebaseEvent(FirebaseEvents::CampaignBattleComplete, {{"act_id", actId}, {"battle_result", ResultOf(isWon)}});
}
void AnalyticsManager::TrackArenaBattleEnd(const std::string& tournamentId, bool isWon) {
  SendFirebaseEvent(FirebaseEvents::ArenaBattleComplete,
                    {{"tournament_id", tournamentId}, {"battle_result", ResultOf(isWon)}});
}
void AnalyticsManager::TrackAllianceWarBattleEnd(const std::string& eventId, bool isWon) {
  SendFirebaseEvent(FirebaseEvents::AllianceWarBattleComplete,
                    {{"event_id", eventId}, {"battle_result", ResultOf(isWon)}});
}

// ---- The player and others

void AnalyticsManager::TrackLevelUp(int32_t level) {
  // Widened because Firebase takes whole numbers as 64-bit integers.
  SendFirebaseEvent(FirebaseEvents::LevelUp, {{"level", int64_t(level)}});
}

// The alliance id goes out as `group_id`, here and in `TrackAllianceLeft`. Both events share their
// first three keys, so a player's joining and leaving can be matched.
void AnalyticsManager::TrackAllianceJoined(const std::string& allianceId, const std::string& allianceName,
                                           const std::string& userId) {
  SendFirebaseEvent(FirebaseEvents::JoinedAlliance,
                    {{"group_id", allianceId}, {"alliance_name", allianceName}, {"player_id", userId}});
}

void AnalyticsManager::TrackAllianceLeft(const std::string& allianceId, const std::string& allianceName,
                                         const std::string& userId, const std::string& reason) {
  // The reason is the only key that `TrackAllianceJoined` doesn't have.
  SendFirebaseEvent(
      FirebaseEvents::LeftAlliance,
      {{"group_id", allianceId}, {"alliance_name", allianceName}, {"player_id", userId}, {"reason", reason}});
}

void AnalyticsManager::TrackTeamAction(const TeamEvent& event) {
  // `EVENT_ACTION` serves both as the name of the event and as the key of its action, so changing
  // the constant changes both.
  SendAnalyticsEvent(TeamParameters::EVENT_ACTION, {{TeamParameters::ID, event.Id},
                                                    {TeamParameters::NAME, event.Name},
                                                    {TeamParameters::EVENT_ACTION, event.Action},
                                                    {TeamParameters::CHARACTERS, event.Characters},
                                                    {TeamParameters::SLOTS, event.Slot},
                                                    {TeamParameters::SOURCE, event.Source}});
}

static Kestrix::Analytics::Vocabulary::ConnectionType ConnectionTypeOf(ESocialConnection connection) {
  using Kestrix::Analytics::Vocabulary::ConnectionType;
  // The switch has no default, so a compiler can warn when a new connection gets no case. `NONE`
  // and values outside the enum reach the empty type at the end.
  switch (connection) {
    case ESocialConnection::GOOGLE_PLAY:
      return ConnectionType::GooglePlayGame();
    case ESocialConnection::GAME_CENTER:
      return ConnectionType::GameCenter();
    case ESocialConnection::FACEBOOK:
      return ConnectionType::Facebook();
    case ESocialConnection::APPLE_ACCOUNT:
      return ConnectionType::SIWA();
    case ESocialConnection::KESTRIX_ID:
      return ConnectionType::Email();
    case ESocialConnection::NONE:
      break;
  }
  return {};
}

void AnalyticsManager::TrackConnect(const std::optional<ExternalProfileInfo>& profile) {
  // Callers may pass on a profile they don't have; nothing is sent then.
  if (!profile) return;
  // Hands over to the other overload, which does the sending, with a context that marks the
  // connection as a social login.
  TrackConnect(Kestrix::Analytics::Connection{.ConnectionType = ConnectionTypeOf(profile->ConnectionType),
                                              .Context = "social_login",
                                              .FirstName = profile->Name,
                                              .Email = profile->Email});
}

void AnalyticsManager::TrackConnect(const Kestrix::Analytics::Connection& connection, const Parameters& parameters) {
  // The interface may not be there yet, and the event is then dropped, not kept for later. The
  // pointer is read once, so the check and the call use the same one.
  if (auto analytics = Kestrix::Analytics::AnalyticsPackage::AnalyticsEventApi) {
    analytics->TrackConnect(connection, parameters);
  }
}

void AnalyticsManager::TrackClientSocialError(const std::string& message, const std::string& socialAction,
                                              const std::string& socialPlayerId) {
  // An empty player id is sent as a missing value instead of an empty text, so that an unknown
  // player doesn't look like one with a blank id.
  SendAnalyticsEvent("client_social_error",
                     {{"social_player_id", socialPlayerId.empty() ? Engine::Any() : Engine::Any(socialPlayerId)},
                      {"social_error_message", message},
                      {"social_action", socialAction}});
}

void AnalyticsManager::TrackGoogleTokenError(const std::string& message, const std::string& socialPlayerId,
                                             int32_t retries) {
  // Unlike in `TrackClientSocialError`, an empty player id goes out here as an empty text.
  SendAnalyticsEvent(
      "client_google_token_error",
      {{"google_token_player_id", socialPlayerId}, {"google_token_error", message}, {"google_token_retries", retries}});
}

// ---- Tutorial

void AnalyticsManager::TrackCompleteTutorialEvent(const TutorialEvent& event) {
  // The balances are those at the moment the step is reported, not those at its start.
  const Balances balances = ReadBalances();
  // Contextual steps go under a separate event name, but with the same keys. The duration is
  // worked out here from the two times that are also sent, so the three always agree: a start of
  // 1000 and an end of 4500 give 3500. An end before the start would give a negative duration, as
  // nothing limits it. The balance keys are the same as in `TrackSysPaymentError`, including the
  // two without a value.
  SendAnalyticsEvent(event.IsContextual ? "fte_flow_contextual" : "sys.fte_flow",
                     {{"step", event.Step},
                      {"duration", event.EndTime - event.StartTime},
                      {"step_name", event.StepName},
                      {"ts_start", event.StartTime},
                      {"skip", event.IsSkipped},
                      {"ts_end", event.EndTime},
                      {"type", event.StepType},
                      {"step_description", event.StepDescription},
                      {"user_id", UserId()},
                      {"character_stats_sum", {}},
                      {"eticket_balance", {}},
                      {"gems_balance", balances.Gems},
                      {"gold_balance", balances.Gold},
                      {"player_level", balances.Level},
                      {"player_name", AccountSystem::Instance().Name()},
                      {"pticket_balance", balances.GoldenTickets},
                      {"ticket_balance", balances.Tickets},
                      {"ftue_version", event.Version}});
}

}  // namespace Quib

#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Type.h"

// The data of the larger events, and the fixed words that the collector of the analytics knows.
namespace Quib {

using AnalyticsText = std::optional<std::string>;  // absent and empty differ in an event

ENUM(EAnalyticsTarget, None = 0, Kestrix = 1, Engine = 2, Firebase = 4, All = 7);
FLAGS(EAnalyticsTarget)
ENUM(EClientCrashErrorType, InternetError, UnhandledException, ServiceError);
ENUM(VadovAnalyticsEvent, VadovStart, VadovEnd);

struct FirebaseEvents {
  static constexpr const char *SessionStart = "login", *LevelUp = "level_up", *EventPurchase = "purchase",
                              *EventPurchaseP100 = "p100", *EventPurchaseP99 = "p99",
                              *CampaignBattleComplete = "campaign_battle_complete",
                              *BrawBattleComplete = "brawl_battle_complete",
                              *AllianceWarBattleComplete = "alliance_war_battle_complete",
                              *ArenaBattleComplete = "arena_battle_complete", *JoinedAlliance = "join_group",
                              *LeftAlliance = "left_alliance";
};

struct StoreAction {
  static constexpr const char *ShopOpen = "open_shop", *ShopBuildings = "buildings", *ShopCrates = "crates",
                              *ShopGems = "gems", *ShopGold = "gold", *ShopTickets = "tickets",
                              *ShopSpecialOffer = "special_offer", *ShopToon = "toon", *ShopLeague = "league",
                              *ShopGenericStore1 = "generic_store_1", *ShopGenericStore2 = "generic_store_2",
                              *ShopGenericStore3 = "generic_store_3", *ShopGenericStore4 = "generic_store_4",
                              *ShopGenericStore5 = "generic_store_5", *ShopGenericStore6 = "generic_store_6",
                              *ShopGenericStore7 = "generic_store_7", *ShopGenericStore8 = "generic_store_8",
                              *ShopGenericStore9 = "generic_store_9", *ShopGenericStore10 = "generic_store_10",
                              *ShopClickBuy = "click_buy", *ShopNotEnoughResources = "not_enough_resources",
                              *ShopProductImpression = "store_product_impression",
                              *TransactionSuccess = "transaction_success",
                              *TransactionDeferred = "transaction_deferred", *ConversionSuccess = "conversion_success",
                              *TransactionFail = "transaction_fail", *ConversionFail = "conversion_fail",
                              *InitializationSuccess = "store_init_success",
                              *InitializationFailed = "store_init_failed", *ShopClose = "close_shop",
                              *ShopInfoButtonClick = "shop_info_button_click", *ShopOpenPrefix = "open_shop_",
                              *ShopClosePrefix = "close_shop_";
};

struct StoreEvent {
  std::string Action;
  AnalyticsText StoreVersion, UserId, TransactionId, ProductId, ProductPrice;
};
struct StoreProductImpression {
  std::string StoreType, StorePlayerItemId, ProductType, ProductId, PlayerId, Price, ProductName;
  int32_t AvailableCount = 0;
};
struct StorePayment {
  std::string StoreSku, TransactionId, IsoCurrencyCode;  // as the app store reports them
  double LocalizedPrice = 0;
  std::string SkuLabel;
  int32_t UsdAmount = 0;  // cents
};
struct FailedStorePayment : StorePayment {
  std::string FailureReason, ErrorCode, ErrorMessage;
  bool IsLiveOpsActive = false;  // a live event is running
  std::string StoreVersion;      // of the store where it was bought
};

struct BattleStage {
  std::string StageId;
  AnalyticsText StageName, ActId, ActName;
};

struct TeamParameters {
  static constexpr const char *EVENT_ACTION = "team_action", *ID = "team_id", *NAME = "team_name",
                              *SLOTS = "team_player_slot", *SOURCE = "team_source", *CHARACTERS = "team_characters",
                              *SAVE_ACTION = "save_team", *EDIT_ACTION = "edit_team", *DELETE_ACTION = "delete_team";
};
struct TeamEvent {
  std::string Id, Name, Source, Characters;
  int32_t Slot = 0;
  std::string Action;  // SAVE_ACTION, EDIT_ACTION or DELETE_ACTION
};

struct TutorialEvent {
  std::string Step;  // "7.01"
  std::string StepName, StepDescription, Version;
  int32_t StepType = 0;
  int64_t StartTime = 0, EndTime = 0;  // by the server's clock
  bool IsContextual = false, IsSkipped = false;
};

struct SnappinessAction {
  static constexpr const char *OpenCollection = "open_collection", *OpenHomeScreen = "open_homescreen",
                              *LoadBattle = "load_battle", *UnloadBattle = "unload_battle",
                              *OpenSetAttackers = "open_setattackers", *OpenCampaign = "open_campaign",
                              *OpenCampaignStage = "open_campaignstage", *OpenCratePopup = "open_cratepopup";
};

struct AllianceCheckIn {
  static constexpr const char *Claim = "claim", *ClaimAndCheckIn = "claimandcheckin", *CheckIn = "checkin",
                              *None = "none";
  std::string EventId, EventName;
  int32_t TodaysCount = 0, YesterdaysCount = 0;
  int64_t NextClaimTimestamp = 0;
  std::string State;  // a state of those above
};

struct UIInteraction {
  static constexpr const char *Impression = "impression", *Click = "click", *HomeIconOffer = "home_icon_offer";
};
struct OfferInteraction {
  std::string InteractionType, UIState, EntityId, EntityName, ButtonId, ButtonName;
};

}  // namespace Quib

#pragma once

#include "engine/core/Type.h"

namespace Quib {

// The types of catalogue items.
ENUM(GameItemType, Unknown = 0, BattleItem = 1, DEPRECATED_Building = 2, Bank = 3, House = 4, BuildingMission = 5,
     Character = 6, CharacterPiece = 7, Material = 8, Potion = 9, Region = 10, Skill = 11, Skin = 12, Token = 13,
     Currency = 14, RecipeAcquireBuilding = 15, RecipeConsumePotion = 16, RecipeUnlockCharacter = 17,
     RecipeUpgradeBuilding = 18, RecipeUpgradeCharacterLevel = 19, RecipeUpgradeCharacterQuality = 20,
     RecipeInstantOpenCrate = 21, RecipeOpenCrate = 22, RecipeUpgradePlayerLevel = 23, Action = 24, CharacterGroup = 25,
     Crate = 26, Experience = 27, JobAction = 28, Job = 29, PlayerProgression = 30, Vanity = 31, Gacha = 32,
     AccountExperience = 33, RecipeClaimAction = 34, RecipeInstantClaimAction = 35, LevelCurve = 36,
     RecipeOpenGacha = 37, PeriodicReward = 38, TutorialConfig = 39, CharacterConfig = 40, CharacterEvolution = 41,
     GachaConfiguration = 42, DEPRECATED_Revenge = 43, ConversionProduct = 44, TransactionProduct = 45,
     ExternalPriceReferences = 46, RecipeCharacterEvolution = 47, GenericItem = 48, Reward = 49,
     BattleConfiguration = 50, Asset = 51, TutorialStep = 52, Raid = 53, LiveOpsEvent = 54, StoreBadge_deprecated = 55,
     HomeIcon_deprecated = 56, Interstitial_deprecated = 57, AllianceUnlocker = 58, CompetitivePlayUnlocker = 59,
     BankUnlocker = 60, RecipeCreateAlliance = 61, Alliance = 62, AllianceConfig = 63, NotificationCategory = 64,
     NotificationContent = 65, LocalNotification = 66, StoreRibbon_deprecated = 67, GachaBanner_deprecated = 68,
     AllianceEvent_deprecated = 69, PusherConfiguration = 70, BattleMode = 71, CoreCampaign_deprecated = 72,
     Campaign = 73, Stage = 74, QuickPlayConfiguration_deprecated = 75, QuickPlayUnlocker_deprecated = 76,
     QuickPlayBattle_deprecated = 77, Chapter = 78, Act = 79, OfferwallProduct = 80, SoloStarCrateUnlocker = 81,
     PlayerTitle = 82, LeaderboardPoint = 83, ZaphEventFeatureUnlocker_deprecated = 84, ArenaTournamentsUnlocker = 85,
     AllianceWarsUnlocker = 86, StatBoostV1Unlocker = 87, GameEnergy = 88, StatBoostV2Unlocker = 89,
     CharacterPromotion = 90, GiftGrabUnlocker = 91, GadgetsUnlocker = 92, GadgetRarity = 93, GadgetSet = 94,
     GadgetDrop = 95, TeamTabsUnlocker = 96, ZaphAllianceFeatureUnlocker = 97, IdleMissionUnlocker = 98,
     EventQuestsTab = 99);

// The purpose of an asset in an item's map: a picture, a text, or a place to go to.
ENUM(EAssetType, Unknown = 0, Icon = 1, Model = 2, Tazo = 3, Particle = 4, Background = 5, DeepLink = 6,
     DescriptionKey = 7, Material = 8, Sound = 9, TitleKey = 10, GachaRotationName = 11, GachaCharacterGameItemId = 12,
     GachaIsRegionalBool = 13, GachaButtonImage = 14, GachaSideButton = 15, GachaWheel = 16, GachaSpinButton = 17,
     RequiredCharactersKey = 18, CampaignCoverImage = 19, CampaignRegionImage = 20, UnlockDescriptionKey = 21,
     FindResources = 22, CampaignBannerKey = 23, CampaignBannerAsset = 24, StoreTabIconAsset = 25,
     GiftGrabCardBackground = 26, GiftGrabCardCharacterImage = 27, GiftGrabInfoPopupBackground = 28, Ribbon = 29,
     CheckInActionPending = 30, CheckInActionDone = 31, CheckInLastDayDone = 32);

ENUM(ECharacterRarity, Common = 0, Rare = 1, Epic = 2, Legendary = 3);
ENUM(EResourceQualifier, Common = 0, Uncommon = 1, Rare = 2, VeryRare = 3);
// How rare the packaging of a resource makes it look, from 0 to 1.
constexpr float QualifierValue(EResourceQualifier qualifier) {
  return qualifier == EResourceQualifier::VeryRare ? 0.6f : qualifier == EResourceQualifier::Rare ? 0.3f : 0;
}
ENUM(ECrateRarity, Wood = 0, Silver = 1, Gold = 2, Diamond = 3);

ENUM(CurrencyBehaviour, SoftCurrency = 0, HardCurrency = 1, Trophy = 2, Mask = 3, WebPortal = 4);
ENUM(TokenBehaviour, PvP = 0, SpinRefill = 1, PremiumSpinRefill = 2, Shield = 3, PvE = 4);

// What the possible items of a reward have in common if it doesn't name a single one.
ENUM(EItemReferenceListBehaviorType, Other = 0, Gem = 1, CharacterPiece = 2, GoldenTicket = 3, Ticket = 4, Material = 5,
     Potion = 6, Gold = 7, Energy = 8, AccountXp = 9, GameTitle = 10, CharacterArchetype = 11, CharacterFamily = 12,
     CharacterOriginal = 13, CharacterRace = 14, CharacterRarity = 15, CharacterRegion = 16, CharacterTheme = 17,
     DropAmountDontAggregate = 18);

ENUM(ELiveOpsEventState, Unknown = 0, Preview = 1, Started = 2, Claim = 3, End = 4);

ENUM(EStoreIdentifier, None = 0, Buildings = 1, Crates = 2, Gems = 3, Gold = 4, Tickets = 5, Potions = 6,
     SpecialOffer = 7, Toon = 8, League = 9, GenericStore1 = 10, GenericStore2 = 11, GenericStore3 = 12,
     GenericStore4 = 13, GenericStore5 = 14, GenericStore6 = 15, GenericStore7 = 16, GenericStore8 = 17,
     GenericStore9 = 18, GenericStore10 = 19, Offerwall = 20, AllianceWars = 21, PromotionGacha = 22,
     PromotionRotation = 23, HiddenStore = 24);
ENUM(EBannerType, None = 0, Ribbon = 1, Timer = 2);

ENUM(EPrioritizedElementDescriptionType, Currency = 0, Text = 1);
ENUM(EPrioritizedElementVisibility, Available = 0, Blocked = 1, Unavailable = 2);

}  // namespace Quib

#pragma once

#include "engine/core/Type.h"

namespace Quib {

// What an item of the catalogue is.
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

// What the picture, text or place is for that an item names in its map of assets.
ENUM(EAssetType, Unknown = 0, Icon = 1, Model = 2, Tazo = 3, Particle = 4, Background = 5, DeepLink = 6,
     DescriptionKey = 7, Material = 8, Sound = 9, TitleKey = 10, GachaRotationName = 11, GachaCharacterGameItemId = 12,
     GachaIsRegionalBool = 13, GachaButtonImage = 14, GachaSideButton = 15, GachaWheel = 16, GachaSpinButton = 17,
     RequiredCharactersKey = 18, CampaignCoverImage = 19, CampaignRegionImage = 20, UnlockDescriptionKey = 21,
     FindResources = 22, CampaignBannerKey = 23, CampaignBannerAsset = 24, StoreTabIconAsset = 25,
     GiftGrabCardBackground = 26, GiftGrabCardCharacterImage = 27, GiftGrabInfoPopupBackground = 28, Ribbon = 29,
     CheckInActionPending = 30, CheckInActionDone = 31, CheckInLastDayDone = 32);

ENUM(ECharacterRarity, Common = 0, Rare = 1, Epic = 2, Legendary = 3);

}  // namespace Quib

#pragma once

#include <string>

#include "engine/core/Type.h"

namespace Quib {

ENUM(EPlayerItemType, Unkown = 0, Building_deprecated = 1, Character = 2, CharacterPiece = 3, Currency = 4,
     Material = 5, Potion = 6, Region = 7, Skill = 8, Skin = 9, Token = 10, Vanity = 11, Action = 12, Crate = 13,
     Experience = 14, Job = 15, JobAction = 16, ScheduledPeriodicReward = 17, PlayerTutorialConfiguration = 18,
     Raid = 19, DeliveryArea_deprecated = 20, DeliverySlot = 21, Goal = 22, PaymentCounter = 23, TutorialStep = 24,
     AllianceUnlocker = 25, CompetitivePlayUnlocker = 26, BankUnlocker = 27, Alliance = 28, LiveOpsEvent = 29,
     Store = 30, AllianceActivity_deprecated = 31, Gacha = 32, CoreCampaignStatus_deprecated = 33,
     QuickPlayUnlocker_deprecated = 34, QuickPlayDefenseLog_deprecated = 35, CompetitivePlayDefenseLog = 36,
     QuickPlayBattle_deprecated = 37, LeaderboardUnlocker = 38, CoppaUnlocker_deprecated = 39,
     SoloStarCrateUnlocker = 40, PlayerTitle = 41, ZaphEventUnlocker_deprecated = 42, ArenaUnlocker = 43,
     StatBoostV1Unlocker = 44, AllianceWarsUnlocker = 45, GameEnergy = 46, StatBoostV2Unlocker = 47, Bank = 48,
     House = 49, AdvancedTuneUpsUnlocker = 50, CharacterPromotionUnlocker = 51, GiftGrabUnlocker = 52,
     GadgetsUnlocker = 53, Gadget = 54, TeamTabsUnlocker = 55, ZaphAllianceUnlocker = 56, IdleMissionUnlocker = 57);

// What the player owns or has a state of his own for: a record of the server, and the catalogue's item that it is one of.
class PlayerModel : public Engine::Object {
 public:
  std::string PlayerItemId, ItemId;
  EPlayerItemType Type = EPlayerItemType::Unkown;
};

class PlayerItem : public PlayerModel {
 public:
  bool IsTutorialItem = false;
  int32_t Quantity = 0;
  std::string ClientData;
};

}  // namespace Quib

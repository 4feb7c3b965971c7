#pragma once

#include <string>

#include "engine/core/Type.h"

namespace Quib {

class GIBaseCappedItem;
class GIModel;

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

// Something that the player owns, or that has a state of its own for each player: the server's record, and the item of
// the catalogue that it refers to. Two are equal if they have the same server id.
class PlayerModel : public Engine::Object {
 public:
  std::string PlayerItemId, ItemId;
  EPlayerItemType Type = EPlayerItemType::Unkown;

  PlayerModel() = default;
  PlayerModel(std::string playerItemId, std::string itemId, EPlayerItemType type)
      : PlayerItemId(std::move(playerItemId)), ItemId(std::move(itemId)), Type(type) {}
  virtual void Copy(const PlayerModel& newItem) { *this = newItem; }
  virtual std::string ToString() const;  // for logs
  bool operator==(const PlayerModel& other) const { return PlayerItemId == other.PlayerItemId; }

  template <class T>  // the catalogue's item, if it is a T
  std::shared_ptr<T> GetGameItem() const {
    return std::dynamic_pointer_cast<T>(GameModel());
  }

 protected:
  PlayerModel(const PlayerModel&) = default;
  PlayerModel& operator=(const PlayerModel&) = default;

 private:
  const std::shared_ptr<GIModel>& GameModel() const;

  mutable std::shared_ptr<GIModel> _gameModel;  // cached once the model is found
};

// An item of the player. Currencies, materials and other kinds without a class of their own differ only in their type.
class PlayerItem : public PlayerModel {
 public:
  bool IsTutorialItem = false;
  bool IsUnlisted = false;  // the server doesn't list it among the player's items
  int32_t Quantity = 0;     // -1: can't be counted
  std::string ClientData;

  PlayerItem() = default;
  PlayerItem(std::string playerItemId, std::string itemId, EPlayerItemType type, int32_t quantity,
             std::string clientData = "")
      : PlayerModel(std::move(playerItemId), std::move(itemId), type),
        Quantity(quantity),
        ClientData(std::move(clientData)) {}
  void Copy(const PlayerModel& newItem) override;
  std::string ToString() const override;

  float GetItemQuantityPercent(const GIBaseCappedItem& cappedItem) const;  // share of its cap, 1: full; 0 without cap
  bool IsItemMaxedOut(const GIBaseCappedItem& cappedItem) const;
};

// The base of kinds with fields of their own. A newer item of the same kind overwrites all fields of the existing
// object.
//   class PlayerItemBank : public PlayerItemOf<PlayerItemBank> { … };
template <class Self, class Base = PlayerItem>
class PlayerItemOf : public Base {
 public:
  using Base::Base;
  void Copy(const PlayerModel& newItem) override {
    if (auto* item = dynamic_cast<const Self*>(&newItem)) static_cast<Self&>(*this) = *item;
  }
};

// A field that the game sets, not the server. It keeps its value when a newer item overwrites the object.
template <class T>
class Kept {
 public:
  Kept() = default;
  Kept(T value) : _value(std::move(value)) {}
  Kept(const Kept&) = default;
  Kept& operator=(const Kept&) { return *this; }
  Kept& operator=(T value) {
    _value = std::move(value);
    return *this;
  }
  operator const T&() const { return _value; }

 private:
  T _value{};
};

}  // namespace Quib

#pragma once

#include "engine/core/Any.h"
#include "source/Battle/Common/CustomFloat.h"
#include "source/Battle/Common/TeamsAndStats.h"
#include "source/Game/Inventory/Items/PlayerItem.h"

namespace Engine {
struct Atlas;
struct Sprite;
}  // namespace Engine

namespace Quib {

namespace Client {
struct TPlayerGadget;
}
class GIGadgetRarity;
class GIGadgetSet;

// A piece of equipment with stats of its own. Stats are fractions: 0.1 adds a tenth.
class PlayerItemGadget : public PlayerItemOf<PlayerItemGadget> {
 public:
  std::string GadgetRarityId, GadgetSetId;
  std::pair<Battle::EStatBoostType, Battle::CustomFloat> PrimaryStat;
  Engine::OrderedMap<Battle::EStatBoostType, Battle::CustomFloat> SubStats;  // in the order of their arrival
  int32_t Level = 0;
  std::string EquippedByCharacter;  // of the catalogue; "": nobody
  int32_t EquippedSlot = 0;
  bool IsNew = false;  // the player has not looked at the gadget
  bool IsFavorite = false;

  PlayerItemGadget(const Client::TPlayerGadget& record, std::string gadgetDropId);
  PlayerItemGadget(const PlayerItemGadget&) = default;  // for previewing a change
  PlayerItemGadget& operator=(const PlayerItemGadget&) = default;

  std::string DropKey() const;  // of its GIGadgetDrop
  bool IsUnequippedAndNonFavorite() const { return !IsFavorite && EquippedByCharacter.empty(); }
  bool HasBaseSet() const;
  bool IsAtMaxLevel() const;
  Battle::CustomFloat GetGadgetTotalStatAmount(Battle::EStatBoostType type) const;
  Engine::Ref<Engine::Sprite> GetPrimaryStatIconSprite(const Engine::Atlas& atlas) const;  // null if there is no icon
  std::string GetGadgetTitle() const;
  std::string ToString() const override;

 private:
  std::shared_ptr<GIGadgetRarity> Rarity() const;
  std::shared_ptr<GIGadgetSet> Set() const;
};

}  // namespace Quib

#pragma once

#include "source/Battle/Model/VadovCharacterFactory.h"
#include "source/Game/Inventory/IGadgetService.h"

namespace Quib {

namespace Client {
struct TBattleGadget;
struct TGadgetSetEffect;
}  // namespace Client
class GIGadgetSet;
class PlayerItemGadget;

// What the player's gadgets can do, and what he does with them.
class GadgetService : public IGadgetService {
 public:
  using IGadgetService::IGadgetService;
  using Gadgets = std::vector<std::shared_ptr<PlayerItemGadget>>;
  struct GadgetSetEquippedData {  // of gadgets that somebody wears
    std::shared_ptr<GIGadgetSet> GadgetSet;
    bool PartialSetEquipped = false, FullSetEquipped = false;
  };

  int32_t InventoryLimit = 0;                                                           // as many as he may hold
  Engine::Event<int32_t, const std::string&, const std::shared_ptr<PlayerItemGadget>&>  // slot, character, gadget
      OnGadgetEquipped, OnGadgetUnequipped;

  // Characters are told by their ids in the catalogue. Empty: he wears nothing.
  virtual const Gadgets& GetGadgetsEquippedByCharacter(const std::string& characterId) const;
  virtual Battle::StatBoosts GetTotalGadgetBoostsByCharacter(const std::string& characterId) const;
  virtual std::vector<GadgetSetEquippedData> GetGadgetSetData(const std::string& characterId) const;
  virtual std::vector<GadgetSetEquippedData> GetGadgetSetDataFromBattleGadgets(
      const std::vector<Client::TBattleGadget>& gadgets) const;
  virtual bool CanCharacterUseGadgetSetEffect(const Client::TGadgetSetEffect& effect,
                                              const std::string& characterId) const;
  // The set whose effect gives that skill, and how many of its gadgets that takes. None: it comes from no set.
  virtual std::pair<std::shared_ptr<GIGadgetSet>, int32_t> GetGadgetSetBySkill(const std::string& skillId) const;
  // Who wears what in the battle that begins, by character.
  using BattleGadgets = std::map<std::string, std::vector<Battle::BattleGadget>>;
  virtual void CacheCurrentBattleCharactersGadgets(BattleGadgets attackers, BattleGadgets defenders);

  // What a character gains by all that he wears, out of a file that tells of a battle. What is no number is skipped.
  static Battle::StatBoosts ParseGadgetsTotalBoostsFrom(const Engine::Any& characterJson);
};

}  // namespace Quib

#pragma once

#include "source/Features/Characters/Attributes/CharacterAttributeData.h"
#include "source/Game/Catalogue/Models/GIPredefinedAttacker.h"

namespace Quib {

namespace Battle {
class CharacterData;
struct IVadovDataProvider;
}  // namespace Battle
namespace Client {
struct TBattleCharacter;
struct TMatchmakingDefender;
struct TPlayerProfileCharacter;
}  // namespace Client
class GICharacter;

// How far a character has come.
struct CharacterProgress {
  int32_t Level = 0, Quality = 0, Evolution = 0, ActivePromotion = 0, PromotionOwned = 0;
};

// The strength of a character of the catalogue: what he has in battle, for the same numbers come out of the same data.
// There is none without a character: whoever looks him up leaves out whom the catalogue lacks.
class GICharacterAttributeData : public CharacterAttributeData {
 public:
  using Character = std::shared_ptr<GICharacter>;
  const Character GameItem;  // never null

  explicit GICharacterAttributeData(Character gameItem, const CharacterProgress& progress = {},
                                    std::string behavior = "");
  GICharacterAttributeData(Character gameItem, const Client::TBattleCharacter& record);
  GICharacterAttributeData(Character gameItem, const Client::TPlayerProfileCharacter& record);
  GICharacterAttributeData(Character gameItem, const Client::TMatchmakingDefender& record);
  GICharacterAttributeData(Character gameItem, const GICampaignDefender& defender);

  // ---- How far he has come

  virtual int32_t Level() const { return _progress.Level; }
  virtual int32_t Quality() const { return _progress.Quality; }  // his rank
  int32_t Evolution() const override { return _progress.Evolution; }
  virtual int32_t ActivePromotionLevel() const { return _progress.ActivePromotion; }
  virtual int32_t PromotionOwned() const;  // the highest one
  int32_t PromotionBuffing() const;        // what of the active one counts: no more than his rank has stars
  void SetPromotionOwned(int32_t promotionOwned) { _progress.PromotionOwned = promotionOwned; }

  // ---- How strong that makes him

  int32_t CoreStat(Stat stat, CustomFloat boost, CustomFloat gadgetBoost) const override;
  int32_t CriticalChance() const override;
  int32_t MaxPower() const override;
  int32_t Rarity() const;
  int32_t Skin() const;  // from 1

  // ---- What else he brings into a battle

  std::vector<Client::TBattleGadget> BattleGadgets;
  Battle::StatBoosts GadgetsBoosts,
      GadgetSetBonusesBoosts;  // of the gadgets' total; told by records of the server only
  std::string Behavior;        // how the computer plays him
  int32_t LostHp = 0;
  bool IsAlive = true;

  bool operator==(const GICharacterAttributeData& other) const;  // the same character, come as far
  std::string ToString() const;                                  // for logs

 private:
  template <class Record>
  void TakeGadgets(const Record& record, const Battle::StatBoosts& statBoosts);
  const Battle::CharacterData& BattleData() const;

  CharacterProgress _progress;
  mutable std::shared_ptr<Battle::IVadovDataProvider> _provider;  // of the data: a newer one has newer data
  mutable std::shared_ptr<const Battle::CharacterData> _battleData;
};

// A character whom a stage brings along for the player's team.
class PredefinedAttackerCharacterAttributeData : public GICharacterAttributeData {
 public:
  PredefinedAttackerCharacterAttributeData(Character gameItem, const GIPredefinedAttacker& attacker);
};

}  // namespace Quib

#pragma once

#include "source/Features/Characters/Models/CharacterAttributeData.h"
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
class GameItemFacade;
class GICharacter;

// A character's progress.
struct CharacterProgress {
  int32_t Level = 0, Quality = 0, Evolution = 0, ActivePromotion = 0, PromotionOwned = 0;
};

// The strength of a character of the catalogue, calculated from the battle's own data so that screens and battles
// agree. Callers must leave out characters that the catalogue lacks: GameItem is never null.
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
  virtual bool IsLent() const { return false; }  // by a stage, to the player's team

  // ---- Progress

  virtual int32_t Level() const { return _progress.Level; }
  virtual int32_t Quality() const { return _progress.Quality; }  // the rank
  int32_t Evolution() const override { return _progress.Evolution; }
  virtual int32_t ActivePromotionLevel() const { return _progress.ActivePromotion; }
  virtual int32_t PromotionOwned() const;  // the highest promotion
  int32_t PromotionBuffing() const;        // the active levels that count: no more than there are stars
  void SetPromotionOwned(int32_t promotionOwned) { _progress.PromotionOwned = promotionOwned; }

  // ---- Strength

  int32_t CoreStat(Stat stat, CustomFloat boost, CustomFloat gadgetBoost) const override;
  int32_t CriticalChance() const override;
  int32_t MaxPower() const override;
  int32_t Rarity() const;
  int32_t Skin() const;  // from 1

  // ---- Other things that matter in a battle

  std::vector<Client::TBattleGadget> BattleGadgets;
  Battle::StatBoosts GadgetsBoosts,
      GadgetSetBonusesBoosts;  // parts of the gadgets' total; only set from the server's records
  std::string Behavior;        // the rules by which the computer plays the character
  int32_t LostHp = 0;
  bool IsAlive = true;

  bool operator==(const GICharacterAttributeData& other) const;  // the same character with the same progress
  std::string ToString() const;                                  // for logs

 private:
  template <class Record>
  void ReadGadgets(const Record& record, const Battle::StatBoosts& statBoosts);
  const Battle::CharacterData& BattleData() const;

  CharacterProgress _progress;
  mutable std::shared_ptr<Battle::IVadovDataProvider> _provider;  // to notice that newer battle data has arrived
  mutable std::shared_ptr<const Battle::CharacterData> _battleData;
};

// A character that a stage adds to the player's team.
class PredefinedAttackerCharacterAttributeData : public GICharacterAttributeData {
 public:
  PredefinedAttackerCharacterAttributeData(Character gameItem, const GIPredefinedAttacker& attacker);
  // Null: the catalogue doesn't know the character.
  static std::shared_ptr<PredefinedAttackerCharacterAttributeData> Of(const GIPredefinedAttacker& attacker,
                                                                      const GameItemFacade& catalogue);
  bool IsLent() const override { return true; }
};

}  // namespace Quib

#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "source/Battle/Model/BattleGadget.h"

namespace Quib {

namespace Battle {
class BattleInstance;
class VadovCharacter;
}  // namespace Battle
namespace Client {
struct TBattleCharacter;
struct TBattleGadget;
struct TBattleInput;
struct TInjectedSkill;
enum class TEVadovTeam : int32_t;
}  // namespace Client
class GameItemFacade;
class GICharacterAttributeData;
class PlayerItemGadget;
struct GICampaignDefender;
struct GIPredefinedAttacker;

// Converts teams and results of battles between the server's records, the screens' characters and the battle's own.
struct ClientBattleUtils {
  using Strengths = std::vector<std::shared_ptr<GICharacterAttributeData>>;
  using Fighters = std::vector<Client::TBattleCharacter>;
  using Gadgets = std::vector<Battle::BattleGadget>;
  struct TeamGadgets {  // by character id; characters without gadgets have no entry
    std::map<std::string, std::vector<std::string>> Skills;
    std::map<std::string, Quib::ClientBattleUtils::Gadgets> Gadgets;
  };

  // ---- Before the battle. Characters that the catalogue lacks are left out

  static Strengths FromBattleCharacters(const GameItemFacade& catalogue, const Fighters& fighters);
  static Strengths FromDefenders(const GameItemFacade& catalogue, const std::vector<GICampaignDefender>& defenders);
  static Strengths FromPredefinedAttackers(const GameItemFacade& catalogue,
                                           const std::vector<GIPredefinedAttacker>& attackers);
  static std::vector<std::string> ExtractInjectedSkillIds(const std::vector<Client::TInjectedSkill>& skills);
  static TeamGadgets GetGadgetsAndInjectedSkillsByPlayerCharacter(const Strengths& team);
  static TeamGadgets GetGadgetsAndInjectedSkillsByNonPlayerCharacter(const Strengths& team);
  static TeamGadgets ExtractGadgetsAndInjectedSkillsByCharacter(const Fighters& fighters);
  static Gadgets ParsePlayerItemGadgetsToBattleGadgets(const std::vector<std::shared_ptr<PlayerItemGadget>>& gadgets);
  static Gadgets ParseThriftBattleGadgets(const std::vector<Client::TBattleGadget>& gadgets);

  // ---- Power

  static std::map<std::string, int32_t> GetTeamPower(const Strengths& team);              // by character id
  static int32_t GetTeamPowerSum(const Strengths& team, Battle::CustomFloat powerBoost);  // `team` may contain null

  // ---- After the battle

  static Client::TEVadovTeam ParseVadovTeam(Battle::EVadovTeam team);
  static std::vector<Client::TBattleInput> CreateBattleInputList(const Battle::BattleInstance& battle);
  // Writes each character's strength into the record at the same place. Stops at the first pair of different
  // characters.
  static void UpdateTBattleCharacterListWithStats(Fighters& fighters, const Strengths& team);
  static void UpdateTBattleCharacterListWithPersistentHP(Fighters& fighters,
                                                         const std::vector<Battle::VadovCharacter*>& team);
};

}  // namespace Quib

#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "source/Battle/Model/VadovCharacterFactory.h"

namespace Quib {

namespace Battle {
class BattleInstance;
}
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

// What a battle is made of and what becomes of it, between the server's records, the characters of the screens and the
// battle's own.
struct ClientBattleUtils {
  using Strengths = std::vector<std::shared_ptr<GICharacterAttributeData>>;
  using Fighters = std::vector<Client::TBattleCharacter>;
  using Gadgets = std::vector<Battle::BattleGadget>;
  struct TeamGadgets {  // by character; who wears none has no entry
    std::map<std::string, std::vector<std::string>> Skills;
    std::map<std::string, Quib::ClientBattleUtils::Gadgets> Gadgets;
  };

  // ---- Before the battle. Whom the catalogue lacks is left out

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

  static std::map<std::string, int32_t> GetTeamPower(const Strengths& team);              // by character
  static int32_t GetTeamPowerSum(const Strengths& team, Battle::CustomFloat powerBoost);  // places may be empty

  // ---- After the battle

  static Client::TEVadovTeam ParseVadovTeam(Battle::EVadovTeam team);
  static std::vector<Client::TBattleInput> CreateBattleInputList(const Battle::BattleInstance& battle);
  // Each fighter's place names his strength. At the first for whom it is another character's, the update ends.
  static void UpdateTBattleCharacterListWithStats(Fighters& fighters, const Strengths& team);
  static void UpdateTBattleCharacterListWithPersistentHP(Fighters& fighters,
                                                         const std::vector<Battle::VadovCharacter*>& team);
};

}  // namespace Quib

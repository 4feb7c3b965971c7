#include "source/Features/BattleModes/ClientBattleUtils.h"

#include <algorithm>

#include "protocol/battle_parameters.h"
#include "protocol/battle_results.h"
#include "source/Battle/BattleInstance.h"
#include "source/Battle/BattleUtils.h"
#include "source/Battle/Model/VadovCharacter.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GIGadgetSet.h"
#include "source/Game/Catalogue/Models/GIPredefinedAttacker.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Battle::BattleUtils;

// ---- Before the battle

template <class Record, class Id>
static ClientBattleUtils::Strengths MakeTeam(const GameItemFacade& catalogue, const std::vector<Record>& records,
                                             Id Record::* id) {
  ClientBattleUtils::Strengths team;
  for (const Record& record : records) {
    auto character = catalogue.GetGameItemById<GICharacter>(record.*id);
    if (character) team.push_back(std::make_shared<GICharacterAttributeData>(character, record));
  }
  return team;
}
ClientBattleUtils::Strengths ClientBattleUtils::FromBattleCharacters(const GameItemFacade& catalogue,
                                                                     const Fighters& fighters) {
  return MakeTeam(catalogue, fighters, &Client::TBattleCharacter::Identifier);
}
ClientBattleUtils::Strengths ClientBattleUtils::FromDefenders(const GameItemFacade& catalogue,
                                                              const std::vector<GICampaignDefender>& defenders) {
  return MakeTeam(catalogue, defenders, &GICampaignDefender::CharacterId);
}
ClientBattleUtils::Strengths ClientBattleUtils::FromPredefinedAttackers(
    const GameItemFacade& catalogue, const std::vector<GIPredefinedAttacker>& attackers) {
  Strengths team;
  for (const GIPredefinedAttacker& attacker : attackers) {
    auto strength = PredefinedAttackerCharacterAttributeData::Of(attacker, catalogue);
    if (strength) team.push_back(std::move(strength));
  }
  return team;
}

std::vector<std::string> ClientBattleUtils::ExtractInjectedSkillIds(const std::vector<Client::TInjectedSkill>& skills) {
  std::vector<std::string> ids;
  for (const Client::TInjectedSkill& skill : skills) ids.push_back(skill.InjectedSkill);
  return ids;
}

// A set may give skills for two and for four gadgets. Each skill is added once.
static void AddSetSkills(const GadgetService& service, const std::vector<GadgetService::GadgetSetEquippedData>& sets,
                         const std::string& characterId, ClientBattleUtils::TeamGadgets& team) {
  for (const auto& set : sets) {
    for (const Client::TGadgetSetEffect& effect : set.GadgetSet->GadgetEffect()) {
      const bool isReached = (effect.RequiredGadgetCount == 4 && set.FullSetEquipped) ||
                             (effect.RequiredGadgetCount == 2 && set.PartialSetEquipped);
      const std::vector<std::string>& gained = effect.Skills;
      if (gained.empty() || !isReached || !service.CanCharacterUseGadgetSetEffect(effect, characterId)) continue;
      std::vector<std::string>& skills = team.Skills[characterId];
      for (const std::string& skill : gained) {
        if (std::ranges::find(skills, skill) == skills.end()) skills.push_back(skill);
      }
    }
  }
}

ClientBattleUtils::TeamGadgets ClientBattleUtils::GetGadgetsAndInjectedSkillsByPlayerCharacter(const Strengths& team) {
  const auto service = The<GadgetService>();
  TeamGadgets gadgets;
  if (!service) return gadgets;  // no gadgets without the service
  for (const auto& character : team) {
    const std::string& id = character->GameItem->Id();
    const auto& worn = service->GetGadgetsEquippedByCharacter(id);
    if (worn.empty()) continue;
    gadgets.Gadgets[id] = ParsePlayerItemGadgetsToBattleGadgets(worn);
    AddSetSkills(*service, service->GetGadgetSetData(id), id, gadgets);
  }
  return gadgets;
}

ClientBattleUtils::TeamGadgets ClientBattleUtils::GetGadgetsAndInjectedSkillsByNonPlayerCharacter(
    const Strengths& team) {
  const auto service = The<GadgetService>();
  TeamGadgets gadgets;
  if (!service) return gadgets;  // no gadgets without the service
  for (const auto& character : team) {
    const std::string& id = character->GameItem->Id();
    if (character->BattleGadgets.empty()) continue;
    gadgets.Gadgets[id] = ParseThriftBattleGadgets(character->BattleGadgets);
    AddSetSkills(*service, service->GetGadgetSetDataFromBattleGadgets(character->BattleGadgets), id, gadgets);
  }
  return gadgets;
}

ClientBattleUtils::TeamGadgets ClientBattleUtils::ExtractGadgetsAndInjectedSkillsByCharacter(const Fighters& fighters) {
  TeamGadgets gadgets;
  for (const Client::TBattleCharacter& fighter : fighters) {
    const std::vector<Client::TBattleGadget>& worn = fighter.Gadgets;
    if (!worn.empty()) gadgets.Gadgets[fighter.Identifier] = ParseThriftBattleGadgets(worn);
    for (const Client::TBattleGadgetSet& set : fighter.GadgetSets) {
      const std::vector<std::string>& gained = set.ActivatedInjectableSkills;
      if (gained.empty()) continue;
      std::vector<std::string>& skills = gadgets.Skills[fighter.Identifier];
      skills.insert(skills.end(), gained.begin(), gained.end());
    }
  }
  return gadgets;
}

ClientBattleUtils::Gadgets ClientBattleUtils::ParsePlayerItemGadgetsToBattleGadgets(
    const std::vector<std::shared_ptr<PlayerItemGadget>>& gadgets) {
  Gadgets parsed;
  for (const auto& gadget : gadgets) {
    Battle::StatBoosts boosts(gadget->SubStats.begin(), gadget->SubStats.end());
    const auto& [primaryStat, amount] = gadget->PrimaryStat;
    boosts[primaryStat] = amount;
    parsed.emplace_back(gadget->GadgetRarityId, gadget->GadgetSetId, gadget->Level, primaryStat,
                        BattleUtils::ParseBoostDictionary(boosts));
  }
  return parsed;
}

ClientBattleUtils::Gadgets ClientBattleUtils::ParseThriftBattleGadgets(
    const std::vector<Client::TBattleGadget>& gadgets) {
  Gadgets parsed;
  for (const Client::TBattleGadget& gadget : gadgets) {
    parsed.emplace_back(gadget.RarityId, gadget.SetId, gadget.Level,
                        Battle::EStatBoostType(int32_t(gadget.PrimaryStatType)),
                        BattleUtils::BoostNumbers(gadget.Stats.begin(), gadget.Stats.end()));
  }
  return parsed;
}

// ---- Power

std::map<std::string, int32_t> ClientBattleUtils::GetTeamPower(const Strengths& team) {
  std::map<std::string, int32_t> powers;
  for (const auto& character : team) powers[character->GameItem->Id()] = character->Power();
  return powers;
}

// The sum of whole numbers: each character's power is rounded down on its own.
int32_t ClientBattleUtils::GetTeamPowerSum(const Strengths& team, Battle::CustomFloat powerBoost) {
  int32_t all = 0;
  for (const auto& character : team) {
    if (character) all += (Battle::CustomFloat(character->Power()) * (powerBoost + 1)).ToInt();
  }
  return all;
}

// ---- After the battle

Client::TEVadovTeam ClientBattleUtils::ParseVadovTeam(Battle::EVadovTeam team) {
  return team == Battle::EVadovTeam::Team1   ? Client::TEVadovTeam::Team1
         : team == Battle::EVadovTeam::Team2 ? Client::TEVadovTeam::Team2
                                             : Client::TEVadovTeam::Undefined;
}

std::vector<Client::TBattleInput> ClientBattleUtils::CreateBattleInputList(const Battle::BattleInstance& battle) {
  std::vector<Client::TBattleInput> inputs;
  for (const Battle::BattleInput& input : battle.BattleInputs()) {
    Client::TBattleInput& record = inputs.emplace_back();
    record.CharacterId = input.CharacterId;
    record.SkillId = input.SkillId;
    record.VadovTeam = ParseVadovTeam(input.Team);
  }
  return inputs;
}

void ClientBattleUtils::UpdateTBattleCharacterListWithStats(Fighters& fighters, const Strengths& team) {
  using Battle::ECharacterStat;
  if (fighters.size() != team.size()) return;
  for (Client::TBattleCharacter& fighter : fighters) {
    const auto place = size_t(int32_t(fighter.Priority));
    if (place >= team.size() || team[place]->GameItem->Id() != fighter.Identifier) return;
    const GICharacterAttributeData& strength = *team[place];
    fighter.Power = strength.Power();
    fighter.StatsValues = std::map<int32_t, int32_t>{{int32_t(ECharacterStat::Attack), strength.Attack()},
                                                     {int32_t(ECharacterStat::Defense), strength.Defense()},
                                                     {int32_t(ECharacterStat::CurrentHealth), strength.Health()},
                                                     {int32_t(ECharacterStat::Speed), strength.Speed()}};
  }
}

void ClientBattleUtils::UpdateTBattleCharacterListWithPersistentHP(Fighters& fighters,
                                                                   const std::vector<Battle::VadovCharacter*>& team) {
  for (Client::TBattleCharacter& fighter : fighters) {
    auto fought = std::ranges::find_if(
        team, [&](const Battle::VadovCharacter* character) { return character->GameItemId() == fighter.Identifier; });
    if (fought == team.end()) continue;
    fighter.LostHp = (*fought)->GetLostHp();
    fighter.IsAlive = (*fought)->IsAlive();
  }
}

}  // namespace Quib

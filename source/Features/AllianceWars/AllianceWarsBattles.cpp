// The attacks on an enemy's nodes.

#include <algorithm>

#include "framework/UI/UIManager.h"
#include "protocol/war_battles.h"
#include "source/Battle/DataImport/Providers.h"
#include "source/Battle/Skills/Effects.h"
#include "source/Battle/Skills/ISkill.h"
#include "source/Battle/Skills/Trigger.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Alliance/AlliancePlayer.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/AllianceWarsServiceOnline.h"
#include "source/Features/AllianceWars/AllianceWarsStates.h"
#include "source/Features/AllianceWars/AllianceWarsTeamSelection.h"
#include "source/Features/AllianceWars/AllianceWarsTotemInfo.h"
#include "source/Features/AllianceWars/ChangeUIStateFromAllianceWarsInvasionScreenCommand.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Features/AllianceWars/Models/AllianceWarsNodeStageInfo.h"
#include "source/Features/BattleModes/BattleFacade.h"
#include "source/Features/BattleModes/EndMatchFacade.h"
#include "source/Features/Characters/Models/RiggedCharacterAttributeData.h"
#include "source/Features/Store/EnergyOffer.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Battle::CustomFloat;
using Morvent::UIManager;
using Buffs = AllianceWarsTotemInfo::Buffs;
using Strengths = BattleFacade::Strengths;

// ---- Buffs of both sides

static std::shared_ptr<TotemBuffData> Describe(const BuffPool& pool, const std::string& level, bool isExhausted) {
  const BuffMapSkill& skill = pool.GetCurrentBuff().BuffMapSkill;
  auto buff = std::make_shared<TotemBuffData>();
  buff->SkillId = isExhausted ? skill.InactiveSkill : skill.ActiveSkill;
  buff->BuffUpgradeLevel = level;
  buff->BuffPalletLoadData = {pool.BuffMap->BuffPaletteId, isExhausted};
  buff->IsInactiveSkill = isExhausted;
  return buff;
}

Buffs AllianceWarsFacade::GetNodeDefenseBuffsTotemData(const WarNodeStateInfo& node) const {
  const WarNodeBuffSet set = node.GetBuffSet(false);
  std::vector<BuffBonusInfo> bonuses{set.GeneratedBuff};
  bonuses.insert(bonuses.end(), set.ReceivedBuffs.begin(), set.ReceivedBuffs.end());
  Buffs buffs;
  for (const BuffBonusInfo& bonus : bonuses) {
    const auto pool = bonus.BuffOwner ? _eventData->GetBuffPoolByNode(*bonus.BuffOwner) : nullptr;
    if (pool)
      buffs.push_back(Describe(*pool, Localized("max"), bonus.IsExhausted && !_eventData->IsPreparationPhase()));
  }
  return buffs;
}

std::shared_ptr<AllianceWarsTotemInfo> AllianceWarsFacade::GetTotemInfo(const WarNodeStateInfo& node) const {
  auto totem = std::make_shared<AllianceWarsTotemInfo>();
  for (const auto& pool : _eventData->GetPlayerBuffCache()->GetAttackBuffs()) {
    if (pool->CurrentBuffIndex < 0) continue;  // its first level isn't paid yet
    totem->AttackBuffsData.push_back(Describe(*pool, pool->LevelText(), false));
  }
  totem->DefenseBuffsData = GetNodeDefenseBuffsTotemData(node);
  return totem;
}

CustomFloat AllianceWarsFacade::GetAttackBuffsPowerBonusPercentage(const AllianceBuffCache& buffs) {
  CustomFloat bonus;
  for (const auto& pool : buffs.GetAttackBuffs()) {
    const NodeBuffItemData& level = pool->GetCurrentBuff();
    if (level.BuffUnlocked) bonus += level.BuffMapSkill.ActiveSkillPowerBonus;
  }
  return bonus;
}
CustomFloat AllianceWarsFacade::GetDefenseBuffsPowerBonusPercentage(const WarNodeStateInfo& node) {
  return node.GetBuffSet(false).TotalPowerBonus();
}

// ---- Choosing the team

void AllianceWarsFacade::StartNodeAttack(Id allianceId, Id nodeId) {
  const auto energy = GetWarEnergyPlayerItem();
  const auto map = GetMapData(allianceId);
  const auto node = map ? map->GetNode(nodeId) : nullptr;
  if (!energy || !node || !node->Config) return;
  const int32_t cost = node->Config->AttackCost;
  if (energy->Quantity < cost) return OfferEnergy(_warEnergyId, cost);
  UIManager::Instance().DisableLayer(UILayerConstants::LAYER_ONE);
  if (auto context = SetupNodeAttack(*node)) The<TeamSelectionFacade>()->OpenAttackScreen(std::move(context));
}

// A copy of the defender with the power that the node's buffs add.
static std::shared_ptr<GICharacterAttributeData> Strengthen(const GICharacterAttributeData& defender,
                                                            CustomFloat bonus) {
  const CharacterProgress progress{defender.Level(), defender.Quality(), defender.Evolution(),
                                   defender.ActivePromotionLevel(), defender.PromotionOwned()};
  auto strong = std::make_shared<RiggedCharacterAttributeData>(defender.GameItem, false, 0, progress, defender.Behavior,
                                                               RiggedCharacterAttributeData::Overrides());
  strong->LostHp = defender.LostHp;
  strong->IsAlive = defender.IsAlive;
  strong->SetBattleGadgets(defender.BattleGadgets);
  strong->CopyStatBoostValuesFrom(defender);
  strong->SetPowerBonusPercentage(bonus);
  return strong;
}

static Strengths NextDefenders(const WarNodeStateInfo& node) {
  const auto team = node.NextDefenderNodeTeam();
  Strengths defenders = team ? team->GetCharacters() : Strengths();
  std::erase(defenders, nullptr);
  return defenders;
}

static void AddDefenders(AllianceWarsSetAttackerContext& context, Strengths defenders, CustomFloat bonus) {
  for (auto& defender : defenders) {
    context.CharactersIdAndLostHp.emplace_back(defender->GameItem->Id(), defender->LostHp);
    if (bonus > CustomFloat::Zero) defender = Strengthen(*defender, bonus);
  }
  context.Defenders = std::move(defenders);
}

static void AddOpponent(AllianceWarsSetAttackerContext& context, const std::shared_ptr<WarGroupAlliance>& alliance,
                        const std::string& playerId) {
  context.OpponentId = playerId;
  const auto opponent = alliance ? alliance->GetPlayer(playerId) : nullptr;
  if (!opponent) return;
  context.OpponentName = opponent->Name;
  context.OpponentLevel = std::to_string(opponent->Level);
  context.OpponentTitle = opponent->TitleId;
}

std::shared_ptr<AllianceWarsSetAttackerContext> AllianceWarsFacade::SetupNodeAttack(const WarNodeStateInfo& node) {
  _nodeAttackInfo = std::make_shared<AllianceWarsNodeStageInfo>();
  if (!_eventData || !node.Config || node.DefenderTeams.empty()) return nullptr;
  AllianceWarsNodeStageInfo& attack = *_nodeAttackInfo;
  const auto& regions = GetWarMapConfig()->RegionIdsByZone;
  const auto region = regions.find(node.Config->WarZone);
  if (region != regions.end()) attack.RegionId = region->second;
  attack.AllianceId = node.AllianceId;
  attack.NodeId = node.Id;
  attack.EventId = _eventData->Identifier;
  attack.WarGroupId = WarGroupId();
  attack.TotemInfo = GetTotemInfo(node);
  attack.WarZone = node.Config->WarZone;
  attack.PreviousNumberOfDefeats = node.NumberOfDefeats;
  attack.BuffSet = node.GetBuffSet(false);

  auto context = std::make_shared<AllianceWarsSetAttackerContext>();
  context->TeamSelectionKind = ETeamSelectionKind::AllianceWars;
  AddDefenders(*context, NextDefenders(node), attack.BuffSet.TotalPowerBonus());
  context->Restrictions = node.Config->AttackerRestrictions;
  const auto war = GetWarGroupStateInfo();
  AddOpponent(*context, war ? war->GetWarGroupAlliance(_eventData->GetCurrentOpponentId()) : nullptr, node.Defender);
  context->MatchTitle = node.Config->Title;
  context->EndsAt = Engine::Bind<&AllianceWarsFacade::GetCurrentPhaseEndTimestamp>(this);
  context->OpenInfo = [totem = attack.TotemInfo] {
    UIManager::Instance().ChangeState(AllianceWarsStates::ALLIANCE_WARS_TOTEM_POPUP_ATTACK, totem);
  };
  context->PlayerPowerBonusPercent = GetAttackBuffsPowerBonusPercentage(*_eventData->GetPlayerBuffCache());
  context->TeamKey = "aw_attack_" + attack.WarGroupId + "_" + attack.NodeId;
  context->OnTeamSelectionCompleted = Engine::Bind(
      this, [this, chosen = _nodeAttackInfo](const std::shared_ptr<Team>& team, TeamSelectionContext& context) {
        _nodeAttackInfo = chosen;  // the player may have opened other nodes meanwhile
        return HandleTeam(team, context);
      });
  return context;
}

Engine::Ref<WarNodeStateInfo> AllianceWarsFacade::GetCurrentAttackedNode() const {
  const auto map = _nodeAttackInfo->NodeId.empty() ? nullptr : GetMapData(_nodeAttackInfo->AllianceId);
  return map ? map->GetNode(_nodeAttackInfo->NodeId) : nullptr;
}
int32_t AllianceWarsFacade::GetPreviousNumberOfDefeats() const { return _nodeAttackInfo->PreviousNumberOfDefeats; }

// ---- The start: the server says who fights

// Returns false if another member has attacked the same defenders while the player chose a team.
bool AllianceWarsFacade::HasSameDefenders(const AllianceWarsSetAttackerContext& context) const {
  const auto node = GetCurrentAttackedNode();
  return node && std::ranges::equal(NextDefenders(*node), context.CharactersIdAndLostHp, {}, [](const auto& defender) {
           return std::pair(defender->GameItem->Id(), defender->LostHp);
         });
}

bool AllianceWarsFacade::HandleTeam(const std::shared_ptr<Team>& team, TeamSelectionContext& context) {
  if (!team) {  // the player has left the selection
    UIManager::Instance().DisableLayer(UILayerConstants::LAYER_ZERO);
    return false;
  }
  UIManager::Instance().DisableLayer(UILayerConstants::LAYER_ONE);
  if (!HasSameDefenders(dynamic_cast<const AllianceWarsSetAttackerContext&>(context))) {
    _allianceWarsService->ForceNotifyStartNodeAttackError();
    return false;
  }
  _allianceWarsService->StartNodeAttack(_nodeAttackInfo->EventId, _nodeAttackInfo->WarGroupId, _nodeAttackInfo->NodeId,
                                        team->GetCharacterIds(false, true),
                                        Engine::Bind<&AllianceWarsFacade::OnStartNodeAttackSuccess>(this),
                                        Engine::Bind<&BattleFacade::AbandonBattle>(&*_battleFacade));
  return true;
}

void AllianceWarsFacade::OnStartNodeAttackSuccess(const Client::TBattleParameters& parameters) {
  _allianceWarsService->StoreBattle("Alliance Wars", parameters);
  AllianceWarsNodeStageInfo& attack = *_nodeAttackInfo;
  attack.OnBattleFinished = Engine::Bind<&AllianceWarsFacade::EndAttack>(this);
  attack.BattleId = parameters.BattleId;
  attack.CurrentBattleLeftTeam = parameters.Attackers;
  attack.CurrentBattleRightTeam = parameters.Defenders;
  attack.AttackerInjectedSkills = ClientBattleUtils::ExtractInjectedSkillIds(parameters.AttackerInjectedSkills);
  attack.DefenderInjectedSkills = ClientBattleUtils::ExtractInjectedSkillIds(parameters.DefenderInjectedSkills);
  LastBattleWarZone = attack.WarZone;
  _battleFacade->StartBattle(parameters, _nodeAttackInfo, Battle::EVadovGameMode::AllianceWars);
}

bool AllianceWarsFacade::IsAllianceWarsBattle() const {
  return _battleFacade->IsInBattleFor<AllianceWarsNodeStageInfo>();
}

float AllianceWarsFacade::GetBattleTimeoutInSeconds() const {
  static constexpr float BATTLE_TIMER_THRESHOLD = 10;  // the battle must end before the phase does, or it doesn't count
  if (!_eventData) return 0;
  const auto map = GetWarMapConfig();
  const float left = float(_eventData->GetCurrentPhaseDuration()) - BATTLE_TIMER_THRESHOLD;
  return map ? std::min(left, float(map->BattleTimeoutInMillis) / 1000) : left;
}

// ---- The end: no rewards, only points

void AllianceWarsFacade::EndAttack(const std::shared_ptr<Battle::BattleInstance>& battle, int32_t stars, bool hasWon,
                                   bool isSurrender, RewardsListener finished) {
  const AllianceWarsNodeStageInfo& attack = *_nodeAttackInfo;
  AnalyticsManager::Instance().TrackAllianceWarBattleEnd(attack.EventId, hasWon);
  auto handleResponse = [this, finished, hasWon, allianceId = attack.AllianceId, nodeId = attack.NodeId](
                            const Client::TAllianceWarEndNodeAttackResponse& response, int64_t serverTime) {
    const auto war = GetWarGroupStateInfo();
    const bool isNewer = war && war->Invasion && serverTime > war->ServerTime;
    if (isNewer && hasWon) ++war->Invasion->WinsPerNode[nodeId];
    if (response.UpdatedNode.IsSet()) UpdateNode(allianceId, nodeId, response.UpdatedNode, serverTime);
    finished({});
    if (!response.UpdatedNode.IsSet()) EvaluatePhaseChanged();  // the node came with an earlier response that was lost
  };
  auto handleFailure = [this, finished] {
    finished({});
    EvaluatePhaseChanged();  // the server may have counted the battle
  };
  _allianceWarsService->FinishNodeAttack(_battleFacade->EndOf(battle, stars, isSurrender),
                                         Engine::Bind(this, std::move(handleResponse)),
                                         Engine::Bind(this, std::move(handleFailure)));
}

void AllianceWarsFacade::LeaveBattleToAllianceWars() const {
  using ShowNode = ChangeUIStateFromAllianceWarsInvasionScreenCommand;
  const auto node = GetCurrentAttackedNode();
  The<EndMatchFacade>()->LeaveBattleAndChangeGameState(GameState::AllianceWars,
                                                       node ? std::make_shared<ShowNode>(*node) : nullptr);
}

// ---- Health

float AllianceWarsFacade::GetCharacterCurrentPercentageHp(const GICharacterAttributeData& character,
                                                          const Buffs& defenseBuffs) {
  float flat = 0, base = 1, total = 1;
  const auto data = VadovDataProviderFactory::GetFactory();
  for (const auto& buff : defenseBuffs) {
    const bool isActive = data && !buff->SkillId.empty();  // a buff may have no skill
    const auto skill = isActive ? data->GetSkillDataProvider()->GetSkill(buff->SkillId) : nullptr;
    if (!skill) continue;
    for (const Battle::Trigger& trigger : skill->Triggers()) {
      for (const auto& effect : trigger.Effects) {
        const auto change = effect ? effect->As<Battle::ChangeStatEffect>() : nullptr;
        if (!change || change->Stat != Battle::ECharacterStat::MaxHealth) continue;
        using enum Battle::EChangeStatMethod;
        float& part = change->Method == Flat ? flat : change->Method == BaseMultiplier ? base : total;
        if (change->Method != None) part += change->Amount.ToFloat();
      }
    }
  }
  const float health = total * (flat + base * float(character.Health()));
  return health < 1 ? 0 : std::clamp(health - float(character.LostHp), 1.0f, health) / health;
}

}  // namespace Quib

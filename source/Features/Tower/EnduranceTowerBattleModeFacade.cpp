#include "source/Features/Tower/EnduranceTowerBattleModeFacade.h"

#include "framework/UI/UIManager.h"
#include "protocol/battle_parameters.h"
#include "source/Common/Util/TextIn.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Characters/Models/PredefinedStats.h"
#include "source/Features/Store/EnergyOffer.h"
#include "source/Features/Teams/Team.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Features/Tower/EnduranceTowerInfo.h"
#include "source/Features/Tower/EnduranceTowerState.h"
#include "source/Features/Tower/TowerStates.h"
#include "source/Features/Tower/TowerTeamSelection.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

static const InitializeInventoryFacade::Entry<EnduranceTowerBattleModeFacade> _entry(52);

EnduranceTowerBattleModeFacade::EnduranceTowerBattleModeFacade(Engine::Ref<EnduranceTowerService> enduranceTowerService,
                                                               Engine::Ref<EnduranceTowerFacade> enduranceTowerFacade,
                                                               Engine::Ref<InventoryFacade> inventoryFacade,
                                                               Engine::Ref<GameItemFacade> gameItemFacade,
                                                               Engine::Ref<TeamSelectionFacade> teamSelectionFacade,
                                                               Engine::Ref<BattleFacade> battleFacade)
    : _enduranceTowerService(std::move(enduranceTowerService)),
      _enduranceTowerFacade(std::move(enduranceTowerFacade)),
      _inventoryFacade(std::move(inventoryFacade)),
      _gameItemFacade(std::move(gameItemFacade)),
      _teamSelectionFacade(std::move(teamSelectionFacade)),
      _battleFacade(std::move(battleFacade)) {
  const Engine::Callback<void()> notify = Engine::Bind(this, [this] { _teamSelectionFacade->OnHealthChanged.Raise(); });
  _enduranceTowerFacade->OnEnduranceTowerStatesUpdated.Add(notify);
  _enduranceTowerFacade->OnHealingChanged.Add(notify);
}

// ---- The team

bool EnduranceTowerBattleModeFacade::HasEnoughEnergy(const EnduranceTowerStageInfo& stage) const {
  return _inventoryFacade->GetItemQuantity(stage.Floor->EnduranceTower->EnergyId) >= stage.EnergyCost;
}

BattleFacade::Strengths EnduranceTowerBattleModeFacade::MakeDefenders(const EnduranceTowerStageInfo& stage) const {
  return ClientBattleUtils::FromDefenders(*_gameItemFacade, stage.Defenders);
}

void EnduranceTowerBattleModeFacade::SelectEnduranceTowerStage(const Stage& stage) {
  if (!stage) return;
  _stage = stage;
  const bool isRepeated = std::exchange(ShouldAutoRedirectToLastBattle, false);
  const EnduranceTowerInfo& tower = *stage->Floor->EnduranceTower;
  if (!HasEnoughEnergy(*stage)) return OfferEnergy(tower.EnergyId);
  const auto event = _enduranceTowerFacade->GetCurrentEventInfo();
  if (!event) return;
  auto context = std::make_shared<EnduranceTowerSetAttackersContext>();
  context->TeamSelectionKind = ETeamSelectionKind::EnduranceTower;
  context->MatchTitle = TextIn(tower.LocalizationKeysMap, "TITLE");
  const std::string about = TextIn(stage->LocalizationKeysMap, "DESCRIPTION");
  if (!about.empty()) context->DefendersTitle = about;
  context->Defenders = MakeDefenders(*stage);
  context->Restrictions = std::make_shared<StageRestrictions>(tower.CharacterRestriction);
  context->OnTeamSelectionCompleted =
      Engine::Bind(this, [this, stage, event](const std::shared_ptr<Team>& team, TeamSelectionContext&) {
        _stage = stage;  // the player may have looked at other stages meanwhile
        _enduranceTowerFacade->SetCurrentEnduranceTowerEventInfo(event);
        return HandleTeam(team);
      });
  const auto* price = event->EnduranceTowerRules().MainReviveIngredientCurve.GetFirstItem();
  context->TopBarItems.emplace();
  if (price) context->TopBarItems->push_back(price->ItemId);
  context->OpenHealPopupAutomatically = isRepeated;
  context->OpenInfo = [] { Morvent::UIManager::Instance().ChangeState(TowerStates::ENDURANCE_TOWER_INFO_POPUP); };
  context->TeamKey = "tower_attack_" + event->Id();
  context->PredefinedAttackers =
      ClientBattleUtils::FromPredefinedAttackers(*_gameItemFacade, stage->PredefinedAttackers);
  if (stage->PredefinedStats) context->PredefinedStats = std::make_shared<PredefinedStats>(*stage->PredefinedStats);
  // The player's characters may have fought on another device.
  _enduranceTowerFacade->SetStateCacheOutdated(event->Id());
  _teamSelectionFacade->OpenAttackScreen(std::move(context));
}

void EnduranceTowerBattleModeFacade::ReplayLastEnduranceTowerStage() {
  if (!_stage) ShouldAutoRedirectToLastBattle = false;
  SelectEnduranceTowerStage(_stage);
}

// ---- The start: the characters' health is requested first, then the start of the battle

bool EnduranceTowerBattleModeFacade::HandleTeam(const std::shared_ptr<Team>& team) {
  // The screen may have shown the characters' health in another tower.
  if (_enduranceTowerFacade->IsSomeCharacterDead(*team)) return false;
  _eventId = _enduranceTowerFacade->GetCurrentEventInfo()->Id();
  const PreBattleParameters parameters(*team, MakeDefenders(*_stage));
  auto begin = [this, team, parameters, attackers = team->GetCharacterIds(false, true)](const auto& state) {
    if (!state || _enduranceTowerFacade->IsSomeCharacterDead(*team)) return _battleFacade->AbandonBattle();
    Begin(parameters, attackers);
  };
  _enduranceTowerFacade->GetNewestState(_eventId, Engine::Bind(this, begin));
  return true;
}

void EnduranceTowerBattleModeFacade::Begin(const PreBattleParameters& parameters,
                                           const std::vector<std::string>& attackers) {
  auto request = [this, attackers](const auto& started, const auto& refused) {
    _enduranceTowerService->RequestStartBattle(attackers, _eventId, _stage->Id, started, refused);
  };
  _battleFacade->BeginBattle(Engine::Bind(this, request),
                             Engine::Bind(this, [this, parameters] { StartBattle(parameters); }));
}

void EnduranceTowerBattleModeFacade::ApplyHealth(const BattleFacade::Strengths& team, bool isDefender) {
  for (const auto& character : team) {
    const auto* state = _enduranceTowerFacade->GetCharacterStateForCurrentEvent(isDefender, *character);
    if (!state) continue;
    character->IsAlive = state->IsAlive;
    // A character may have lost more than its full health, if others had raised that in the last battle. It then begins
    // this battle with one point.
    character->LostHp = std::max(state->LostHp, 0);
  }
}

void EnduranceTowerBattleModeFacade::StartBattle(const PreBattleParameters& parameters) {
  ApplyHealth(parameters.PredefinedAttackers, false);
  ApplyHealth(parameters.Attackers, false);
  ApplyHealth(parameters.Defenders, true);
  _stage->OnBattleFinished = Engine::Bind<&EnduranceTowerBattleModeFacade::HandleBattleFinished>(this);
  _battleFacade->StartBattle(parameters, _stage);
  // The same objects are used in other modes, where the characters have full health.
  for (const auto& character : parameters.Attackers) {
    character->IsAlive = true;
    character->LostHp = 0;
  }
  _enduranceTowerFacade->SetStateCacheOutdated(_eventId);
}

// ---- The end

void EnduranceTowerBattleModeFacade::HandleBattleFinished(const std::shared_ptr<Battle::BattleInstance>& battle,
                                                          int32_t stars, bool hasWon, bool isSurrender,
                                                          RewardsListener finished) {
  auto handleRewards = [this, finished, hasWon](const std::vector<std::shared_ptr<GIItemDropEntity>>& rewards) {
    finished(rewards);
    if (hasWon) _enduranceTowerFacade->CheckIfCurrentEventAppliesToInitialReward();
  };
  _enduranceTowerService->RequestEndBattle(_battleFacade->EndOf(battle, stars, isSurrender),
                                           Engine::Bind(this, handleRewards), [finished] { finished({}); });
}

}  // namespace Quib

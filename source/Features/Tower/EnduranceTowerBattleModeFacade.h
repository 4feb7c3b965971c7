#pragma once

#include "source/Features/BattleModes/BattleFacade.h"
#include "source/Features/BattleModes/IStageInfo.h"

namespace Quib {

class EnduranceTowerFacade;
class EnduranceTowerService;
class EnduranceTowerStageInfo;
class GameItemFacade;
class InventoryFacade;

// The battles in an endurance tower. Each character begins a battle with the health that the last one has left.
class EnduranceTowerBattleModeFacade : public Engine::Object {
 public:
  using Stage = std::shared_ptr<EnduranceTowerStageInfo>;

  EnduranceTowerBattleModeFacade(Engine::Ref<EnduranceTowerService> enduranceTowerService,
                                 Engine::Ref<EnduranceTowerFacade> enduranceTowerFacade,
                                 Engine::Ref<InventoryFacade> inventoryFacade,
                                 Engine::Ref<GameItemFacade> gameItemFacade,
                                 Engine::Ref<TeamSelectionFacade> teamSelectionFacade,
                                 Engine::Ref<BattleFacade> battleFacade);

  void SelectEnduranceTowerStage(const Stage& stage);  // opens the team selection, if the player has enough energy
  void ReplayLastEnduranceTowerStage();
  const Stage& GetLastStageContext() const { return _stage; }  // the stage that the player last chose; null: none yet
  bool HasEnoughEnergy(const EnduranceTowerStageInfo& stage) const;
  // Returns the defenders with the strength that they will have in the battle.
  BattleFacade::Strengths MakeDefenders(const EnduranceTowerStageInfo& stage) const;
  // The player wants to repeat a lost battle: the tower's screen then opens the last stage at once, and the team
  // selection opens the popup for healing.
  bool ShouldAutoRedirectToLastBattle = false;

 private:
  bool HandleTeam(const std::shared_ptr<Team>& team);
  void Begin(const PreBattleParameters& parameters, const std::vector<std::string>& attackers);
  void StartBattle(const PreBattleParameters& parameters);
  void ApplyHealth(const BattleFacade::Strengths& team, bool isDefender);
  void HandleBattleFinished(const std::shared_ptr<Battle::BattleInstance>& battle, int32_t stars, bool hasWon,
                            bool isSurrender, RewardsListener finished);

  Engine::Ref<EnduranceTowerService> _enduranceTowerService;
  Engine::Ref<EnduranceTowerFacade> _enduranceTowerFacade;
  Engine::Ref<InventoryFacade> _inventoryFacade;
  Engine::Ref<GameItemFacade> _gameItemFacade;
  Engine::Ref<TeamSelectionFacade> _teamSelectionFacade;
  Engine::Ref<BattleFacade> _battleFacade;
  Stage _stage;
  std::string _eventId;
};

}  // namespace Quib

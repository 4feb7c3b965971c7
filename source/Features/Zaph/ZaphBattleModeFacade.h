#pragma once

#include "source/Features/BattleModes/BattleFacade.h"
#include "source/Features/BattleModes/IStageInfo.h"

namespace Quib {

class LocalizationService;
class ZaphEventFacade;
class ZaphEventInfo;
class ZaphEventServiceOnline;
class ZaphEventStageInfo;

// The battles for the stages of a Zaph event, from the choice of the team to what a victory changes.
class ZaphBattleModeFacade : public Engine::Object {
 public:
  using Stage = std::shared_ptr<ZaphEventStageInfo>;

  ZaphBattleModeFacade(Engine::Ref<TeamSelectionFacade> teamSelectionFacade,
                       Engine::Ref<ZaphEventServiceOnline> zaphEventService, Engine::Ref<BattleFacade> battleFacade,
                       Engine::Ref<LocalizationService> localizationService,
                       Engine::Ref<ZaphEventFacade> zaphEventFacade);

  bool CheckIfOn(const ZaphEventInfo& event) const;     // false: it has ended, and the player sees a message
  void StartMatchSetup(const Stage& stage);             // opens the team selection for the stage
  const Stage& GetStageData() const { return _stage; }  // the stage that the player last chose; null: none yet
  bool IsZaphBattleInProgress() const;

 private:
  bool HandleTeam(const Team& team);
  void StartBattle(const PreBattleParameters& parameters);
  void HandleBattleFinished(const std::shared_ptr<Battle::BattleInstance>& battle, int32_t stars, bool hasWon,
                            bool isSurrender, RewardsListener finished);
  void ApplyVictory(const Battle::BattleInstance& battle);
  void ReloadProgress();

  Engine::Ref<TeamSelectionFacade> _teamSelectionFacade;
  Engine::Ref<ZaphEventServiceOnline> _zaphEventService;
  Engine::Ref<BattleFacade> _battleFacade;
  Engine::Ref<LocalizationService> _localizationService;
  Engine::Ref<ZaphEventFacade> _zaphEventFacade;
  std::shared_ptr<ZaphEventInfo> _event;  // the event of the stage
  Stage _stage;
};

}  // namespace Quib

#include "source/Features/Zaph/ZaphBattleModeFacade.h"

#include "framework/UI/UIManager.h"
#include "protocol/battle_parameters.h"
#include "source/Battle/BattleInstance.h"
#include "source/Battle/Score/BattleAchievements.h"
#include "source/Battle/Score/ScoringModule.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Features/Characters/Models/RiggedCharacterAttributeData.h"
#include "source/Features/Teams/Team.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Features/Teams/TeamSelectionSorting.h"
#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Features/Zaph/ZaphEventInfo.h"
#include "source/Features/Zaph/ZaphEventStageInfo.h"
#include "source/Features/Zaph/ZaphStageInfoPopupContext.h"
#include "source/Features/Zaph/ZaphStates.h"
#include "source/Game/Dialogs/MessageBoxHelper.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

static const InitializeInventoryFacade::Entry<ZaphBattleModeFacade> _entry(42);

ZaphBattleModeFacade::ZaphBattleModeFacade(Engine::Ref<TeamSelectionFacade> teamSelectionFacade,
                                           Engine::Ref<ZaphEventServiceOnline> zaphEventService,
                                           Engine::Ref<BattleFacade> battleFacade,
                                           Engine::Ref<LocalizationService> localizationService,
                                           Engine::Ref<ZaphEventFacade> zaphEventFacade)
    : _teamSelectionFacade(std::move(teamSelectionFacade)),
      _zaphEventService(std::move(zaphEventService)),
      _battleFacade(std::move(battleFacade)),
      _localizationService(std::move(localizationService)),
      _zaphEventFacade(std::move(zaphEventFacade)) {}

// ---- The team

static BattleFacade::Strengths DefendersOf(const ZaphEventStageInfo& stage) {
  return {stage.RiggedStageDefenderList.begin(), stage.RiggedStageDefenderList.end()};
}

void ZaphBattleModeFacade::StartMatchSetup(const Stage& stage) {
  _stage = stage;
  _event = stage->RelatedEvent->shared_from_this();
  auto context = std::make_shared<SetAttackerTeamSelectionContext>();
  context->TeamSelectionKind = ETeamSelectionKind::Zaph;
  context->OwnSortingOption = ESortingOptions::Trending;
  context->ListsForbidden = true;
  context->OpenInfo = [stage] {
    Morvent::UIManager::Instance().ChangeState(ZaphStates::ZAPH_EVENT_INFO_POPUP, ZaphStageInfoPopupContext{stage});
  };
  context->ShowArt = [totem = _event->Totem->ImagePath](const auto& show) {
    show({.TotemPath = totem, .HasTotem = !totem.empty()});
    return SharedGuard();
  };
  context->RegionId = stage->GetRegionId();
  context->Defenders = DefendersOf(*stage);
  context->TotalPowerOverride = stage->TotalPowerOverride;
  context->Restrictions = stage->Restrictions;
  context->OnTeamSelectionCompleted =
      Engine::Bind(this, [this, stage, event = _event](const std::shared_ptr<Team>& team, TeamSelectionContext&) {
        _stage = stage;  // the player may have looked at other stages meanwhile
        _event = event;
        return HandleTeam(*team);
      });
  context->MatchTitle = _event->Totem->IsBossBattle() ? stage->Title : "zaphrnd_title_unlocked";
  const std::string boosts = stage->Limits.StatBoostsAsDescription(*_localizationService);
  context->MatchDescription =
      stage->Limits.GetDescription(*_localizationService, false) + " " + (boosts.empty() ? "" : "\n " + boosts);
  context->PredefinedStats = std::make_shared<PredefinedStats>(stage->Limits);
  context->IsSpecialTitle = stage->IsInsaneDifficulty;
  context->TrendingToons = stage->TrendingToons;
  for (const std::string& id : stage->TrendingToons) context->RecommendedCharacters.push_back({id});
  context->TeamKey = "zaph_attack_" + _event->Id;
  context->AttackerInjectableSkills = stage->GetAttackerInjectableSkills();
  _teamSelectionFacade->OpenAttackScreen(std::move(context));
}

// ---- The start: the battle is built while the request to the server runs

static void ShowEventEnded() {
  const auto goHome = [] { Morvent::UIManager::Instance().ChangeState(UIStateConstants::HOME); };
  MessageBoxHelper{"zaphrnd_event_has_ended_error_description", "zaphrnd_event_has_ended_error_title"}.ShowMessageBox(
      goHome, goHome);
}

bool ZaphBattleModeFacade::CheckIfOn(const ZaphEventInfo& event) const {
  const EZaphEventState state = _zaphEventFacade->GetState(event);
  const bool isOn = state == EZaphEventState::Activation || state == EZaphEventState::Active;
  if (!isOn) ShowEventEnded();
  return isOn;
}

bool ZaphBattleModeFacade::HandleTeam(const Team& team) {
  if (!CheckIfOn(*_event)) return false;
  auto request = [this, attackers = team.GetCharacterIds(false, true)](const auto& started, const auto& refused) {
    _zaphEventService->RequestStartMatch(attackers, _event->Id, _stage->StageId, started, refused);
  };
  auto build = [this, parameters = PreBattleParameters(team, DefendersOf(*_stage))] { StartBattle(parameters); };
  _battleFacade->BeginBattle(Engine::Bind(this, request), Engine::Bind(this, build));
  return true;
}

void ZaphBattleModeFacade::StartBattle(const PreBattleParameters& parameters) {
  PreBattleParameters all = parameters;
  all.ScoringRules = _stage->ScoringRules;
  all.Achievements = _event->BattleAchievements;
  _stage->OnBattleFinished = Engine::Bind<&ZaphBattleModeFacade::HandleBattleFinished>(this);
  _battleFacade->StartBattle(all, _stage);
}

bool ZaphBattleModeFacade::IsZaphBattleInProgress() const { return _battleFacade->IsInBattleFor<ZaphEventStageInfo>(); }

// ---- The end

void ZaphBattleModeFacade::HandleBattleFinished(const std::shared_ptr<Battle::BattleInstance>& battle, int32_t stars,
                                                bool /*hasWon*/, bool isSurrender, RewardsListener finished) {
  auto handleRewards = [this, battle, finished](const std::vector<std::shared_ptr<GIItemDropEntity>>& rewards) {
    finished(rewards);
    if (!battle->Surrendered() && battle->GetWinnerTeam() == Battle::EVadovTeam::Team1) ApplyVictory(*battle);
  };
  auto handleFailure = [this, finished] {  // the server may have counted the battle anyway
    finished({});
    ReloadProgress();
  };
  _zaphEventService->RequestEndMatch(_battleFacade->EndOf(battle, stars, isSurrender),
                                     Engine::Bind(this, handleRewards), Engine::Bind(this, handleFailure));
}

void ZaphBattleModeFacade::ReloadProgress() {
  _event->BattleAchievementsStatusDirty = true;
  _zaphEventFacade->TryRefreshBattleAchievementStatus(_event);
  _zaphEventFacade->GetZaphEventStages(_event, true);
}

void ZaphBattleModeFacade::ApplyVictory(const Battle::BattleInstance& battle) {
  const Battle::VadovModel& model = *battle.VadovModel;
  // The event's stages may have been loaded again, which creates new objects.
  const Stage stage = _event->GetStageById(_stage->StageId);
  if (!stage) return ReloadProgress();
  _zaphEventFacade->ApplyVictory(_event, stage, model.BattleAchievementModule->CompletedAchievementsList,
                                 model.ScoringModule->TotalScore);
}

}  // namespace Quib

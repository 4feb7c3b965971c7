// The battle for a stage of a campaign.

#include "engine/core/Random.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Campaign/BattleModeServiceOnline.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Teams/Team.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Screens/TutorialStatus.h"

namespace Quib {

// ---- The team

void CampaignBattleModeFacade::SelectCampaignStage(const Stage& stage) {
  if (GetMaxPossibleAutoWinsWithOwnedEnergyOrShowBuyEnergyPopup(*stage) > 0) SelectStage(stage);
}

BattleFacade::Strengths CampaignBattleModeFacade::MakeDefenders(const StageInfo& stage) const {
  const auto model = stage.GameItem();
  return model ? ClientBattleUtils::FromDefenders(*_gameItemFacade, model->Defenders()) : BattleFacade::Strengths();
}

void CampaignBattleModeFacade::SelectStage(const Stage& stage) {
  const auto model = stage->GameItem();
  if (!model) return;  // the catalogue lacks it
  auto context = std::make_shared<SetAttackerTeamSelectionContext>();
  context->TeamSelectionKind = ETeamSelectionKind::Campaign;
  context->RegionId = model->RelatedRegion();
  context->Defenders = MakeDefenders(*stage);
  context->Restrictions = stage->Restrictions();
  context->MatchTitle = GetMatchTitle(*stage);
  context->OnTeamSelectionCompleted = Engine::Bind(
      this, [this, chosen = WithCampaign(stage)](const std::shared_ptr<Team>& team, TeamSelectionContext&) {
        return OnTeamSelectionCompleted(chosen, team);
      });
  context->TeamKey = "campaign_attack_" + stage->Act->ActId();
  context->AttackerInjectableSkills = stage->GetAttackerInjectableSkills();
  context->PredefinedAttackers =
      ClientBattleUtils::FromPredefinedAttackers(*_gameItemFacade, model->PredefinedAttackers());
  context->PredefinedStats = model->PredefinedStats();
  _teamSelectionFacade->OpenAttackScreen(std::move(context));
}

std::string CampaignBattleModeFacade::GetMatchTitle(const StageInfo& stage) const {
  const auto& stages = stage.Act->Stages;
  const auto found = std::ranges::find(stages, stage.StageId(), [](const Stage& one) { return one->StageId(); });
  const auto number = found == stages.end() ? 0 : found - stages.begin() + 1;
  return StringUtils::TryFormat(_localizationService->Localize("campaign_battle_counter_header"), int32_t(number));
}

// ---- The start: the battle is built while its request is pending

static void TrackBattle(VadovAnalyticsEvent event, const StageInfo& stage, bool isVictory) {
  const auto model = stage.GameItem();
  const auto act = stage.Act->GameItem();
  BattleStage battleStage{.StageId = stage.StageId(), .ActId = stage.Act->ActId()};
  if (model) battleStage.StageName = model->Name();
  if (act) battleStage.ActName = act->Name();
  AnalyticsManager::Instance().TrackPveEvent(event, battleStage, isVictory, TutorialStatus::HasStep());
}

bool CampaignBattleModeFacade::OnTeamSelectionCompleted(const Stage& stage, const std::shared_ptr<Team>& team) {
  _stage = stage;
  if (!TutorialStatus::IsOnRailsCompleted()) {
    StartTutorialBattle();
    return true;
  }
  auto build = [this, parameters = PreBattleParameters(*team, MakeDefenders(*stage))] { StartBattle(parameters); };
  _battleFacade->BeginBattle(Engine::Bind<&CampaignBattleModeFacade::RequestStartStage>(this),
                             Engine::Bind(this, build));
  return true;
}

void CampaignBattleModeFacade::RequestStartStage(Engine::Callback<void(const Client::TBattleParameters&)> started,
                                                 Engine::Callback<void()> refused) {
  TrackBattle(VadovAnalyticsEvent::VadovStart, *_stage, false);
  _battleModeService->RequestStartStage(*_stage, _teamSelectionFacade->GetPlayerTeam()->GetCharacterIds(false, true),
                                        std::move(started), std::move(refused));
}

void CampaignBattleModeFacade::StartBattle(const PreBattleParameters& parameters) {
  _stage->BeginBattle();
  _stage->OnBattleFinished = Engine::Bind<&CampaignBattleModeFacade::NotifyEndCampaignStage>(this);
  _battleFacade->StartBattle(parameters, _stage);
}

// The server is notified of a tutorial's battle only when it is over.
void CampaignBattleModeFacade::StartTutorialBattle() {
  PreBattleParameters parameters(*_teamSelectionFacade->GetPlayerTeam(), MakeDefenders(*_stage));
  parameters.Seed = int32_t(Engine::Random::Seed());
  StartBattle(parameters);
}

// ---- The end

void CampaignBattleModeFacade::NotifyEndCampaignStage(const std::shared_ptr<Battle::BattleInstance>& battle,
                                                      int32_t stars, bool hasWon, bool isSurrender,
                                                      RewardsListener finished) {
  EndedBattle ended = _battleFacade->EndOf(battle, stars, isSurrender);
  if (TutorialStatus::IsOnRailsCompleted()) {
    if (hasWon && !_stage->AlreadyBeatenStage()) TutorialStatus::CountWonStage();
    return EndStage(std::move(ended), hasWon, finished);
  }
  ended.Attackers = ended.Defenders = {};  // empty: the teams that the server sets up now count
  auto endStage = [this, ended, hasWon, finished](const Client::TBattleParameters&) {
    EndStage(ended, hasWon, finished);
  };
  RequestStartStage(Engine::Bind(this, endStage), [finished] { finished({}); });
}

void CampaignBattleModeFacade::EndStage(EndedBattle battle, bool hasWon, RewardsListener finished) {
  const Stage stage = std::exchange(_stage, nullptr);
  AnalyticsManager::Instance().TrackCampaignBattleEnd(stage->Act->ActId(), hasWon);
  TrackBattle(VadovAnalyticsEvent::VadovEnd, *stage, hasWon);
  _battleModeService->RequestEndStage(stage->Act->Chapter->Campaign->CampaignId(), std::move(battle),
                                      std::move(finished));
}

}  // namespace Quib

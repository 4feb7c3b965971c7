#include "app/samples/game/CardTaps.h"
#include "app/samples/game/ModePlayer.h"
#include "engine/core/Text.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Campaign/CampaignStates.h"
#include "source/Features/Campaign/CampaignTexts.h"
#include "source/Features/Campaign/ECampaignGroupFlags.h"
#include "source/Features/Teams/TeamsStates.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Stage = std::shared_ptr<StageInfo>;

static std::string TitleOf(const GIBaseItem& item) {
  return Engine::ToUpper(The<LocalizationService>()->Localize(CampaignTexts::TitleKey(item)));
}

using Place = CardTaps::Place;

// Returns the next place to tap on the way to the stage, whichever screen is open.
static Place FindNext(const StageInfo& stage) {
  const ActInfo& act = *stage.Act;
  if (Hands::CanSee(CampaignStates::GAME_MODES)) return CardTaps::Find(TitleOf(*CampaignOf(stage).GameItem()));
  if (Hands::CanSee(CampaignStates::CHAPTERS)) return CardTaps::Find(TitleOf(*act.Chapter->GameItem()));
  if (!Hands::CanSee(UIStateConstants::CAMPAIGN) && !Hands::CanSee(CampaignStates::DAILY_CHALLENGES))
    return std::nullopt;
  const auto shown = The<CampaignBattleModeFacade>()->SelectedAct;
  if (!shown || shown->ActId() != act.ActId()) {
    return CardTaps::Find(Engine::ToUpper(The<LocalizationService>()->Localize(act.GameItem()->Name() + "_short")));
  }
  const std::string title = The<CampaignBattleModeFacade>()->GetMatchTitle(stage);
  const Place battle = CardTaps::FindInCard("Battle", title);
  return battle ? battle : CardTaps::FindInCard("Switch", title);  // such a card offers to win without a battle
}

static Engine::Routine Enter(Stage stage, ECampaignGroupFlags group) {
  const auto isWanted = ModePlayer::MakeAttemptCheck();
  Morvent::UIManager::Instance().ChangeState(CampaignStates::GAME_MODES, group);
  CardTaps taps;
  while (isWanted() && !Hands::CanSee(TeamsStates::SET_ATTACKERS)) {
    taps.TapIfStill(FindNext(*stage));
    for (int32_t frame = 0; frame < 3; ++frame) co_await Engine::NextFrame();  // the screen needs them to react
  }
}

// Returns the stage named by `ModePlayer::Stage`, or else the first open one that isn't beaten yet, or else the first
// of all. Today's challenge is a mode of its own.
static Stage ChooseStage() {
  const auto facade = The<CampaignBattleModeFacade>();
  if (const Stage named = facade->GetStageById(ModePlayer::Stage)) return named;
  Stage first;
  for (const auto& campaign : facade->Campaigns()) {
    if (campaign->IsAvailableDailyChallenge()) continue;
    for (const auto& chapter : campaign->Chapters) {
      if (!chapter->Status.Enabled) continue;
      for (const auto& act : chapter->Acts) {
        const size_t next = act->CountWonStages();
        if (!first) first = act->Stages.at(0);
        if (next < act->Stages.size() && act->Stages[next]->Status.Enabled) return act->Stages[next];
      }
    }
  }
  if (!first) throw Engine::MissingError("There is no stage to fight.");
  return first;
}
static const ModePlayer::Mode _campaign("campaign", [] {
  const Stage stage = WithCampaign(ChooseStage());
  const bool isEvent = CampaignOf(*stage).GameItem()->CampaignType() == ECampaignType::Event;
  Engine::Routines::Start(Enter(stage, isEvent ? ECampaignGroupFlags::Event : ECampaignGroupFlags::Fixed));
});

// Today's challenge, whose stages cost nothing but an attempt.
static const ModePlayer::Mode _daily("daily", [] {
  const auto campaign = The<CampaignBattleModeFacade>()->GetDailyChallengeCampaign();
  if (!campaign) throw Engine::MissingError("There is no challenge today.");
  Engine::Routines::Start(
      Enter(WithCampaign(campaign->Chapters.at(0)->Acts.at(0)->Stages.at(0)), ECampaignGroupFlags::DailyGoals));
});

}  // namespace Quib

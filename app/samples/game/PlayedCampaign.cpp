#include "app/samples/game/ModePlayer.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"

namespace Quib {

// The first stage that is open and not beaten yet, else the first of all.
static const ModePlayer::Mode _campaign("campaign", [] {
  const auto facade = Glidan::ServiceFactory::Instance().Resolve<CampaignBattleModeFacade>();
  std::shared_ptr<StageInfo> chosen = facade->GetStageById(ModePlayer::Stage);
  const bool isWanted = chosen != nullptr;
  for (const auto& campaign : facade->Campaigns()) {
    for (const auto& chapter : campaign->Chapters) {
      for (const auto& act : chapter->Acts) {
        for (const auto& stage : act->Stages) {
          if (!chosen ||
              (!isWanted && chosen->AlreadyBeatenStage() && stage->Status.Enabled && !stage->AlreadyBeatenStage())) {
            chosen = stage;
          }
        }
      }
    }
  }
  if (!chosen) throw Engine::MissingError("There is no stage.");
  facade->SelectCampaign(facade->Campaigns().at(0));  // through its screen, to which the battle leads back
  facade->SelectCampaignStage(chosen);
});

// The one of today, whose stages cost nothing but a try.
static const ModePlayer::Mode _daily("daily", [] {
  const auto facade = Glidan::ServiceFactory::Instance().Resolve<CampaignBattleModeFacade>();
  const auto campaign = facade->GetDailyChallengeCampaign();
  if (!campaign) throw Engine::MissingError("There is no challenge today.");
  facade->SelectCampaign(campaign);
  facade->SelectStage(campaign->Chapters.at(0)->Acts.at(0)->Stages.at(0));
});

}  // namespace Quib

#include "app/samples/game/ModePlayer.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"

namespace Quib {

// The first stage that is open and not beaten yet, else the first of all.
static const ModePlayer::Mode _campaign("campaign", [] {
  const auto facade = Glidan::ServiceFactory::Instance().Resolve<CampaignBattleModeFacade>();
  std::shared_ptr<StageInfo> chosen;
  if (!ModePlayer::Stage.empty()) return facade->SelectCampaignStage(facade->GetStageById(ModePlayer::Stage));
  for (const auto& campaign : facade->Campaigns()) {
    for (const auto& chapter : campaign->Chapters) {
      for (const auto& act : chapter->Acts) {
        for (const auto& stage : act->Stages) {
          if (!chosen || (chosen->AlreadyBeatenStage() && stage->Status.Enabled && !stage->AlreadyBeatenStage())) {
            chosen = stage;
          }
        }
      }
    }
  }
  if (!chosen) throw Engine::MissingError("There is no stage.");
  facade->SelectCampaignStage(chosen);
});

}  // namespace Quib

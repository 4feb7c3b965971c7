// Random days in the campaigns with random errors. See RandomDays.
#include "source/Features/Campaign/BattleModeServiceOnline.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/RandomDays.h"
#include "tests/support/SameAmounts.h"

namespace Quib {
namespace {

struct CampaignDaysTest : RandomDays {
  static Engine::Ref<CampaignBattleModeFacade> Campaigns() { return Locator().Resolve<CampaignBattleModeFacade>(); }
  static std::vector<std::shared_ptr<StageInfo>> Stages() {
    std::vector<std::shared_ptr<StageInfo>> stages;
    for (const auto& campaign : Campaigns()->Campaigns()) {
      for (const auto& chapter : campaign->Chapters) {
        for (const auto& act : chapter->Acts) stages.insert(stages.end(), act->Stages.begin(), act->Stages.end());
      }
    }
    return stages;
  }

  void Do(const std::string& action, std::mt19937& random) override {
    const auto stages = Stages();
    if (stages.empty()) return;
    const auto stage = stages[random() % stages.size()];
    if (action == "fight") {
      if (!stage->Status.Enabled) return;
      ModePlayer::Stage = stage->StageId();
      UnseenBattle::Decide = {};
      if (random() % 4 == 0) UnseenBattle::Decide = [](const auto&) { return std::nullopt; };  // the player gives up
      Fight("campaign");
    } else if (action == "win") {
      const Engine::Ref<BattleModeServiceOnline> service = ServiceLookup();
      service->RequestStageAutoWin(*Campaigns()->GetStageById("stage_pier"), 1 + int32_t(random() % 2), {});
    } else if (action == "refresh") {
      Campaigns()->RefreshStage(stage);
    }
  }
  void Refresh() override {  // a refused list is requested again each minute
    App->FramesUntil([] { return !Stages().empty(); }, 4000);
  }
  std::string Seen() override {
    if (!Locator().Resolve<CampaignBattleModeFacade>(true)) return "";  // the game is restarting
    std::string seen;
    for (const auto& stage : Stages()) {
      seen += stage->StageId() + (stage->Status.Enabled ? " " : " closed ");
      for (int32_t value : {stage->MaximumStarCount, stage->RemainingCompletionsInPeriod, stage->RefreshesInPeriod}) {
        seen += std::to_string(value) + " ";
      }
    }
    for (const auto& [id, amount] : OwnAmounts(Server)) seen += id + " " + std::to_string(amount) + ", ";
    return seen;
  }
};

TEST_F(CampaignDaysTest, AfterRandomDaysTheProgressMatchesTheServer) {
  Run("/campaign/v2/", {"fight", "fight", "win", "win", "refresh", "refresh", "reset", "restart"});
  if (getenv("LONG_RUNS")) Run("/battle/finish", {"fight", "fight", "win", "refresh"});
}

}  // namespace
}  // namespace Quib

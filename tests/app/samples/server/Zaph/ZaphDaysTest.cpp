// Random days with the bosses and random errors. See RandomDays.
#include "source/Battle/Score/BattleAchievements.h"
#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Features/Zaph/ZaphEventInfo.h"
#include "source/Features/Zaph/ZaphEventStageInfo.h"
#include "tests/support/RandomDays.h"
#include "tests/support/SameAmounts.h"

namespace Quib {
namespace {

struct ZaphDaysTest : RandomDays {
  using Event = ZaphEventFacade::Event;
  static Engine::Ref<ZaphEventFacade> Events() { return Locator().Resolve<ZaphEventFacade>(); }
  static Event Crew() {                                             // with its stages and achievements
    if (!Locator().Resolve<ZaphEventFacade>(true)) return nullptr;  // the game is restarting
    const Event event = Events()->GetEventById("zaph_crew");
    return event && !Events()->GetCachedStages(event).empty() && !event->BattleAchievementsStatusDirty ? event
                                                                                                       : nullptr;
  }

  void Do(const std::string& action, std::mt19937& random) override {
    if (!App->FramesUntil([] { return usleep(100), Crew() != nullptr; }, 500)) return;
    const Event crew = Crew();
    if (action == "claim") {
      for (const auto& achievement : crew->BattleAchievements) {
        const auto* statuses = crew->GetCachedBattleAchievementStatusList(achievement->Id());
        const bool isThere =
            statuses && std::ranges::any_of(*statuses, [](const auto& status) { return !status.second; });
        if (isThere) Events()->ClaimBattleAchievement(crew, achievement->Id(), {}, {});
      }
      return;
    }
    const auto& stage = crew->Stages.at(random() % crew->Stages.size());
    if (!stage->IsUnlocked()) return;
    ModePlayer::Stage = stage->StageId;
    UnseenBattle::Decide = {};
    if (action == "flee") UnseenBattle::Decide = [](const auto&) { return std::nullopt; };
    Fight("zaph");
    UnseenBattle::Decide = {};
  }
  void Refresh() override {
    WaitForResponses();                 // otherwise the next request would join one that may still fail
    Events()->ForceUpdateZaphEvents();  // happens every ten minutes; until then a refused list stays unknown
    EXPECT_TRUE(App->FramesUntil([] { return usleep(100), Crew() != nullptr; }));
    Settle();
  }

  std::string Seen() override {
    const Event crew = Crew();
    if (!crew) return "nothing";
    std::string seen;
    for (const auto& stage : crew->Stages) {
      seen += stage->StageId + (stage->IsBeaten() ? "! " : " ") + std::to_string(stage->HighestScore()) + ", ";
    }
    for (const auto& achievement : crew->BattleAchievements) {
      const auto* statuses = crew->GetCachedBattleAchievementStatusList(achievement->Id());
      if (!statuses) continue;
      for (const auto& [stage, isClaimed] : *statuses) {
        seen += achievement->Id() + " " + stage + (isClaimed ? " claimed, " : ", ");
      }
    }
    for (const auto& [id, amount] : OwnAmounts(Server)) seen += id + " " + std::to_string(amount) + ", ";
    return seen;
  }
};

TEST_F(ZaphDaysTest, AfterRandomDaysTheBossEventMatchesTheServer) {
  Run("/zaph/alliance/", {"fight", "fight", "flee", "claim", "claim", "reset"});
  if (getenv("LONG_RUNS")) Run("/battle/finish", {"fight", "fight", "flee", "claim"});
}

}  // namespace
}  // namespace Quib

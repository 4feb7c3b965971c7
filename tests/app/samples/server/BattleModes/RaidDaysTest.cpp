// Random days with thefts and random errors. See RandomDays.
#include "app/samples/server/Raids.h"
#include "source/Features/Crates/IRevengeService.h"
#include "source/Features/Raids/BattleLogFacade.h"
#include "source/Game/Inventory/Items/PlayerItemCompetitivePlayDefenseLog.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "source/Game/Services/ClientServices.h"
#include "tests/support/RandomDays.h"
#include "tests/support/SameAmounts.h"

namespace Quib {
namespace {

struct RaidDaysTest : RandomDays {
  static std::vector<std::shared_ptr<PlayerItemCrate>> Crates() {
    return Locator().Resolve<InventoryFacade>()->GetItemsByType<PlayerItemCrate>(EPlayerItemType::Crate);
  }
  void Do(const std::string& action, std::mt19937& random) override {
    const auto log = Locator().Resolve<BattleLogFacade>();
    UnseenBattle::Decide = {};
    if (random() % 3 == 0) UnseenBattle::Decide = [](const auto&) { return std::nullopt; };  // the player gives up
    if (action == "raid") {
      Fight("raid");
    } else if (action == "theft") {
      Server.AdvanceTime(1);
      Samples::StealCrate(*Server.Player(), Server.Time());
      Engine::Ref<IRevengeService>(ServiceLookup())->RequestCratesList();
    } else if (action == "revenge" &&
               std::ranges::count(Crates(), ECrateContestState::RevengeAvailable, &PlayerItemCrate::ContestState) > 0) {
      Fight("revenge");
    } else if (action == "claim" && log->HasCompetitivePlayDefenseLog()) {
      log->ClaimDefenderReward(log->GetCachedDefenseLogs()[0]);
    } else if (action == "wait") {
      Refresh();
    }
  }
  void Refresh() override {
    Play(130);  // until the log may be requested again
    Engine::Ref<IBattleLog>(ServiceLookup())->UpdateDefenseLogs({});
    Engine::Ref<IRevengeService>(ServiceLookup())->RequestCratesList();
    Settle();
  }
  std::string Seen() override {
    if (!Locator().Resolve<InventoryFacade>(true)) return "";  // the game is restarting
    std::set<std::string> seen;
    for (const auto& crate : Crates()) {
      seen.insert(crate->PlayerItemId + " " + Engine::EnumName(crate->ContestState) + " " +
                  Engine::EnumName(crate->State));
    }
    for (const auto& attack : Locator().Resolve<BattleLogFacade>()->GetCachedDefenseLogs()) {
      seen.insert("log " + attack->PlayerItemId);
    }
    for (const auto& [id, amount] : OwnAmounts(Server)) seen.insert(id + " " + std::to_string(amount));
    std::string text;
    for (const std::string& entry : seen) text += entry + ", ";
    return text;
  }
};

TEST_F(RaidDaysTest, AfterRandomDaysTheItemsMatchTheServer) {
  Run("/battlelog/", {"raid", "theft", "theft", "revenge", "revenge", "claim", "claim", "wait", "reset"});
  if (getenv("LONG_RUNS")) Run("/battle/finish", {"raid", "theft", "revenge", "wait"});
}

}  // namespace
}  // namespace Quib

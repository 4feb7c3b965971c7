// Random days in a war with random errors. See RandomDays.
#include "app/samples/server/Wars.h"
#include "protocol/player_gadgets.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "tests/support/RandomDays.h"
#include "tests/support/SameAmounts.h"

namespace Quib {
namespace {

struct WarDaysTest : RandomDays {
  static inline const std::vector<std::string> Friends{"chief", "judge", "mend", "sage", "wall"};
  static Engine::Ref<AllianceWarsFacade> Wars() { return Locator().Resolve<AllianceWarsFacade>(); }

  void SetUp() override {
    RandomDays::SetUp();
    BeginWar();
    Reset();
    ASSERT_TRUE(GoHome());
  }
  void BeginWar() {
    auto world = Server.World();
    Samples::BeginWarWithFoxes(*world.operator->(), Server.Channel, Server.Time(), world->Players.begin()->second);
  }

  void Do(const std::string& action, std::mt19937& random) override {
    if (action == "wait") {
      auto world = Server.World();
      if (world->Of<Samples::War>().Phase == EAllianceWarsPhase::Celebration) return BeginWar();
      return Samples::BeginNextWarPhase(*world.operator->(), Server.Channel, Server.Time());
    }
    if (!Locator().Resolve<AllianceWarsFacade>(true)) return;
    Wars()->Evaluate({}, {}, random() % 2 == 0);
    Settle();
    const auto war = Wars()->GetWarGroupStateInfo();
    if (action == "give" && war) Wars()->UpgradeAttackNodeBuff("buff_edge", 5, {}, {});
    if (action == "claim" && war) Wars()->ClaimWarResultRewards({}, {});
    const auto enemy = war ? war->GetEnemyMapData() : nullptr;
    if (!enemy || !action.starts_with("f")) return;
    const auto node = enemy->Nodes[random() % enemy->Nodes.size()]->Id;
    if (enemy->GetNode(node)->GetCurrentState() != ENodeState::AvailableToAttack) return;
    ModePlayer::Stage = node;
    ModePlayer::Team = {Friends[random() % Friends.size()]};
    UnseenBattle::Decide = {};
    if (action == "flee") UnseenBattle::Decide = [](const auto&) { return std::nullopt; };
    Fight("war");
    UnseenBattle::Decide = {};
  }
  void Refresh() override {  // like the war's map
    Wars()->Evaluate({}, {}, true);
    Settle();
  }

  std::string Seen() override {
    if (!Locator().Resolve<AllianceWarsFacade>(true)) return "nothing";  // the game is restarting
    const auto war = Wars()->GetWarGroupStateInfo();
    if (!war) {
      Wars()->Evaluate({}, {}, false);
      return "nothing";
    }
    std::string seen = Engine::EnumName(Wars()->GetWarPhase()) + ": ";
    if (const auto enemy = war->GetEnemyMapData()) {
      for (const auto& node : enemy->Nodes) {
        seen += node->Id + " " + std::to_string(node->NumberOfDefeats) + " " + std::to_string(node->PlayerWins) + " " +
                node->AttackerId + ", ";
      }
    }
    const auto gadgets = Service<GadgetService>();
    for (const std::string& id : Friends) {
      const auto* states = gadgets->TryGetCharacterBlockedStateList(id);
      const bool hasFought = states && std::ranges::any_of(*states, [](const Client::TBlockedState& state) {
                               return state.BlockedReason == Client::TEBlockedReason::ALLIANCE_WARS_EXHAUSTED_ATTACKERS;
                             });
      if (hasFought) seen += id + " has fought, ";
    }
    if (const auto buff = Wars()->GetCurrentEventData()->GetPlayerBuffCache()->GetAttackBuffById("buff_edge")) {
      seen += std::to_string(buff->CurrentValue) + " given, ";
    }
    for (const auto& [id, amount] : OwnAmounts(Server)) seen += id + " " + std::to_string(amount) + ", ";
    return seen;
  }
};

TEST_F(WarDaysTest, AfterRandomActionsAndErrorsTheWarMatchesTheServer) {
  Run("/alliancewar/", {"fight", "fight", "fight", "flee", "wait", "give", "claim", "reset"});
  if (getenv("LONG_RUNS")) Run("/battle/finish", {"fight", "fight", "flee", "give"});
}

}  // namespace
}  // namespace Quib

#pragma once

#include "protocol/characters.h"
#include "protocol/war_queries.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "tests/support/OwnedItems.h"

namespace Quib {

// A war between the player's "owls" and the "foxes". The player is "ann", an officer. Nodes hold three teams, each for
// two defeats, and the war's state has the server time 1000.
struct FoughtWar : OwnedItems {
  using Phase = EAllianceWarsPhase;
  using Ids = std::vector<std::string>;

  struct Clock : GlobalTimeFacade {
    int64_t Now = 0;
    int64_t ServerTime() const override { return Now; }
  };
  struct Alliance : AllianceFacade {
    ERoleInAlliance Role = ERoleInAlliance::Officer;
    std::string GetCurrentAllianceId() const override { return "owls"; }
    ERoleInAlliance GetPlayerRoleInAlliance() const override { return Role; }
  };
  struct Wars : AllianceWarsFacade {
    std::shared_ptr<AllianceWarsEventData> Event;
    std::string Reported;
    std::shared_ptr<AllianceWarsEventData> GetCurrentEventData() const override { return Event; }
    std::shared_ptr<WarGroupStateInfo> GetWarGroupStateInfo() const override { return Event->StateData()->WarGroup; }
    void SetViewingNode(WarNodeStateInfo& node, bool isViewing) override {
      Reported += node.Id + (isViewing ? "+" : "-");
    }
    void UpdateWarLog() override { Reported += "log "; }
    void UpdateAssignedNode(const std::string& nodeId) override { Reported += nodeId; }
    void SchedulePhaseRefresh() override { Reported += "phase "; }
  };
  Clock Time;
  Alliance Owls;
  Wars Facade;
  Client::AllianceWarEvaluationResult Evaluation;
  Client::TAllianceWarStateEntry State;
  std::shared_ptr<AllianceBuffCache> OwnBuffs = std::make_shared<AllianceBuffCache>(),
                                     EnemyBuffs = std::make_shared<AllianceBuffCache>();

  FoughtWar() {
    auto& locator = Glidan::ServiceFactory::Instance();
    locator.RegisterSingleton<GlobalTimeFacade>(Engine::Ref<GlobalTimeFacade>(Time));
    locator.RegisterSingleton<AllianceFacade>(Engine::Ref<AllianceFacade>(Owls));
    locator.RegisterSingleton<AllianceWarsFacade>(Engine::Ref<AllianceWarsFacade>(Facade));
    AccountSystem::Instance().AccountData = LoginData{.Owner = "ann"};
    for (const char* id : {"chief", "judge", "ember"}) {
      Client::TCharacter character;
      character.Id = id;
      AddModel<GICharacter>(character);
    }
    Evaluation.EventId = "war";
    for (const char* id : {"owls", "foxes"}) {
      Client::TPlayerAlliance alliance;
      alliance.AllianceId = alliance.Name = id;
      State.WarGroup->Alliances.push_back(alliance);
      State.WarGroup->AlliancesWarMaps[id] = {};
    }
    State.WarGroup->CurrentInvasion->AllianceA = "foxes";
    State.WarGroup->CurrentInvasion->AllianceB = "owls";
  }

  // A node of the map, for both sides. Its buff of the same name gives that much power: 10000 is a tenth.
  Client::TWarNode& Place(const std::string& id, const Ids& paths = {}, const std::string& buff = "",
                          int32_t power = 10000, int32_t exhaustedPower = 1000) {
    Client::TWarNode& node = Evaluation.AllianceWarConfig->WarMap->WarNodesList.emplace_back();
    node.Id = id;
    node.Paths = paths;
    node.WarNodeType->Hp = 3;
    node.WarNodeType->AllowedDefeats = 2;
    if (!buff.empty()) {
      node.NodeBuffId->Id = buff;
      node.NodeBuffId->SkillProgressionMap[0].ActiveSkillPowerBonus = power;
      node.NodeBuffId->SkillProgressionMap[0].InactiveSkillPowerBonus = exhaustedPower;
    }
    for (const char* alliance : {"owls", "foxes"}) Node(alliance, id) = Defended("somebody");
    return node;
  }
  Client::TWarNodeState& Node(const std::string& alliance, const std::string& id) {
    return State.WarGroup->AlliancesWarMaps[alliance].BattleNodes[id];
  }
  static Client::TWarNodeState Defended(const std::string& player, int32_t teams = 0, int32_t defeats = 0) {
    Client::TWarNodeState node;
    node.DefenderId = player;
    node.NumberOfDefeats = defeats;
    node.MinimumDefenderRoleId = 2;  // a member
    for (int32_t team = 1; team <= teams; ++team) {
      node.DefenderTeams[team].emplace_back().Identifier = team == 1 ? "chief" : "judge";
    }
    return node;
  }

  AllianceWarsEventData& Begin(Phase phase) {
    Evaluation.AllianceWarConfig->CurrentPhase = State.WarGroup->CurrentState = int32_t(phase);
    Facade.Event = std::make_shared<AllianceWarsEventData>(Evaluation, "owls", OwnBuffs, EnemyBuffs);
    Facade.Event->SetStateData(State, 1000);
    return *Facade.Event;
  }
  WarNodeStateInfo& Own(const std::string& id) { return *Facade.GetWarGroupStateInfo()->GetNodeData("owls", id); }
  WarNodeStateInfo& Enemy(const std::string& id) { return *Facade.GetWarGroupStateInfo()->GetNodeData("foxes", id); }
};

struct WarTest : testing::Test, FoughtWar {};

}  // namespace Quib

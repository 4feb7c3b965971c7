// Processing a war's data in the client: a push message, a newer state, the buffs of a node.
#include <benchmark/benchmark.h>
#include <malloc.h>

#include "app/samples/game/ContentHost.h"
#include "engine/Application.h"
#include "engine/core/Json.h"
#include "engine/device/Device.h"
#include "engine/net/WebRequest.h"
#include "framework/Framework.h"
#include "protocol/war_queries.h"
#include "source/Common/Content/QuibStaticContentManager.h"
#include "source/Features/AllianceWars/AllianceWarsMessageParser.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Features/AllianceWars/Zones/AllianceWarsInvasionZoneItemViewModel.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"
#include "tests/source/Features/AllianceWars/TestWarMap.h"
#include "tests/support/BattleContent.h"

namespace Quib {
namespace {

// A map with three nodes per layer, five buffs, and a path from each node to all nodes of the next layer.
struct War {
  Engine::Application App;
  Client::AllianceWarEvaluationResult Evaluation;
  Client::TAllianceWarStateEntry State;
  std::shared_ptr<AllianceBuffCache> Own = std::make_shared<AllianceBuffCache>(),
                                     Enemy = std::make_shared<AllianceBuffCache>();
  std::shared_ptr<AllianceWarsEventData> Event;

  static std::string Id(int32_t layer, int32_t place) { return std::to_string(layer) + "_" + std::to_string(place); }

  explicit War(int32_t layers) {
    Morvent::AddFramework();
    App.Start();
    for (int32_t i = 0; i < layers * 3; ++i) {
      const int32_t layer = i / 3;
      Client::TWarNode& node = Evaluation.AllianceWarConfig->WarMap->WarNodesList.emplace_back();
      node.Id = Id(layer, i % 3);
      for (int32_t place = 0; place < 3 && layer + 1 < layers; ++place) node.Paths.push_back(Id(layer + 1, place));
      node.WarNodeType->Hp = node.WarNodeType->AllowedDefeats = 3;
      node.NodeBuffId->Id = "buff_" + std::to_string(i % 5);
      node.NodeBuffId->SkillProgressionMap[0].ActiveSkillPowerBonus = 1000;
      State.WarGroup->AlliancesWarMaps["owls"].BattleNodes[node.Id].DefenderId = "eve";
    }
    State.WarGroup->CurrentState = int32_t(EAllianceWarsPhase::Invasion1);
    Begin();
  }
  void Begin() {
    Event = std::make_shared<AllianceWarsEventData>(Evaluation, "owls", Own, Enemy);
    Event->SetStateData(State, 1000);
  }
  WarNodeStateInfo& Node(const std::string& id) { return *Event->GetMapData("owls")->GetNode(id); }
};

const std::string _push = R"({"invasion":1,"timestamp":1000000,"eventId":"5f0c-war","warGroupId":"group-17",
  "nodeOwner":"foxes","player":"bob","playerName":"Bob","nodeId":"0_0","allianceId":"owls","isViewing":false,
  "nodeState":{"identifier":"0_0","defenderId":"eve","attackerId":"","minimumDefenderRole":2,"numberOfDefeats":3,
  "score":{"wins":1,"totalAttempts":4,"lastWinTimestamp":900000}}})";

void WarPushReading(benchmark::State& state) {
  for (auto _ : state) benchmark::DoNotOptimize(Engine::Json::Parse(_push));
}
BENCHMARK(WarPushReading);

void WarPush(benchmark::State& state) {  // at most twice as long as WarPushReading
  War war(5);
  const auto& parser = AllianceWarsMessageParser::Of(EAllianceWarsPusherMessage::EndAttackMessage);
  int64_t time = 1000;
  for (auto _ : state) {
    const AllianceWarsMessage message = parser.ParseMessage(_push);
    war.Event->StateData()
        ->WarGroup->GetNodeData(message.AllianceId, message.NodeId)
        ->Apply(*message.NodeState, ++time);
  }
}
BENCHMARK(WarPush);

void WarBuffs(benchmark::State& state) {  // with 15 layers at most 10 times as long as with 3
  War war(int32_t(state.range(0)));
  WarNodeStateInfo& last = war.Node(War::Id(int32_t(state.range(0)) - 1, 0));
  for (auto _ : state) benchmark::DoNotOptimize(last.GetBuffSet(false));
}
BENCHMARK(WarBuffs)->Arg(3)->Arg(15)->Unit(benchmark::kMicrosecond);

// "growth" is the memory after 1,000 states, divided by that after 10. It must be 1.
void WarStates(benchmark::State& state) {
  War war(10);
  for (auto _ : state) {
    double afterTen = 0;
    for (int32_t i = 1; i <= 1000; ++i) {
      war.Begin();
      if (i == 10) afterTen = double(mallinfo2().uordblks);
    }
    state.counters["growth"] = double(mallinfo2().uordblks) / afterTen;
  }
}
BENCHMARK(WarStates)->Unit(benchmark::kMillisecond)->Iterations(1);

// A war whose defenders' power comes from the battle data, so that it is computed again with each message.
struct WarWithBattleData : SeenWar {
  BattleContent Data;
  ContentHost Host;

  WarWithBattleData() {
    Host.PublishTexts("1");
    for (const auto type : ContentHost::AllTypes) Host.PublishList(type, "1", R"({"BundleEntryList": []})");
    Engine::Device().ShippedFolder = Data.Package();
    Engine::WebRequest::Route("https://cdn/", Host.Address() + "/");
    auto& content = QuibStaticContentManager::Instance();
    content.Initialize();
    App.FramesUntil([&] { return content.IsInitialized(); });
    content.UpdateStaticContent(Versions("1"));
    VadovDataProviderFactory::Initialize();
    App.FramesUntil([] { return VadovDataProviderFactory::IsInitialized(); });
  }
};

// Messages about one node, on a map of 10 or 100 nodes in groups of ten behind a tower. With 100 at most 1.5 times as
// long as with 10.
void WarMapNews(benchmark::State& state) {
  WarWithBattleData war;
  const auto idOf = [](int64_t number) { return "node_" + std::to_string(number); };
  for (int64_t i = 0; i < state.range(0); ++i) {
    SeenWar::Ids paths;
    for (int64_t next = i + 1; i % 10 == 0 && next < i + 10; ++next) paths.push_back(idOf(next));
    auto& place = war.Place(idOf(i), paths, i % 10 == 0 ? "buff_" + std::to_string(i) : "");
    place.WarNodeType->NodeVisualType = 2;
    place.WarZone = int32_t(i / 10 % 5);
    war.Node("foxes", idOf(i)) = SeenWar::Defended("eve", 3);
  }
  war.Build(EAllianceWarsPhase::Invasion1, "foxes");
  for (const EWarZone zone : Engine::EnumValues<EWarZone>()) {  // the labels of the map's zones get the news, too
    const auto sign = Engine::Resources::Read<Engine::SceneObject>(Engine::Format(
        R"({{ "type": "Template", "copy": "Assets/Features/AllianceWars/zone_invaded.template",
              "AllianceWarsInvasionZoneItemViewModel": {{ "_zone": "{0}" }} }})",
        Engine::EnumName(zone)));
    Engine::Copy(sign).Find<AllianceWarsInvasionZoneItemViewModel>()->Setup(*war.Facade.Event->GetMapData("foxes"));
  }
  war.App.Frames(1);
  WarNodeStateInfo& node = war.Enemy(idOf(1));
  int32_t defeats = 0;  // the node is beaten after six defeats; the next message restores it
  for (auto _ : state) war.Update(node, SeenWar::Defended("eve", 3, ++defeats % 7));
}
BENCHMARK(WarMapNews)->ArgName("nodes")->Arg(10)->Arg(100)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Quib

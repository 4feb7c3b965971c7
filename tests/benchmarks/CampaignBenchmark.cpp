// A frame in which the player scrolls through an act. Goal: with 500 stages at most 1.5 times as long as with 10.
#include <benchmark/benchmark.h>

#include "app/samples/server/Campaigns.h"
#include "engine/ui/ScrollView.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Campaign/Stages/CampaignStageViewModel.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

// Adds or removes stages until the act has `count`.
void MakeStages(Samples::SampleServer& server, const std::string& actId, size_t count) {
  const auto campaigns = server.World().Of<Samples::Campaigns>();
  auto& acts = campaigns->Models.ListActsResponse->ActList;
  auto& stages = campaigns->Models.ListStagesResponse->StageList;
  auto& references = std::ranges::find(acts, actId, [](const auto& act) { return std::string(act.Id); })->Stages;
  const auto pattern = *std::ranges::find(stages, references.back().ModelReference,
                                          [](const auto& stage) { return std::string(stage.Id); });
  references.resize(std::min(references.size(), count));
  while (references.size() < count) {
    stages.push_back(pattern);
    stages.back().Id = "stage_" + std::to_string(references.size());
    references.push_back(references.back());
    references.back().ModelReference = stages.back().Id;
    references.back().Weight = int32_t(references.size());
  }
}

void ScrollThroughAct(benchmark::State& state) {
  Samples::SampleServer server;
  MakeStages(server, "act_peaks", size_t(state.range(0)));
  TestFolder folder;
  PlayedGame game;
  game.Start(folder.Path, server.Address());
  game.GoHome();
  game.App->Frames(600);  // until all battle data is loaded
  const auto stage = The<CampaignBattleModeFacade>()->GetStageById("stage_peaks_1");
  Morvent::UIManager::Instance().ChangeState("CAMPAIGN", WithCampaign(stage->Act->shared_from_this()));
  Hands::Wait(3);
  auto& list = *Engine::Scenes::FindAll<CampaignStageViewModel>().at(0)->Owner().FindAbove<Engine::ScrollView>();
  float speed = -2000;  // one card in seven frames
  for (auto _ : state) {
    if (list.Place().X >= 0.95f) speed = 2000;
    if (list.Place().X <= 0.05f) speed = -2000;
    list.Velocity.X = speed;
    game.App->Frame();
  }
  state.counters["cards"] = double(Engine::Scenes::FindAll<CampaignStageViewModel>().size());
  game.App.reset();
}
BENCHMARK(ScrollThroughAct)->ArgName("stages")->Arg(10)->Arg(500)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Quib

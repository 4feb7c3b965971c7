// The forecast of the next five turns, which is computed at each turn, for fighters who need this many ticks until
// their turn. Goal: at most 1.5 times as long for the larger number. More means that some code counts the ticks one by
// one.

#include <benchmark/benchmark.h>

#include "source/Battle/BattleInstance.h"
#include "source/Battle/BattleUtils.h"
#include "source/Battle/Program/BattleDataFolder.h"
#include "source/Features/BattleView/Director/TurnForecast.h"

namespace {

using namespace Quib::Battle;

void PredictedTurns(benchmark::State& state) {
  static const BattleDataFolder data("Assets/Samples/battle");
  const auto battle = BattleUtils::CreateBattleInstance(SampleBattles(data).Make(1));
  const CustomFloat multiplier = battle->VadovModel->GlobalDataProvider()[EGlobalVadovVariable::SpeedMultiplier];
  CustomFloat speed = VadovModel::MaxActionTimer / multiplier / int32_t(state.range(0));
  for (VadovCharacter* character : battle->VadovModel->AllCharacters) {
    character->Stats.Speed = FloatRangeStat(speed, CustomFloat::Zero, speed);
    speed *= CustomFloat(1.01f);
  }
  if (Quib::PredictTurns(*battle->VadovModel, nullptr).empty()) return state.SkipWithError("Nobody has a turn.");
  for (auto _ : state) benchmark::DoNotOptimize(Quib::PredictTurns(*battle->VadovModel, nullptr));
}
BENCHMARK(PredictedTurns)->ArgName("ticks")->Arg(3)->Arg(300);

}  // namespace

// A turn of the sample battles, compared with the same fighters whose passives do nothing ("turn"). Goal: at most 2.5
// times as long. More means that waiting passives have become expensive.

#include <benchmark/benchmark.h>

#include "source/Battle/BattleInstance.h"
#include "source/Battle/BattleUtils.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Battle/Program/BattleDataFolder.h"
#include "source/Battle/Skills/Trigger.h"

namespace {

using namespace Quib::Battle;

// The same skills, but passives without a single trigger.
class IdlePassives : public IVadovSkillDataProvider {
 public:
  explicit IdlePassives(std::shared_ptr<IVadovSkillDataProvider> skills) : _skills(std::move(skills)) {}

  const std::string& Version() const override { return _skills->Version(); }
  const std::shared_ptr<const ISkill>& GetSkill(std::string_view skillId) override {
    const std::shared_ptr<const ISkill>& skill = _skills->GetSkill(skillId);
    if (!skill || skill->SkillType == ESkillType::Active) return skill;
    std::shared_ptr<const ISkill>& idle = _idle[skill->Id];
    if (!idle) {
      idle = std::make_shared<ISkill>(skill->Id, skill->Name, "", "", "", "", 0, 0, "1", skill->SkillType,
                                      std::vector<Trigger>());
    }
    return idle;
  }
  void GetSkills(const std::vector<std::string>& skillIds,
                 std::vector<std::shared_ptr<const ISkill>>& skills) override {
    for (const std::string& id : skillIds) skills.push_back(GetSkill(id));
  }
  void ClearCache() override { _skills->ClearCache(); }
  Engine::Event<const std::string&>& OnErrorSkillFileNotFound() override { return _skills->OnErrorSkillFileNotFound(); }

 private:
  std::shared_ptr<IVadovSkillDataProvider> _skills;
  std::map<std::string, std::shared_ptr<const ISkill>> _idle;
};

class IdleData : public IVadovDataProvider {
 public:
  explicit IdleData(std::shared_ptr<IVadovDataProvider> data)
      : _data(std::move(data)), _skills(std::make_shared<IdlePassives>(_data->GetSkillDataProvider())) {}

  const std::shared_ptr<IGlobalVadovDataProvider>& GetGlobalDataProvider() const override {
    return _data->GetGlobalDataProvider();
  }
  const std::shared_ptr<IVadovCharacterDataProvider>& GetCharacterDataProvider() const override {
    return _data->GetCharacterDataProvider();
  }
  const std::shared_ptr<IVadovSkillDataProvider>& GetSkillDataProvider() const override { return _skills; }
  const std::shared_ptr<IVadovAIBehaviorDataProvider>& GetAIBehaviorDataProvider() const override {
    return _data->GetAIBehaviorDataProvider();
  }

 private:
  std::shared_ptr<IVadovDataProvider> _data;
  std::shared_ptr<IVadovSkillDataProvider> _skills;
};

void Play(benchmark::State& state, bool isIdle) {
  static const BattleDataFolder data("Assets/Samples/battle");
  const SampleBattles battles(data);
  const auto idle = std::make_shared<IdleData>(data.Provider);
  int64_t turns = 0;
  int32_t seed = 0;
  const auto play = [&] {
    BattleData battle = battles.Make(++seed % 500);
    if (isIdle) battle.VadovDataProvider = idle;
    turns += BattleUtils::GenerateBattle({battle}, false).finalBattleInstance->VadovModel->TurnCount;
  };
  while (seed < 50) play();  // loads the files
  turns = 0;
  for (auto _ : state) play();
  state.counters["turn"] = benchmark::Counter(double(turns), benchmark::Counter::kIsRate | benchmark::Counter::kInvert);
}

void TurnWithPassives(benchmark::State& state) { Play(state, false); }
BENCHMARK(TurnWithPassives)->Unit(benchmark::kMicrosecond);

void TurnWithIdlePassives(benchmark::State& state) { Play(state, true); }
BENCHMARK(TurnWithIdlePassives)->Unit(benchmark::kMicrosecond);

}  // namespace

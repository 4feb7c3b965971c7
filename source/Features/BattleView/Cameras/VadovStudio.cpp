#include "source/Features/BattleView/Cameras/VadovStudio.h"

#include "source/Battle/Model/VadovModel.h"
#include "source/Features/BattleView/Animation/SkillManager.h"
#include "source/Features/BattleView/NewVadovFacade.h"
#include "source/Features/BattleView/Stage/MaestroSceneObject.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using namespace Battle;

DESCRIBE(VadovStudio, Engine::Component);

// ---- The fighters. The rules give them no skills: their files define what they can show

static std::vector<VadovCharacter*> MakeTeam(const std::vector<std::string>& ids, EVadovTeam team, BattleArena& arena) {
  std::vector<VadovCharacter*> fighters;
  for (const std::string& id : ids) {
    const VadovCharacterStats stats(/*baseHealth=*/100, /*baseAttack=*/1, /*baseDefense=*/1, /*baseSpeed=*/1, 0, 0, 0,
                                    0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0);
    fighters.push_back(&arena.Make<VadovCharacter>(id, id, /*regionId=*/"", 0, 0, 0, 0, 0, team, stats,
                                                   VadovCharacterTags(), ActiveSkillList(), PassiveSkillList(),
                                                   std::vector<Tag>()));
  }
  return fighters;
}

static std::shared_ptr<VadovModel> CreateMockVadovModel(const VadovStudioSetup& setup) {
  using None = std::vector<std::string>;
  const auto data = VadovDataProviderFactory::GetFactory();
  auto arena = std::make_unique<BattleArena>();
  auto left = MakeTeam(setup.LeftTeam, EVadovTeam::Team1, *arena);
  auto right = MakeTeam(setup.RightTeam, EVadovTeam::Team2, *arena);
  return std::make_shared<VadovModel>(
      std::move(arena), std::move(left), std::move(right), None(), /*seed=*/0, setup.RegionId,
      std::vector<std::shared_ptr<IScoringRule>>(), data->GetGlobalDataProvider(), data->GetSkillDataProvider(),
      data->GetAIBehaviorDataProvider(), None(), None(), std::vector<std::shared_ptr<IBattleAchievement>>());
}

const std::vector<VadovCharacter*>& VadovStudio::Attackers() const {
  return _vadovModel->GetTeam(CurrentEditingSetUp.IsLeftTeamAttacking ? EVadovTeam::Team1 : EVadovTeam::Team2);
}
const std::vector<VadovCharacter*>& VadovStudio::Defenders() const {
  return _vadovModel->GetTeam(CurrentEditingSetUp.IsLeftTeamAttacking ? EVadovTeam::Team2 : EVadovTeam::Team1);
}

std::string VadovStudio::SelectedAttacker() const {
  const auto index = size_t(CurrentEditingSetUp.AttackerIndex);
  return index < Attackers().size() ? Attackers()[index]->UniqueId : "";
}
std::vector<std::string> VadovStudio::SelectedDefenders() const {
  std::vector<std::string> ids;
  const std::vector<bool>& selected = CurrentEditingSetUp.SelectedDefenders;
  for (size_t i = 0; i < std::min(selected.size(), Defenders().size()); ++i) {
    if (selected[i]) ids.push_back(Defenders()[i]->UniqueId);
  }
  return ids;
}

// ---- The stage

void VadovStudio::HandleSceneStart() {
  const auto stage = MaestroSceneObject::Instance();
  _vadovModel = CreateMockVadovModel(CurrentEditingSetUp);
  _vadovView = Engine::MakeOwned<QuibVadovView>(*stage);
  The<NewVadovFacade>()->VadovView = *_vadovView;
  stage->Initialize(*_vadovModel, *_vadovView);
  StartRoutine(PlayOverAndOver());
}
void VadovStudio::HandleDestruction() {
  The<NewVadovFacade>()->VadovView = nullptr;
  _vadovView = nullptr;
}

Engine::Routine VadovStudio::PlayOverAndOver() {
  const std::string attacker = SelectedAttacker();
  const std::vector<std::string> defenders = SelectedDefenders();
  const std::string skill = CurrentEditingSetUp.SkillId;
  const Engine::Wait untilIdle = Engine::Until([this] { return !_vadovView->Busy.IsBusy(); });
  co_await Engine::Until([&] { return _vadovView->Skills->GetSkillInfo(attacker, skill) != nullptr; });
  while (true) {
    co_await Engine::Seconds(1);
    co_await untilIdle;
    ++_playCount;
    _vadovView->RunSkill({.SkillId = skill, .AttackerId = attacker, .DefenderIds = defenders, .EnemyIds = defenders});
    co_await untilIdle;
    _vadovView->ResetScene();
  }
}

}  // namespace Quib

#pragma once

#include "source/Battle/BattleInstanceData.h"
#include "source/Features/BattleModes/IStageInfo.h"

namespace Quib {

// The data from which a battle's scene builds the battle. It is the context of the game state `Pranking`.
struct VadovMaestroInput : Engine::Object {
  struct Team : Battle::BattleTeam {
    std::vector<int32_t> Skins;
    std::vector<std::string> InjectedSkills;  // each fighter of the team has them
  };

  int32_t Seed = 0;
  std::shared_ptr<IStageInfo> Stage;
  Battle::EVadovGameMode GameMode = Battle::EVadovGameMode::None;
  std::vector<std::shared_ptr<Battle::IScoringRule>> ScoringRules;
  std::vector<std::shared_ptr<Battle::IBattleAchievement>> BattleAchievements;
  Team Attackers, Defenders;

  std::string Region() const { return Stage ? Stage->GetRegionId() : ""; }
  Battle::BattleInstanceData CreateBattleInstanceData(std::shared_ptr<Battle::IVadovDataProvider> dataProvider) const {
    return {Attackers,
            Defenders,
            Seed,
            Attackers.InjectedSkills,
            Defenders.InjectedSkills,
            Region(),
            std::move(dataProvider),
            ScoringRules,
            GameMode,
            BattleAchievements};
  }
};

}  // namespace Quib

#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Any.h"
#include "engine/core/Callback.h"

namespace Quib {

namespace Battle {
class BattleInstance;
}
class GIItemDropEntity;
class TotemInfo;

// Called when a stage's battle has ended. It must call the listener, because the end screen waits for the rewards.
using RewardsListener = Engine::Callback<void(const std::vector<std::shared_ptr<GIItemDropEntity>>& rewards)>;
using OnBattleFinishedListener =
    Engine::Callback<void(const std::shared_ptr<Battle::BattleInstance>& endedBattleInstance, int32_t stars,
                          bool hasWon, bool isSurrender, RewardsListener onBattleFinished)>;

// What the start and the end of a battle need to know of its stage, in every mode. An empty result means that there is
// none.
struct IStageInfo {
  virtual ~IStageInfo() = default;
  virtual bool HasTotem() const { return false; }  // an object in the arena that gives skills
  virtual std::shared_ptr<TotemInfo> GetTotem() const { return nullptr; }
  virtual void HandleStageTotemClicked() {}
  virtual std::string GetEndMatchUIState() const = 0;
  virtual std::string GetRegionId() const = 0;
  virtual Engine::Any GetContext() const { return {}; }
  virtual std::vector<std::string> GetAttackerInjectableSkills() const { return {}; }
  virtual std::vector<std::string> GetAttackerInjectedSkills() const { return {}; }
  virtual std::vector<std::string> GetDefenderInjectedSkills() const { return {}; }
  virtual bool UpdatesTrophies() const { return false; }
  virtual bool DeliversRewards() const { return true; }
  virtual std::vector<std::string> GetRewardsHashReference(int32_t /*starCount*/) const { return {}; }
  virtual std::string GetStageId() const = 0;

  OnBattleFinishedListener OnBattleFinished;
};

}  // namespace Quib

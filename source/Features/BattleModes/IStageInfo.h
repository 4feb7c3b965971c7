#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

namespace Battle {
class BattleInstance;
}
class GICharacterAttributeData;
class GICrate;
class GIItemDropEntity;
class TotemInfo;

using RewardsListener = Engine::Callback<void(const std::vector<std::shared_ptr<GIItemDropEntity>>& rewards)>;
// Called when a stage's battle has ended. It must call `onBattleFinished`: the end screen waits for the rewards.
using OnBattleFinishedListener =
    Engine::Callback<void(const std::shared_ptr<Battle::BattleInstance>& endedBattleInstance, int32_t stars,
                          bool hasWon, bool isSurrender, RewardsListener onBattleFinished)>;

// The properties of a stage that are needed at the start and the end of a battle, in every mode. An empty result means
// that there is none.
struct IStageInfo {
  virtual ~IStageInfo() = default;
  virtual bool HasTotem() const { return false; }  // an object in the arena that gives skills
  virtual std::shared_ptr<TotemInfo> GetTotem() const { return nullptr; }
  virtual void HandleStageTotemClicked() {}
  // The end screen; by default the one with stars and rewards.
  virtual std::string GetEndMatchUIState() const { return UIStateConstants::END_MATCH_CAMPAIGN; }
  virtual std::string GetRegionId() const = 0;
  virtual std::vector<std::string> GetAttackerInjectableSkills() const { return {}; }
  virtual std::vector<std::string> GetAttackerInjectedSkills() const { return {}; }
  virtual std::vector<std::string> GetDefenderInjectedSkills() const { return {}; }
  virtual bool IsAgainstPlayer() const { return false; }
  virtual bool UpdatesTrophies() const { return false; }
  virtual std::shared_ptr<GICrate> GetCrate() const { return nullptr; }  // that the winner may get
  virtual bool GivesPointsWhenLost() const { return false; }
  virtual std::string GetSurrenderDescription() const { return ""; }  // what it costs, a key; "": the whole battle
  virtual bool DeliversRewards() const { return true; }
  virtual std::vector<std::string> GetRewardsHashReference(int32_t /*starCount*/) const { return {}; }
  virtual bool FillsStarCrate() const { return true; }  // by the stars that the player wins
  virtual std::string GetStageId() const = 0;

  // ---- What is seen of it

  virtual bool HasFog() const { return false; }
  virtual bool HidesArchetypes() const { return false; }  // those of all fighters
  // The strength that this defender's card shows instead of the real one. Null: the real one.
  virtual std::shared_ptr<GICharacterAttributeData> GetShownStrength(const std::string& /*characterId*/) const {
    return nullptr;
  }

  OnBattleFinishedListener OnBattleFinished;
};

// A stage with a boss, who has a special place, card and health bar.
struct IBossStageInfo {
  virtual ~IBossStageInfo() = default;
  virtual std::string GetBossId() const = 0;  // "": none of the defenders is a boss
  // A colour for each time that the boss's bar must be emptied, the last one first. Empty: one green bar.
  virtual std::vector<std::string> GetBossHpColors() const { return {}; }
};

}  // namespace Quib

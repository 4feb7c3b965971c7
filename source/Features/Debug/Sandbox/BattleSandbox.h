#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "source/Features/BattleModes/IStageInfo.h"

namespace Quib {

class GICharacterAttributeData;
class Team;
struct TeamSelectionContext;

// The stage of a sandbox battle. It gives no rewards and changes no progress.
class BattleSandboxStageInfoMock : public IStageInfo {
 public:
  static constexpr const char* Region = "7484cb98-e420-4f9c-9123-121938e01c7c";
  explicit BattleSandboxStageInfoMock(std::vector<std::string> attackerInjectableSkills, std::string regionId = Region)
      : _attackerInjectableSkills(std::move(attackerInjectableSkills)), _regionId(std::move(regionId)) {}
  std::string GetEndMatchUIState() const override;
  std::string GetRegionId() const override { return _regionId; }
  std::vector<std::string> GetAttackerInjectableSkills() const override { return _attackerInjectableSkills; }
  std::vector<std::string> GetAttackerInjectedSkills() const override { return _attackerInjectableSkills; }
  bool DeliversRewards() const override { return false; }
  bool FillsStarCrate() const override { return false; }
  std::string GetStageId() const override { return ""; }

 private:
  std::vector<std::string> _attackerInjectableSkills;
  std::string _regionId;
};

// The enemies and skills that developers have chosen. It is kept outside the menu, which a battle destroys.
class BattleSandbox : public Engine::Object {
 public:
  struct Enemy {
    std::string CharacterId;  // empty: no enemy
    int32_t Level = 1, Quality = 0, Evolution = 1, ActivePromotionLevel = 0;
  };
  std::array<Enemy, 4> Enemies;
  std::vector<std::string> InjectableSkills;
  bool IsBack = false;  // a battle has just ended: the menu opens with the sandbox

  static std::shared_ptr<GICharacterAttributeData> StrengthOf(const Enemy& enemy);  // null: there is no enemy
  void OpenAttackScreen();

  // ---- Battles that documents describe, with both teams
  static inline const std::string Folder = "Assets/Samples/battles";
  static std::vector<std::string> Documents();  // their names
  void Fight(std::string_view document);        // a FormatError means that no battle has begun

 private:
  std::vector<std::shared_ptr<GICharacterAttributeData>> Defenders() const;
  std::shared_ptr<IStageInfo> MakeStage(const std::vector<std::string>& skills, const std::string& regionId);
  bool OnTeamSelectionCompleted(const std::shared_ptr<Team>& team, TeamSelectionContext& context);
  void BattleFinished(const std::shared_ptr<Battle::BattleInstance>& battle, int32_t stars, bool hasWon,
                      bool isSurrender, RewardsListener finished);
};

}  // namespace Quib

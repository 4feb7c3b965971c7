#pragma once

#include "engine/scene/Component.h"
#include "source/Features/BattleView/Director/QuibVadovView.h"

namespace Quib {

namespace Battle {
class VadovModel;
}

// The fighters on the studio's stage, and the skill to show.
struct VadovStudioSetup {
  std::string RegionId, SkillId;  // empty region: the forest
  bool IsLeftTeamAttacking = true;
  int32_t AttackerIndex = 0;
  std::vector<std::string> LeftTeam, RightTeam;  // ids of characters
  std::vector<bool> SelectedDefenders;           // of the team that doesn't attack; missing ones aren't selected
};

// Plays one skill on a battle's stage repeatedly, for its authors. There are no rules and no turns.
class VadovStudio : public Engine::Component {
 public:
  VadovStudioSetup CurrentEditingSetUp;  // before the scene starts

  int32_t PlayCount() const { return _playCount; }  // how often the skill has begun
  std::string SelectedAttacker() const;             // the unique id; empty: no fighter has that index
  std::vector<std::string> SelectedDefenders() const;
  QuibVadovView& View() const { return *_vadovView; }

  void HandleSceneStart() override;
  void HandleDestruction() override;

 private:
  const std::vector<Battle::VadovCharacter*>& Attackers() const;
  const std::vector<Battle::VadovCharacter*>& Defenders() const;
  Engine::Routine PlayOverAndOver();

  std::shared_ptr<Battle::VadovModel> _vadovModel;
  Engine::Owned<QuibVadovView> _vadovView;
  int32_t _playCount = 0;
  DESCRIBED(VadovStudio)
};

}  // namespace Quib

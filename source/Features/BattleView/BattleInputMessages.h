#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Object.h"

namespace Engine {
struct SceneObject;
}

// Messages of the player's turn, from the offered skills to the choice.
namespace Quib {

namespace Battle {
class VadovCharacter;
struct ISkill;
}  // namespace Battle
struct BuffData;
struct ISceneObject;
struct IStageInfo;

// A skill on a button. The battle owns `Skill`, so a copy of this record must be dropped when the screen is hidden.
struct UISkillInfo {
  const Battle::ISkill* Skill = nullptr;
  std::string Id;
  bool IsActive = false;  // the player can choose it now
  Engine::Color BgColor;
  int32_t CurrentCooldown = 0, MaxCooldown = 0;  // in turns; while the skill warms up, those of the warm-up
  int32_t Order = 0;
  bool IsAvailable = false;  // its data could be read
};
struct UISkillAndAttackerInfo {
  UISkillInfo Skill;
  Engine::Ref<Battle::VadovCharacter> Character;
};

// Raised in this order when the player's turn begins. ShowDefenderSelection and SetSelectedDefender are raised again
// for each valid target that the player taps.
struct ShowDefenderSelection {};
struct SetSelectedDefender {
  Engine::Ref<ISceneObject> SelectedDefender;
  bool SkipTransition = false;  // for the turn's first target; the mark glides to a tapped one
  bool IsNemesis = false;
};
struct AttackerSelectedMessage {
  Engine::Ref<Battle::VadovCharacter> Character;
};
struct WaitingSkillSelection {};
struct SetAttackerSkills {
  Engine::Ref<Battle::VadovCharacter> Attacker;
  std::vector<UISkillInfo> PassiveSkills, VadovSkills;
};
struct SetSelectedAttacker {
  Engine::Ref<ISceneObject> SelectedAttacker;
};
struct ShowAttackerSelection {};
struct ShowAttackerSkills {};

// The player's taps, and rejected ones.
struct OnSelectedCharacter {
  std::string CharacterSceneObjectName;  // the fighter's unique id
};
struct InvalidDefenderSelection {  // the tapped defender is hidden, or another one taunts
  Engine::Ref<ISceneObject> SelectedTarget, InvalidTarget;
};
struct OnSelectedSkill {
  std::string SkillId;
};
struct OnAutoBattleButtonClick {
  bool AutoBattleOn = false;
};
struct SurrenderBattleMessage {};
struct StageTotemClickMessage {
  std::shared_ptr<IStageInfo> Stage;
};
struct ShowStatsTooltipMessage {  // the player holds a row of buffs
  std::string CharacterId;
  Engine::Ref<Engine::SceneObject> Target;
  std::vector<std::shared_ptr<Quib::BuffData>> BuffData;
};
struct ClearStatsToolTipMessage {};

// The first is raised once the player has chosen, the others in this order when a skill begins.
struct HideAttackerSkills {};
struct HideAttackerSelection {};
struct HideDefenderSelection {};
struct PingVadovTargets {
  std::vector<Engine::Ref<ISceneObject>> AlliedTargets, NemesisTargets, EnemyTargets;
};

}  // namespace Quib

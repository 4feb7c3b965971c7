#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Object.h"

namespace Engine {
struct SceneObject;
}

// Messages: the player's turn, from the offer of skills to his choice.
namespace Quib {

namespace Battle {
class VadovCharacter;
struct ISkill;
}  // namespace Battle
struct BuffData;
struct ISceneObject;
struct IStageInfo;

// A skill on a button. It belongs to the battle: whoever keeps it forgets it when he is hidden.
struct UISkillInfo {
  const Battle::ISkill* Skill = nullptr;
  std::string Id;
  bool IsActive = false;  // the player can choose it now
  Engine::Color BgColor;
  int32_t CurrentCooldown = 0, MaxCooldown = 0;  // turns; as long as it warms up, those
  int32_t Order = 0;
  bool IsAvailable = false;  // its data could be read
};
struct UISkillAndAttackerInfo {
  UISkillInfo Skill;
  Engine::Ref<Battle::VadovCharacter> Character;
};

// The turn begins: in this order, but for the first two, which come once a target is selected.
struct ShowDefenderSelection {};
struct SetSelectedDefender {
  Engine::Ref<ISceneObject> SelectedDefender;
  bool SkipTransition = false;  // the first one; whoever the player taps afterwards is reached gliding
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

// What the player does.
struct OnSelectedCharacter {
  std::string CharacterSceneObjectName;  // the fighter's unique id
};
struct InvalidDefenderSelection {  // the answer, where somebody else taunts or the one tapped is hidden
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
struct ShowStatsTooltipMessage {  // a row of buffs is held
  std::string CharacterId;
  Engine::Ref<Engine::SceneObject> Target;
  std::vector<std::shared_ptr<Quib::BuffData>> BuffData;
};
struct ClearStatsToolTipMessage {};

// The choice is made; then the skill is about to play.
struct HideAttackerSkills {};
struct HideAttackerSelection {};
struct HideDefenderSelection {};
struct PingVadovTargets {
  std::vector<Engine::Ref<ISceneObject>> AlliedTargets, NemesisTargets, EnemyTargets;
};
struct NemesisCharacterSelected {
  std::string NemesisCharacterIdentifier;
};

}  // namespace Quib

#pragma once

#include "source/Battle/Model/CharacterList.h"
#include "source/Battle/Model/VadovCharacter.h"
#include "source/Features/BattleView/Director/StagePart.h"
#include "source/Features/BattleView/Stage/QuibSceneView.h"

namespace Quib {

// Tells the battle's screens by messages what to show about each fighter. Fighters are identified by their unique ids.
class QuibUIView : public StagePart {
 public:
  using Ids = std::vector<std::string>;

  using StagePart::StagePart;

  // ---- The player's turn

  void SelectAttacker(Battle::VadovCharacter& attacker, const Battle::CharacterList& validTargets);
  void SelectDefender(const Battle::VadovCharacter& defender, bool isNemesis, bool isInstant);
  void HideSelection();  // of the attacker and the defender
  void ShowUI();         // skills and avatars
  void HideUI();
  void StealthDefenderSelection(const std::string& currentDefenderId, const std::string& stealthDefenderId);
  void TauntDefenderSelection(const std::string& currentDefenderId, const std::string& invalidDefenderId);
  void PingVadovTargets(const Ids& alliedIds, const Ids& enemyIds, const Ids& nemesisIds);

  // ---- Status bars

  // Adds the bar, and shows it if the character is alive when the battle begins.
  void AddStatusBar(Battle::VadovCharacter& character);
  void ShowStatusBar(const Battle::VadovCharacter& character);
  void RemoveStatusBar(const std::string& id);
  void UpdateActionTimerBar(const std::string& id, std::optional<float> fromValue, float toValue, float duration);
  void PingActionTimerBar(const std::string& id);
  void TogglePersonalitySkillBuff(const std::string& id, const Battle::ISkill& relatedSkill, bool isOn);

 private:
  Engine::Ref<ISceneObject> ObjectOf(const std::string& id) const;  // none: no such fighter on the stage
  void SendSkills(Battle::VadovCharacter& attacker, const Battle::CharacterList& validTargets) const;
  void MarkAttacker(const std::string& id) const;
};

}  // namespace Quib

#include "source/Features/BattleView/Cameras/VadovVoiceOverManager.h"

#include "source/Battle/Model/VadovCharacter.h"
#include "source/Common/Sound/IAudioPlayerFacade.h"
#include "source/Features/BattleView/BattleInputMessages.h"
#include "source/Features/BattleView/Cameras/ListenToMessages.h"
#include "source/Features/BattleView/StageMessages.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(VadovVoiceOverManager, Engine::Component);

void VadovVoiceOverManager::Listen(bool isOn) {
  ListenToMessages<&VadovVoiceOverManager::OnSelectAttacker, &VadovVoiceOverManager::OnDamageOutcome>(this, isOn);
}

void VadovVoiceOverManager::HandleDisable() {
  Listen(false);
  _haveHadFirstTurn.clear();
  _haveHitCritically.clear();
}

static void Speak(const std::string& occasion, const std::string& character) {
  const auto player = The<IAudioPlayerFacade>();
  if (player) player->PlayVoiceOver(occasion, character);
}

void VadovVoiceOverManager::OnSelectAttacker(const AttackerSelectedMessage& message) {
  const Battle::VadovCharacter& attacker = *message.Character;
  if (!_haveHadFirstTurn.insert(attacker.UniqueId).second) return;
  Speak(attacker.Team == Battle::EVadovTeam::Team1 ? "battle_first_turn_attacker" : "battle_first_turn_defender",
        attacker.Name);
}

void VadovVoiceOverManager::OnDamageOutcome(const DamageOutcomeMessage& message) {
  if (message.IsCriticalHit && _haveHitCritically.insert(message.PerpetratorId).second) {
    Speak("battle_first_critical_hit", message.PerpetratorName);
  } else {
    Speak("hit_by_attack", message.TargetName);
  }
}

}  // namespace Quib

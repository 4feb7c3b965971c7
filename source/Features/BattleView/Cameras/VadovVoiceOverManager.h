#pragma once

#include <set>

#include "engine/scene/Component.h"

namespace Quib {

struct AttackerSelectedMessage;
struct DamageOutcomeMessage;

// Plays the voice of the player's fighters at their first turn, and of each fighter at its first critical hit. Any other
// damage plays the target's voice, even if it is dodged.
class VadovVoiceOverManager : public Engine::Component {
 public:
  void HandleEnable() override { Listen(true); }
  void HandleDisable() override;

 private:
  void Listen(bool isOn);
  void OnSelectAttacker(const AttackerSelectedMessage& message);
  void OnDamageOutcome(const DamageOutcomeMessage& message);

  std::set<std::string> _haveHadFirstTurn, _haveHitCritically;  // unique ids
  DESCRIBED(VadovVoiceOverManager)
};

}  // namespace Quib

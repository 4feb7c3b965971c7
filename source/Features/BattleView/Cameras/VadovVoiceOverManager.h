#pragma once

#include <set>

#include "engine/scene/Component.h"

namespace Quib {

struct AttackerSelectedMessage;
struct DamageOutcomeMessage;

// Plays the fighters' voices: at their first turn, at their first critical hit, and whenever else they take damage or
// dodge.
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

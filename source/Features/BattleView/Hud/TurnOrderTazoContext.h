#pragma once

#include <memory>

namespace Quib {

class GICharacterAttributeData;
struct PredictedTurn;

// One of the next turns, for its portrait.
struct TurnOrderTazoContext {
  std::shared_ptr<GICharacterAttributeData> CharacterAttributeData;  // null: the character is unknown
  bool IsPlayer = false;                                             // a fighter of the player's team
  bool IsStunned = false, IsFrozen = false;                          // when the turn begins
  bool IsShocked = false;                                            // now
  int32_t TargetTurn = 0;

  static TurnOrderTazoContext Of(const PredictedTurn& turn, int32_t targetTurn);
  bool Matches(const TurnOrderTazoContext& other) const;  // a fighter of the same kind on the same side
};

}  // namespace Quib

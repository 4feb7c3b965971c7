#pragma once

#include <memory>

namespace Quib {

class GICharacterAttributeData;
struct ForetoldTurn;

// One of the next turns, as its portrait shows it.
struct TurnOrderTazoContext {
  std::shared_ptr<GICharacterAttributeData> CharacterAttributeData;  // null: whose character the catalogue lacks
  bool IsPlayer = false;                                             // one of his team
  bool IsStunned = false, IsFrozen = false, IsShocked = false;       // when it comes
  int32_t TargetTurn = 0;

  static TurnOrderTazoContext Of(const ForetoldTurn& turn, int32_t targetTurn);
  bool Matches(const TurnOrderTazoContext& other) const;  // a fighter of the same kind on the same side
};

}  // namespace Quib

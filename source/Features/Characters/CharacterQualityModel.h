#pragma once

#include <memory>
#include <string>

#include "engine/core/Type.h"
#include "source/Battle/Model/CharacterStarsData.h"

namespace Quib {

class CharacterDataInfo;
class CharacterFacade;

// The progress of a character towards being unlocked, or towards the next rank. Its functions read the player's current
// items.
class CharacterQualityModel {
 public:
  NESTED_ENUM(EUpgradeState, PiecesToActivate, ReadyToActivate, PiecesToRankUp, ReadyToRankUp, AtMaximumQuality);

  explicit CharacterQualityModel(std::shared_ptr<CharacterDataInfo> character) : _character(std::move(character)) {}

  int32_t CharacterPiecesOwned() const;
  int32_t CharacterPiecesNeeded() const;    // all that the next step takes; -1: there is no next step
  float CharacterPiecesProportion() const;  // 1: there are enough pieces, or the rank is the highest
  bool HasEnoughCharacterPieces() const;
  bool IsQualityMaxedOut() const { return CharacterPiecesNeeded() < 0; }
  bool IsAtMaxQuality() const { return IsUnlocked() && IsQualityMaxedOut(); }
  bool CanUpgradeQuality() const { return HasEnoughCharacterPieces() && !IsQualityMaxedOut(); }
  bool CanPromoteCharacter() const;
  bool IsUnlocked() const;
  int32_t QualityUpGoldCost() const;  // 0: none; -1: there is no higher rank
  bool QualityUpHasGoldCost() const { return QualityUpGoldCost() > 0; }
  EUpgradeState GetUpgradeState() const;

  std::string GetCharacterPiecesLabel() const;           // "12/20  pieces"
  std::string GetContextualCharacterPieceLabel() const;  // "12/20"
  std::string GetUpgradeStateDescription() const;        // "": nothing is left to do

 private:
  std::shared_ptr<CharacterDataInfo> _character;
};

// The data for the animations that celebrate a character's higher rank.
struct RankUpAnimationInfo {
  int32_t TargetQuality = 0;
  Battle::CharacterStarsData OriginalStars, TargetStars;
  bool HasNewStar = false;  // false: only a fragment of a star
  bool TargetQualityIsMax = false;

  RankUpAnimationInfo(int32_t originalQuality, int32_t targetQuality, const CharacterDataInfo& character,
                      const CharacterFacade& characters);
};

}  // namespace Quib

#pragma once

#include <memory>
#include <string>

#include "engine/core/Type.h"
#include "source/Battle/Model/CharacterStarsData.h"

namespace Quib {

class CharacterDataInfo;
class CharacterFacade;

// How far a character is from being unlocked, or from his next rank. All that it says is so now.
class CharacterQualityModel {
 public:
  NESTED_ENUM(EUpgradeState, PiecesToActivate, ReadyToActivate, PiecesToRankUp, ReadyToRankUp, AtMaximumQuality);

  explicit CharacterQualityModel(std::shared_ptr<CharacterDataInfo> character) : _character(std::move(character)) {}

  int32_t CharacterPiecesOwned() const;
  int32_t CharacterPiecesNeeded() const;    // in all, for the next step; -1: there is none
  float CharacterPiecesProportion() const;  // 1: all that it takes, or the highest rank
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

// What the screens celebrate when a character has reached a higher rank.
struct RankUpAnimationInfo {
  int32_t TargetQuality = 0;
  Battle::CharacterStarsData OriginalStars, TargetStars;
  bool HasNewStar = false;  // not only a fragment of one
  bool TargetQualityIsMax = false;

  RankUpAnimationInfo(int32_t originalQuality, int32_t targetQuality, const CharacterDataInfo& character,
                      const CharacterFacade& characters);
};

}  // namespace Quib

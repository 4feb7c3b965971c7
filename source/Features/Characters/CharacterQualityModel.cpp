#include "source/Features/Characters/CharacterQualityModel.h"

#include "source/Common/Localization/Localized.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"

namespace Quib {

using EUpgradeState = CharacterQualityModel::EUpgradeState;

// ---- Pieces

int32_t CharacterQualityModel::CharacterPiecesOwned() const { return _character->Pieces(); }
int32_t CharacterQualityModel::CharacterPiecesNeeded() const { return _character->PiecesNeeded(); }

float CharacterQualityModel::CharacterPiecesProportion() const {
  const int32_t needed = CharacterPiecesNeeded();
  if (needed > 0) return std::min(float(CharacterPiecesOwned()) / float(needed), 1.f);
  return HasEnoughCharacterPieces() ? 1 : 0;
}
bool CharacterQualityModel::HasEnoughCharacterPieces() const {
  return IsUnlocked() ? CharacterPiecesOwned() >= CharacterPiecesNeeded() : _character->CanUnlock();
}

bool CharacterQualityModel::CanPromoteCharacter() const { return _character->CanPromoteCharacter(); }
bool CharacterQualityModel::IsUnlocked() const { return _character->Unlocked(); }
int32_t CharacterQualityModel::QualityUpGoldCost() const {
  return IsUnlocked() ? _character->GoldToUpgradeQuality() : 0;
}

EUpgradeState CharacterQualityModel::GetUpgradeState() const {
  if (IsAtMaxQuality()) return EUpgradeState::AtMaximumQuality;
  if (HasEnoughCharacterPieces()) return IsUnlocked() ? EUpgradeState::ReadyToRankUp : EUpgradeState::ReadyToActivate;
  return IsUnlocked() ? EUpgradeState::PiecesToRankUp : EUpgradeState::PiecesToActivate;
}

// ---- Texts

std::string CharacterQualityModel::GetCharacterPiecesLabel() const {
  if (IsQualityMaxedOut()) return Localized("rank_max");
  return Engine::Format("{0}/{1}  {2}", CharacterPiecesOwned(), CharacterPiecesNeeded(), Localized("pieces"));
}

std::string CharacterQualityModel::GetContextualCharacterPieceLabel() const {
  if (_character->CanUnlock()) return Localized("progress_info_ready_to_activate");
  if (IsQualityMaxedOut()) return Localized("quality_max");
  return Engine::Format("{0}/{1}", CharacterPiecesOwned(), CharacterPiecesNeeded());
}

std::string CharacterQualityModel::GetUpgradeStateDescription() const {
  const int32_t missing = CharacterPiecesNeeded() - CharacterPiecesOwned();
  const auto nextRank = [this] {
    return CharacterFacade::GetStars(_character->Quality() + 1, _character->ActivePromotionLevel(),
                                     _character->PromotionOwned())
        .RankDescription();
  };
  switch (GetUpgradeState()) {
    case EUpgradeState::PiecesToActivate:
      return Localized("progress_info_pieces_to_activate", missing);
    case EUpgradeState::ReadyToActivate:
      return Localized("progress_info_ready_to_activate");
    case EUpgradeState::PiecesToRankUp:
      return Localized("progress_info_pieces_to_rank_up", missing, nextRank());
    case EUpgradeState::ReadyToRankUp:
      return Localized("progress_info_ready_to_rank_up", nextRank());
    case EUpgradeState::AtMaximumQuality:
      break;
  }
  return "";
}

// ---- RankUpAnimationInfo

RankUpAnimationInfo::RankUpAnimationInfo(int32_t originalQuality, int32_t targetQuality,
                                         const CharacterDataInfo& character, const CharacterFacade& characters)
    : TargetQuality(targetQuality),
      OriginalStars(
          CharacterFacade::GetStars(originalQuality, character.ActivePromotionLevel(), character.PromotionOwned())),
      TargetStars(
          CharacterFacade::GetStars(targetQuality, character.ActivePromotionLevel(), character.PromotionOwned())),
      HasNewStar(OriginalStars.Stars < TargetStars.Stars),
      TargetQualityIsMax(targetQuality >= characters.GetMaxQuality()) {}

}  // namespace Quib

#include "source/Features/BattleView/Hud/TurnOrderTazoContext.h"

#include "source/Battle/Model/VadovCharacter.h"
#include "source/Features/BattleView/Director/TurnForecast.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

static std::shared_ptr<GICharacterAttributeData> AttributesOf(const Battle::VadovCharacter& fighter) {
  const auto catalogue = The<GameItemFacade>();
  auto character = catalogue ? catalogue->GetGameItemById<GICharacter>(fighter.GameItemId()) : nullptr;
  if (!character) return nullptr;
  return std::make_shared<GICharacterAttributeData>(std::move(character),
                                                    CharacterProgress{.Level = fighter.Level(),
                                                                      .Quality = fighter.Quality(),
                                                                      .Evolution = fighter.Evolution(),
                                                                      .ActivePromotion = fighter.Promotion});
}

TurnOrderTazoContext TurnOrderTazoContext::Of(const PredictedTurn& turn, int32_t targetTurn) {
  return {.CharacterAttributeData = AttributesOf(*turn.Character),
          .IsPlayer = turn.Character->Team == Battle::EVadovTeam::Team1,
          .IsStunned = turn.IsStunned,
          .IsFrozen = turn.IsFrozen,
          .IsShocked = turn.IsShocked,
          .TargetTurn = targetTurn};
}

bool TurnOrderTazoContext::Matches(const TurnOrderTazoContext& other) const {
  const auto idOf = [](const TurnOrderTazoContext& context) {
    return context.CharacterAttributeData ? context.CharacterAttributeData->GameItem->Id() : "";
  };
  return IsPlayer == other.IsPlayer && idOf(*this) == idOf(other);
}

}  // namespace Quib

#include "source/Features/Rewards/RewardCards.h"

#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacterPiece.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

// Pieces are shown by the card of their character.
static std::shared_ptr<GIItemDropEntity> AsCard(const std::shared_ptr<GIItemDropEntity>& drop) {
  const auto piece = The<GameItemFacade>()->GetGameItemById<GICharacterPiece>(drop->ItemId);
  if (!piece) return drop;
  return std::make_shared<GIItemDropEntity>(piece->CharacterId(), drop->Amount, drop->IsSpecialDrop, true);
}

std::shared_ptr<AnimatedCollectionContext> RewardCards::Of(const GIItemDropEntity::List& drops) {
  GIItemDropEntity::List cards;
  for (const auto& drop : drops) cards.push_back(AsCard(drop));
  auto context = std::make_shared<AnimatedCollectionContext>();
  context->Elements = cards;
  context->Interval = context->WaitInSecondsToStartAnimation = Interval;
  context->ForceRestartAnimation = true;
  return context;
}

}  // namespace Quib

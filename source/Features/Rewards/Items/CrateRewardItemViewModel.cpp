/*
 * Turns a GIItemDropEntity into the bindings of a card. SetData only stores the drop; OnShow looks
 * up the item in the catalogue and shows either the promotion that the drop amounts to or the item
 * with its amount, name, stock and character. Taps are ignored until OnRewardInAnimationFinished
 * has been called after the latest OnShow.
 */
#include "source/Features/Rewards/Items/CrateRewardItemViewModel.h"

#include "engine/ui/UiRect.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/InfoPopups/ItemFacts.h"
#include "source/Features/Rewards/RewardHelper.h"
#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Features/Rewards/RewardMessages.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GICharacterPiece.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(CrateRewardItemViewModel, ViewModel, GameItem, IsUnknown, TextAmount, Title, Owned, IsSpecialDrop, IsCharacter,
         CharacterGameItem, TazoIndex, OnRewardInAnimationFinished, OnClickRect);

void CrateRewardItemViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  _drop = data.TryShare<GIItemDropEntity>();
}

// Null for an item that is neither a piece nor a character, and for a piece whose character the
// catalogue lacks.
static std::shared_ptr<GICharacter> CharacterOf(const std::shared_ptr<GIModel>& item) {
  if (const auto piece = std::dynamic_pointer_cast<GICharacterPiece>(item)) {
    return The<GameItemFacade>()->GetGameItemById<GICharacter>(piece->CharacterId());
  }
  return std::dynamic_pointer_cast<GICharacter>(item);
}

void CrateRewardItemViewModel::OnShow() {
  ClearBindings();
  _canBeClicked = false;
  ViewModel::OnShow();
  if (!_drop) return;
  const auto item = The<GameItemFacade>()->GetModelById(_drop->ItemId);
  IsSpecialDrop = _drop->IsSpecialDrop;
  // A promotion takes the place of the item, so the amount, stock and disc set further down are
  // left out; IsSpecialDrop is set before this because it counts for both.
  if (const auto promotion = RewardHelper::PromotionOf(item, _drop->Amount)) {
    GameItem = promotion->Character;
    Title = promotion->GetTitle();
    return;
  }
  const auto character = CharacterOf(item);
  GameItem = item;
  IsUnknown = !item;
  TextAmount = StringUtils::ToUnitPresentationCommaOnly(_drop->Amount);
  // An unknown item gets empty facts, so the lines below need no check of their own.
  const ItemFacts facts = item ? ItemFacts::Of(item) : ItemFacts();
  Title = facts.Name;
  // A character's card stands for pieces of that character.
  Owned = ItemFacts::OwnedTextOf(facts.Character ? std::to_string(facts.Character->Pieces()) : facts.Count);
  IsCharacter = character != nullptr;
  CharacterGameItem = character;
  if (character) TazoIndex = The<CharacterFacade>()->GetTazoIndexByCharacterId(character->Id(), 1);
}

void CrateRewardItemViewModel::OnClickRect(Engine::Ref<Engine::UiRect> rect) {
  if (!_canBeClicked) return;
  Morvent::MessageRouter::RaiseMessage(ShowRewardTooltipMessage{.RewardRect = rect, .GameItem = GameItem.Value()});
}

}  // namespace Quib

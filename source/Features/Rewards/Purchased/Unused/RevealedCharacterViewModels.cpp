#include "source/Features/Rewards/Purchased/Unused/RevealedCharacterViewModels.h"

#include "engine/ui/UiRect.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Components/Unused/CameraHelpers.h"
#include "source/Features/Rewards/RewardMessages.h"
#include "source/Game/Catalogue/Models/GICharacter.h"

namespace Quib {

DESCRIBE(StorePurchasedCharacterViewModel, CharacterPiecesViewModel, HasSpecialReveal, OnClick);
DESCRIBE(StorePurchasedCharacterPromotionAnimatedViewModel, AnimatedPromotionViewModel);

static void LookAt(const Engine::SceneObject& item, const Engine::Ref<Engine::SceneObject>& lookupObject) {
  if (const auto look = item.Find<LookAtUICamera>()) look->SetReferenceTransform(lookupObject);
}

// ---- Pieces

void StorePurchasedCharacterViewModel::SetData(const Engine::Any& data) {
  CharacterPiecesViewModel::SetData(data);
  Forget();
  _purchase = data.TryShare<StorePurchasedCharacterData>();
  if (!_purchase) return;
  _purchase->CharacterRevealing.Add(Engine::Bind<&StorePurchasedCharacterViewModel::HandleRevealing>(this));
  _purchase->RevealSkipped.Add(Engine::Bind<&StorePurchasedCharacterViewModel::HandleSkipped>(this));
  HasSpecialReveal = _purchase->HasSpecialReveal;
  ShowPieces(_purchase->Character, _purchase->Amount, _purchase->Rarity, *_purchase);
}
void StorePurchasedCharacterViewModel::OnHide() {
  CharacterPiecesViewModel::OnHide();
  Forget();
}
void StorePurchasedCharacterViewModel::Forget() {
  if (_purchase) {
    _purchase->CharacterRevealing.Remove(Engine::Bind<&StorePurchasedCharacterViewModel::HandleRevealing>(this));
    _purchase->RevealSkipped.Remove(Engine::Bind<&StorePurchasedCharacterViewModel::HandleSkipped>(this));
  }
  _purchase = nullptr;
  _isRevealed = false;
}

void StorePurchasedCharacterViewModel::HandleRevealing(Engine::Ref<Engine::SceneObject> lookupObject) {
  LookAt(Owner(), lookupObject);
  _isRevealed = true;
  Reveal();
}
void StorePurchasedCharacterViewModel::HandleSkipped() {
  _isRevealed = true;
  Skip();
}

void StorePurchasedCharacterViewModel::OnClick(Engine::Ref<Engine::UiRect> clickedRect) {
  if (!_isRevealed) return;
  Morvent::MessageRouter::RaiseMessage(
      ShowRewardTooltipMessage{.RewardRect = clickedRect, .GameItem = _purchase->Character});
}

// ---- Promotions

void StorePurchasedCharacterPromotionAnimatedViewModel::SetData(const Engine::Any& data) {
  AnimatedPromotionViewModel::SetData(data);
  Forget();
  _purchase = data.TryShare<StorePurchasedCharacterPromotionData>();
}
void StorePurchasedCharacterPromotionAnimatedViewModel::OnShow() {
  AnimatedPromotionViewModel::OnShow();
  if (!_purchase) return;
  ShowPromotion(_purchase->Character, _purchase->Amount, _purchase->Rarity, _purchase->IsUnlocked);
  _purchase->CharacterRevealing.Add(
      Engine::Bind<&StorePurchasedCharacterPromotionAnimatedViewModel::HandleRevealing>(this));
  _purchase->RevealSkipped.Add(Engine::Bind<&StorePurchasedCharacterPromotionAnimatedViewModel::HandleSkipped>(this));
}
void StorePurchasedCharacterPromotionAnimatedViewModel::OnHide() {
  AnimatedPromotionViewModel::OnHide();
  Forget();
}
void StorePurchasedCharacterPromotionAnimatedViewModel::Forget() {
  if (!_purchase) return;
  _purchase->CharacterRevealing.Remove(
      Engine::Bind<&StorePurchasedCharacterPromotionAnimatedViewModel::HandleRevealing>(this));
  _purchase->RevealSkipped.Remove(
      Engine::Bind<&StorePurchasedCharacterPromotionAnimatedViewModel::HandleSkipped>(this));
  _purchase = nullptr;
}
void StorePurchasedCharacterPromotionAnimatedViewModel::HandleRevealing(Engine::Ref<Engine::SceneObject> lookupObject) {
  LookAt(Owner(), lookupObject);
  Reveal();
}

}  // namespace Quib

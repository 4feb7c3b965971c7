#include "source/Features/Gacha/Prizes/PrizeViewModels.h"

#include <algorithm>

#include "engine/render/Texture.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Gacha/GachaDrop.h"
#include "source/Features/Gacha/Prizes/PrizeName.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Rewards/PiecesCounter.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GICharacterPiece.h"
#include "source/Game/Catalogue/Models/GIGadgetDrop.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(PrizeViewModel, ViewModel, PrizeName, PiecesLimit, PrizeAmount, Pieces, PiecesProgress, IsEnough,
         PiecesTextColor, Special, IsCounted, OnStartPiecesValueFlow);
DESCRIBE(PrizeCharacterPieceViewModel, PrizeViewModel, Rarity, EvoLevel, TazoIndex, Unlocked, PictureColor,
         CharacterGameItem, NextStep);
DESCRIBE(PrizeMaterialViewModel, PrizeViewModel, MaterialItem, GadgetPicturePath);
DESCRIBE(PrizeGadgetViewModel, PrizeViewModel, GadgetSetIconPath, RarityFrame, PrimaryStatIcon);

// ---- What all have in common

void PrizeViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  _drop = data.TryShare<GIItemDropEntity>();
}

void PrizeViewModel::OnShow() {
  ClearBindings();
  ViewModel::OnShow();
  const auto item = _drop ? The<GameItemFacade>()->GetModelById(_drop->ItemId) : nullptr;
  if (!item) return;
  Special = _drop->IsSpecialDrop;
  PrizeAmount = _drop->Amount;
  PrizeName = PrizeNameOf(*item);
  Show(item);
}
void PrizeViewModel::OnHide() {
  StopRoutine(_counting);
  ViewModel::OnHide();
}

int32_t PrizeViewModel::HadBefore(int32_t now) const {
  return _drop->OverridesBaseValue ? _drop->BaseValueOverride : std::max(0, now - _drop->Amount);
}

void PrizeViewModel::ShowPieces(int32_t had, int32_t needed) {
  _had = had;
  _needed = needed;
  IsCounted = true;
  PiecesLimit = needed < 0 ? Localized("char_screen_rank_max") : needed == 0 ? "" : std::to_string(needed);
  ShowCount(had);
}
void PrizeViewModel::ShowCount(int32_t pieces) {
  const bool isEnough = _needed != 0 && pieces >= _needed;
  Pieces = pieces;
  IsEnough = isEnough;
  PiecesProgress = isEnough ? 1 : _needed > 0 ? float(pieces) / float(_needed) : 0;
  PiecesTextColor = isEnough ? PiecesCounter::Enough : PiecesCounter::Normal;
}
void PrizeViewModel::OnStartPiecesValueFlow() {
  if (!_drop) return;
  StopRoutine(_counting);
  _counting =
      StartRoutine(PiecesCounter::Run(_had, _had + _drop->Amount, Engine::Bind<&PrizeViewModel::ShowCount>(this)));
}

// ---- Each kind

void PrizeCharacterPieceViewModel::Show(const std::shared_ptr<GIModel>& item) {
  static constexpr Engine::Color owned{0, 0.5f, 0, 1}, lacking{1, 0.5f, 0, 1};
  const auto characters = The<CharacterFacade>();
  const auto character = characters->GetCharacterByCharPieceId(item->Id());
  if (!character) return;
  Rarity = int32_t(character->GameItem->Rarity());
  EvoLevel = character->Unlocked() ? character->Evolution() : 0;
  TazoIndex = characters->GetTazoIndex(*character, 0);
  Unlocked = character->Unlocked();
  PictureColor = character->Unlocked() ? owned : lacking;
  CharacterGameItem = character->GameItem;
  NextStep = character->CanUnlock()           ? Localized("store_reward_character_unlock")
             : character->CanUpgradeQuality() ? Localized("store_reward_character_rank_up")
                                              : "";
  ShowPieces(HadBefore(character->Pieces()),
             character->Unlocked() ? character->PiecesToUpgradeQuality() : character->PiecesToUnlock());
}

void PrizeMaterialViewModel::Show(const std::shared_ptr<GIModel>& item) {
  MaterialItem = item;
  if (item->Type() == GameItemType::Character) return;  // the player has each character only once
  ShowPieces(HadBefore(The<InventoryFacade>()->GetItemQuantity(item->Id())), 0);
}

void PrizeMaterialViewModel::ShowUnknownGadgets(const GachaDrop& gadgets) {
  GadgetPicturePath = gadgets.PicturePath;
  PrizeAmount = gadgets.Amount;
  PrizeName = Localized("gadgets_title");
}

void PrizeGadgetViewModel::Show(const std::shared_ptr<GIModel>& item) {
  const auto gadget = std::dynamic_pointer_cast<GIGadgetDrop>(item);
  if (!gadget) return;
  const auto gadgets = The<GadgetService>();
  ShowPieces(std::max(0, int32_t(gadgets->GetPlayerGadgetsBySetId(gadget->SetId()).size()) - PrizeAmount), 0);
  _look.Load(*gadget, Engine::Bind<&PrizeGadgetViewModel::HandleLook>(this));
}
void PrizeGadgetViewModel::HandleLook() {
  GadgetSetIconPath = _look.SetIconPath;
  RarityFrame = _look.RarityFrame;
  PrimaryStatIcon = _look.PrimaryStatIcon;
}
void PrizeGadgetViewModel::OnHide() {
  _look.Clear();
  PrizeViewModel::OnHide();
}

}  // namespace Quib

#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "source/Game/Catalogue/Models/GameItemEnumerations.h"

namespace Quib {

class PlayerItemDropAsync;

// The prize of one spin of a gacha wheel.
struct GachaDrop {
  uint32_t UniqueDropMessageId = NextId();  // unique while the game runs; the first is 1
  bool Visible = false;
  Engine::Event<> OnPrizePopIn;  // the prize's card appears
  GameItemType ItemType = GameItemType::Unknown;
  int32_t Index = 0;  // of the wedge at which the wheel stops
  std::string ItemName, ItemId;
  std::string PicturePath;  // the wedge's, for a gadget that the catalogue doesn't know yet; else ""
  int32_t Amount = 0;
  bool IsSpecialDrop = false;
  bool IsJackpot = false;
  int32_t FeedbackBaseAmount = 0;  // the player's amount before the spin
  std::vector<std::shared_ptr<PlayerItemDropAsync>> PlayerItemDropsAsyncList;
  ECharacterRarity CharacterRarity = ECharacterRarity::Common;
  int32_t OrderOfAppearanceIndex = 0;

 private:
  static uint32_t NextId() {
    static uint32_t last = 0;
    return ++last;
  }
};

}  // namespace Quib

#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/animation/Animator.h"
#include "engine/assets/DataAsset.h"
#include "source/Features/Gacha/GachaImpl.h"

namespace Quib {

// Authored wheels. The game takes its wheels from the server instead.

struct ItemImpl {  // a prize
  std::string Id, Description, WedgeId;
  RECORD(ItemImpl)
};
struct GachaSetup : Engine::DataAsset {
  std::vector<ItemImpl> Items;
  std::vector<GachaImpl> Gachas;
  DESCRIBED(GachaSetup)
};

struct GachaCharacter {  // stands beside the wheel of a region
  std::string Name, RegionId, CharacterId;
  RECORD(GachaCharacter)
};
struct GachaCharactersSetup : Engine::DataAsset {
  std::vector<GachaCharacter> GachaRegionCharacters;
  std::string DefaultCharacterId;  // for all other regions
  DESCRIBED(GachaCharactersSetup)
};

struct GachaCharacterAnimation {
  std::string Name, CharacterId;
  Engine::Ref<Engine::AnimatorController> Animation;
  std::string PropTemplatePath;  // what the character holds
  RECORD(GachaCharacterAnimation)
};

struct GachaRegion {
  std::string Id, Name, RegionId, RegionName, ImageUrl;
  std::vector<std::string> Wedges = std::vector<std::string>(10);  // their ids
  RECORD(GachaRegion)
};

struct WedgeMocking {
  std::string WedgeId;
  int32_t Weight = 0, Value = 0;
  RECORD(WedgeMocking)
};

}  // namespace Quib

#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Type.h"

namespace Quib {

class EventLeaderboardInfo;
class GIModel;
class PlayerModel;

// No code creates a CharacterTask, CrateStore, CampaignStage, ToonStore or StoreProduct.
ENUM(ESourceType, None = 0, Crate = 1, CharacterTask = 2, Gacha = 3, CrateStore = 4, CampaignStage = 5, ToonStore = 6,
     ReverseLookupFallback = 7, StoreProduct = 8, EventLeaderboard = 9, Arena = 10, AllianceWars = 11);

// A place where the player can get an item.
struct ItemSource {
  ESourceType Type = ESourceType::None;
  std::shared_ptr<GIModel> Source;                     // the crate or wheel; null: a place of another kind
  std::shared_ptr<PlayerModel> SourcePlayerModel;      // the store of a product
  std::vector<std::shared_ptr<GIModel>> RelatedItems;  // only for a crate: the banks that hold such a crate
  std::shared_ptr<Quib::EventLeaderboardInfo> LeaderboardEventInfo;
  std::string DeepLink, IconUrl;
  std::string DescriptionKey, TitleKey;
};

}  // namespace Quib

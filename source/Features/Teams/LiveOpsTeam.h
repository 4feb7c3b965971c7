#pragma once

#include "source/Common/Bindings/BgColorSet.h"
#include "source/Features/Teams/Team.h"
#include "source/Game/Catalogue/Models/AssetMap.h"

namespace Quib {

namespace Client {
struct TTeamConfig;
}

// A ready-made team that the server suggests. The player may not have all of its characters.
class LiveOpsTeam : public Team {
 public:
  bool IsFeatured = false;
  std::string Description, BadgeText;  // keys
  Engine::Color RibbonColor;
  BgColorSet BackgroundColor;
  Quib::AssetMap AssetMap;
  Quib::AssetMap FeaturedTeamAssetMap;  // empty if the team isn't featured

  explicit LiveOpsTeam(const Client::TTeamConfig& record);
};

}  // namespace Quib

#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Type.h"

namespace Engine {
struct UiRect;
}

namespace Quib {

class GIItemDropEntity;
class GIModel;

ENUM(ETooltipPositionHint, Bottom = 0, Top = 1, Auto = 2);

struct ShowGadgetInfoPopupMessage {};  // a popup about a gadget opens, so tooltips close
struct PeriodicRewardMessage {         // the player has got a periodic reward
  std::string ItemId;
  bool LimitReached = false;  // the player has reached the cap
};
struct UIPrizeRewardsDropMessage {  // the rewards come one by one
  std::shared_ptr<GIItemDropEntity> Reward;
};
struct PrizeRewardsDropMessage {};  // the last reward has come

// A reward was tapped: an item of the catalogue, or something with texts of its own.
struct ShowRewardTooltipMessage {
  Engine::Ref<Engine::UiRect> RewardRect;
  std::shared_ptr<GIModel> GameItem;
  ETooltipPositionHint PreferredTooltipPosition = ETooltipPositionHint::Auto;
  std::string OtherIdentifier;
  std::string OtherTitle, OtherDescription;  // keys of texts
};

}  // namespace Quib

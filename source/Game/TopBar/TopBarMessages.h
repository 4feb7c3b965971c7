#pragma once

#include <string>
#include <vector>

#include "engine/core/Type.h"

namespace Quib {

class GIModel;

// The values that the top bar can show.
ENUM(UIRewardType, Gold = 0, Gem = 1, Trophy = 2, Ticket = 3, Material = 4, XP = 5, StartGatchaDefault = 6,
     StartGatchaMaterial = 7, Crates = 8, CharacterCenter = 9, CharacterEnd = 10, GoldenTicket = 11, Unknown = 12,
     Energy = 13, CampaignEnergy = 14, ChallengeEnergy = 15, StatBoostV1Arena = 16, WarEnergy = 17, WarCoin = 18,
     MaxRewardType_DEPRECATED = 19, StatBoostV2AllianceWars = 20, PromotionCredits = 21, FinePromotionCredits = 22,
     SuperiorPromotionCredits = 23, Mask = 24);

// Message: these values of the bar have changed.
struct PreviewChangedMessage {
  std::vector<UIRewardType> ItemsList;
};

// Messages: a reward is about to arrive at its counter; its amount has arrived.
struct HUDInfoMessage {
  UIRewardType PreviewType = UIRewardType::Gold;

  HUDInfoMessage() = default;
  explicit HUDInfoMessage(const GIModel& gameItem) : PreviewType(GIModelToUIRewardType(gameItem)) {}
  static UIRewardType GIModelToUIRewardType(const GIModel& gameItem);
};
struct HUDInfoPreviewMessage : HUDInfoMessage {
  using HUDInfoMessage::HUDInfoMessage;
};
struct HUDInfoConfirmationMessage : HUDInfoMessage {
  using HUDInfoMessage::HUDInfoMessage;
  int32_t Amount = 0;
};
struct HUDMultiInfoPreviewMessage {
  std::vector<HUDInfoPreviewMessage> InfoPreviewMessages;
};

struct UpdateLevelExperienceMessage {};  // the player's experience in the bar has been recalculated

}  // namespace Quib

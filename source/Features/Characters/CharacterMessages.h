#pragma once

#include <memory>
#include <string>

namespace Quib {

class CharacterDataInfo;
struct CharacterSkillModel;

struct ManualClaimUpdateMessage {  // the character that the player is about to claim
  std::shared_ptr<CharacterDataInfo> Character;
};
struct SkillSelectedMessage {  // the skill to describe
  std::shared_ptr<CharacterSkillModel> Skill;
};
struct OnRequestCharacterLevelUpPopup {
  std::string ItemId;
};
struct OnCharacterXpPotUsed {
  std::string XpPotId;
};

// Steps of the animation that shows a higher rank.
struct RankUpAnimationShowRankUpTextMessage {};
struct RankUpAnimationHideRankUpTextMessage {};
struct RankUpAnimationGetStarFeedbackMessage {};
struct RankUpAnimationEndMaxRankMessage {};
struct StarRankUpAnimationEndedMessage {};  // all of it

}  // namespace Quib

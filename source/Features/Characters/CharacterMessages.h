#pragma once

#include <memory>
#include <string>
#include <vector>
#include "engine/core/Callback.h"

namespace Quib {

struct RankUpAnimationInfo;

class CharacterDataInfo;

struct CharacterSkillModel;

struct ManualClaimUpdateMessage {  // the player is asked whether he wants him: lessons may wait for that
  std::shared_ptr<CharacterDataInfo> Character;
};
struct SkillSelectedMessage {  // the player reads about it: lessons may wait for that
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
struct StarRankUpAnimationEndedMessage {};  // all of the animation
// Each step waits for the animation of the one before.
struct CharacterRankUpMessage {
  std::shared_ptr<const RankUpAnimationInfo> AnimationInfo;
};
struct CharacterRankUpAnimationEnded {
  std::shared_ptr<const RankUpAnimationInfo> AnimationInfo;
};
struct CharacterLevelUpMessage {
  std::shared_ptr<CharacterDataInfo> Character;
  int32_t CurrentLevel = 0, NextLevel = 0;
};
struct CharacterLevelUpAnimationEnded {};
struct CharacterPromotionActivationMessage {
  int32_t StartLevel = 0, EndLevel = 0;
};
struct CharacterPromotionStarAnimationEnded {
  int32_t StarLevel = 0;
};
struct CharacterPromotionStatsUpEndedMessage {};
struct CharacterPromotionAnimationEndedMessage {};  // all of the animation

struct SkillUpdateMessage {};
struct OnBeginCharacterEvolutionMessage {
  std::shared_ptr<CharacterDataInfo> Character;
  int32_t TargetLevel = 0;
};
struct RequestCharacterEvolutionResultMessage {};  // the server has answered, yes or no
struct OnFinishCharacterEvolutionMessage {};       // the evolution is over, and has been shown

// The one figure that screens show in a picture.
struct RequestLoadCharModelMessage {
  Engine::Callback<void(bool isShown)> OnCharacterLoaded;
  std::string CharacterId;
  bool CycleAnimation = false;
  bool IsSpecialAnimation = false;  // once, in place of the cycle
};
struct RequestUnloadCharModelMessage {};

}  // namespace Quib

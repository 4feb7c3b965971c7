#pragma once

#include <memory>
#include <string>
#include <vector>
#include "engine/core/Callback.h"

namespace Quib {

struct RankUpAnimationInfo;

class CharacterDataInfo;

struct CharacterSkillModel;

struct ManualClaimUpdateMessage {  // the player is asked whether to unlock a character; tutorials may wait for it
  std::shared_ptr<CharacterDataInfo> Character;
};
struct SkillSelectedMessage {  // the player reads about a skill; tutorials may wait for it
  std::shared_ptr<CharacterSkillModel> Skill;
};
struct OnRequestCharacterLevelUpPopup {
  std::string ItemId;
};
struct OnCharacterXpPotUsed {  // the player has confirmed to use potions; tutorials may wait for it
  std::string XpPotId;         // the weakest of them
};
struct CharacterStatsAllocatePotion {  // potions are planned; tutorials may wait for it
  bool SingleAllocation = false;       // the player has added one by hand
};
struct CharacterStatsAvailablePotions {};  // the panel with the plan has closed; tutorials may wait for it

// Steps of the animation that shows a higher rank.
struct RankUpAnimationShowRankUpTextMessage {};
struct RankUpAnimationHideRankUpTextMessage {};
struct RankUpAnimationGetStarFeedbackMessage {};
struct RankUpAnimationEndMaxRankMessage {};
struct StarRankUpAnimationEndedMessage {};  // the whole animation is over
// Each step waits for the animation of the step before.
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
struct CharacterPromotionAnimationEndedMessage {};  // the whole animation is over

struct SkillUpdateMessage {};
struct OnBeginCharacterEvolutionMessage {
  std::shared_ptr<CharacterDataInfo> Character;
  int32_t TargetLevel = 0;
};
struct RequestCharacterEvolutionResultMessage {};  // the server has accepted or refused the evolution
struct OnFinishCharacterEvolutionMessage {};       // the evolution and its animation are over

// Requests that a character's 3D model is shown on a card of the store.
struct RequestLoadCharModelMessage {
  Engine::Callback<void(bool isShown)> OnCharacterLoaded;
  std::string CharacterId;
  bool CycleAnimation = false;
  bool IsSpecialAnimation = false;  // plays once, instead of the repeated animation
};
struct RequestUnloadCharModelMessage {};

}  // namespace Quib

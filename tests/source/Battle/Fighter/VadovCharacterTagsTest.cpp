#include <gtest/gtest.h>

#include "tests/support/OneAgainstOne.h"

using Quib::Battle::TagManager;
using Quib::Battle::Support::OneAgainstOne;

TEST(VadovCharacterTagsTest, TagsAreCountedAndKnowTheirAge) {
  OneAgainstOne battle;
  auto& tags = battle.Defender.Tags;
  tags.AddOrIncreaseTag(TagManager::StatusEffect::GetTags(Quib::Battle::EStatusEffectType::Stun));
  tags.AddOrIncreaseTag(TagManager::StatusEffect::GetTags(Quib::Battle::EStatusEffectType::Silence));
  EXPECT_TRUE(battle.Defender.IsStunned() && battle.Defender.IsDisabled());
  EXPECT_EQ(tags.GetTagCount(TagManager::StatusEffect::NEGATIVE_EFFECT), 2);
  EXPECT_GT(tags.GetTagAge(TagManager::StatusEffect::Silence), tags.GetTagAge(TagManager::StatusEffect::Stun));
  tags.DecreaseOrRemoveTag(TagManager::StatusEffect::GetTags(Quib::Battle::EStatusEffectType::Stun));
  EXPECT_FALSE(battle.Defender.IsStunned());
  EXPECT_TRUE(tags.HasTag("is_disarmed"));
  EXPECT_FALSE(tags.HasTag("Is_Disarmed"));
}

/*
 * Feeds hand-built protocol records to two parsers and checks the battle rules that come out. The
 * first test gives the records growing combinations of sub-rules, so it pins both the type each
 * one maps to and which one wins when several are present. The second passes the parsed
 * restriction on to the battle's own CharacterScoreRestriction and asks it about fighters of
 * different ranks, so the range is judged by its effect and not by its fields.
 */
#include "source/Features/BattleModes/ScoringRulesThriftParser.h"

#include <gtest/gtest.h>

#include "protocol/arena_scoring.h"
#include "source/Battle/Score/ScoringRules.h"
#include "source/Features/BattleModes/CharacterRestrictionThriftParser.h"

namespace Quib {
namespace {

using namespace Client;
using Battle::ScoreType;

TEST(ScoringRulesThriftParserTest, EachScoringRuleIsReadAndTheLastOneCounts) {
  struct Kind {
    ScoreType Type;
    void (*Set)(TScoringRule& rule);
  };
  const Kind kinds[] = {
      {ScoreType::Survivor, [](TScoringRule& rule) { rule.SurviveScoringRule->Points = 7; }},
      {ScoreType::Knockout, [](TScoringRule& rule) { rule.KnockOutScoringRule->Points = 7; }},
      {ScoreType::Damage, [](TScoringRule& rule) { rule.DamageDealScoringRule->Points = 7; }},
      {ScoreType::HpLeft, [](TScoringRule& rule) { rule.HpLeftScoringRule->Points = 7; }},
      {ScoreType::BattleTurns, [](TScoringRule& rule) { rule.BattleTurnsScoringRule->Points = 7; }},
      {ScoreType::AbsoluteHpLeft, [](TScoringRule& rule) { rule.AbsoluteHpLeftScoringRule->Points = 7; }},
      {ScoreType::TeamPowerMultiplier, [](TScoringRule& rule) { rule.TeamPowerMultiplierScoringRule->Points = 7; }},
      {ScoreType::Injectable, [](TScoringRule& rule) { rule.InjectableScoringRule->Points = 7; }},
  };
  std::vector<TScoringRule> records(std::size(kinds) + 1);
  for (size_t i = 0; i < std::size(kinds); ++i) {
    // Record i carries the sub-rules of kinds 0 to i: record 2 has Survivor, Knockout and Damage
    // and must come out as Damage. The order of the table is therefore part of the test, and a new
    // kind has to stand where the parser ranks it.
    for (size_t before = 0; before <= i; ++before) kinds[before].Set(records[i]);
  }
  records.back().CriticalHitScoringRule->Points = 7;
  const auto rules = ScoringRulesThriftParser::Parse(records);
  // A record that yields no rule still takes its place in the result, so indexes keep matching the
  // records.
  ASSERT_EQ(rules.size(), records.size());
  for (size_t i = 0; i < std::size(kinds); ++i) EXPECT_EQ(rules[i]->Type(), kinds[i].Type) << i;
  EXPECT_EQ(rules.back(), nullptr);  // no battle scores it
}

TEST(ScoringRulesThriftParserTest, ARestrictionLimitsRanksAndTuneUpsWithinItsRange) {
  TCharacterRestrictionRule record;
  for (auto type : {TECharacterUpgradeType::LEVEL, TECharacterUpgradeType::RANK, TECharacterUpgradeType::TUNE}) {
    record.CharacterRestrictionRules.emplace_back().CharacterAttribute = type;
  }
  // Index 1 is the RANK entry. LEVEL and TUNE get no range, and the fighter's level of 900 must
  // not restrict it.
  record.CharacterRestrictionRules[1].CharacterAttributeRange->Minimum = 3;
  record.CharacterRestrictionRules[1].CharacterAttributeRange->Maximum = 5;
  record.MinQuantity = 2;
  const auto rules = CharacterRestrictionThriftParser::Parse({record});
  ASSERT_EQ(rules.size(), 1u);
  EXPECT_EQ(rules[0].MinQuantity, 2);
  struct Fighter : Battle::IRestrictedCharacter {
    explicit Fighter(int32_t rank) : Rank(rank) {}
    int32_t Rank;
    std::string Id = "ember";
    const std::string& GameItemId() const override { return Id; }
    int32_t Level() const override { return 900; }
    int32_t Quality() const override { return Rank; }
    int32_t Evolution() const override { return 0; }
  };
  const Battle::CharacterScoreRestriction restriction(rules);
  // Both bounds are inside the range: with 3 to 5, ranks 3 and 5 pass while 2 and 6 are
  // restricted.
  for (auto [rank, isRestricted] : {std::pair(2, true), {3, false}, {5, false}, {6, true}}) {
    EXPECT_EQ(restriction.Restricts(Fighter(rank)), isRestricted) << rank;
  }
}

}  // namespace
}  // namespace Quib

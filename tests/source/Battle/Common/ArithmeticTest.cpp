// Compares the numbers and random draws of a battle with an independent model.

#include <gtest/gtest.h>

#include "engine/core/Error.h"
#include "engine/core/SubtractiveRandom.h"
#include "source/Battle/Common/BattleMath.h"
#include "source/Battle/Common/ShuffleBag.h"
#include "tests/support/BattleOracle.h"

using BattleOracle::Decimal;
using BattleOracle::Split;
using Engine::SubtractiveRandom;
using Quib::Battle::BattleMath;
using Quib::Battle::CustomFloat;
using Quib::Battle::ShuffleBag;
using Quib::Battle::Xorshift32Random;

namespace {

using BattleOracle::Show;
std::string Show(float number) {
  uint32_t bits = 0;
  std::memcpy(&bits, &number, sizeof bits);
  char text[64];
  std::snprintf(text, sizeof text, "%.9g (0x%08x)", double(number), bits);
  return text;
}

std::string Draw(Xorshift32Random& rng, const std::string& call) {
  std::vector<std::string> words = Split(call, ':');
  std::vector<std::string> bounds = words.size() > 1 ? Split(words[1], ',') : std::vector<std::string>();
  if (words[0] == "double") return Show(rng.NextDouble());
  if (bounds.empty()) return std::to_string(rng.Next());
  if (bounds.size() == 1) return std::to_string(rng.Next(std::stoi(bounds[0])));
  return std::to_string(rng.Next(std::stoi(bounds[0]), std::stoi(bounds[1])));
}

std::string RunBag(const std::vector<std::string>& words) {
  Xorshift32Random rng(std::stoi(words[1]));
  ShuffleBag<int> bag;
  for (int i = 0; i < std::stoi(words[2]); ++i) bag.Add(i);
  std::string result;
  for (size_t i = 3; i < words.size(); ++i) {
    std::vector<std::string> call = Split(words[i], ':');
    if (call[0] == "rewind") {
      bag.ResetCursor();
      continue;
    }
    std::vector<std::string> some = call.size() > 1 ? Split(call[1], ',') : std::vector<std::string>();
    auto isListed = [&](int item) { return std::ranges::count(some, std::to_string(item)) > 0; };
    std::optional<int> item =
        some.empty() ? bag.Next(rng, call[0] == "refill") : bag.Next(rng, isListed, call[0] == "refill");
    result += (item ? std::to_string(*item) : "None") + " ";
  }
  result += "| order ";
  for (int item : bag.Items()) result += std::to_string(item) + " ";
  return result.substr(0, result.size() - (bag.Items().empty() ? 0 : 1));
}

std::string Evaluate(const std::vector<std::string>& words) {
  const std::string& name = words[0];
  if (name == "bag") return RunBag(words);
  if (name == "rng" || name == "generate") {
    std::string result;
    Xorshift32Random rng(std::stoi(words[1]));
    SubtractiveRandom generator(std::stoi(words[1]));
    for (size_t i = 2; i < words.size(); ++i) {
      if (i > 2) result += " ";
      result += name == "rng" ? Draw(rng, words[i]) : std::to_string(generator.Next(std::stoi(words[i])));
    }
    return result;
  }
  if (name == "norm") return Show(CustomFloat(std::stoll(words[1]), std::stoi(words[2])));
  if (name == "float") return Show(CustomFloat(std::stof(words[1])));
  if (name == "double") return Show(CustomFloat(std::stod(words[1])));
  if (name == "round") return std::to_string(BattleMath::RoundToInt(std::stod(words[1])));
  if (name == "clampi") {
    return std::to_string(BattleMath::Clamp(std::stoi(words[1]), std::stoi(words[2]), std::stoi(words[3])));
  }
  CustomFloat a = Decimal(words[1]);
  if (name == "muli") return Show(a * std::stoi(words[2]));
  if (name == "ceil") return Show(a.Ceiling());
  if (name == "toint") return std::to_string(a.ToInt(false, words.size() > 2 && words[2] == "1"));
  if (name == "tofloat") return Show(a.ToFloat());
  if (name == "trim") return Show(CustomFloat::FixZeroesInValue(a));
  if (name == "save") return a.ToParseableString();
  if (name == "text") return a.ToString();
  if (name == "parse") return Show(a);
  CustomFloat b = Decimal(words[2]);
  if (name == "add") return Show(a + b);
  if (name == "sub") return Show(a - b);
  if (name == "mul") return Show(a * b);
  if (name == "div") return Show(a / b);
  if (name == "cmp") return std::to_string(a.CompareTo(b));
  if (name == "min") return Show(CustomFloat::Min(a, b));
  if (name == "max") return Show(CustomFloat::Max(a, b));
  if (name == "bmin") return Show(BattleMath::Min(a, b));
  if (name == "bmax") return Show(BattleMath::Max(a, b));
  if (name == "clamp") return Show(BattleMath::Clamp(a, b, Decimal(words[3])));
  return "unknown";
}

}  // namespace

TEST(ArithmeticTest, RandomCasesEqualTheModel) {
  std::vector<BattleOracle::Case> cases = BattleOracle::RandomCases();
  std::erase_if(cases, [](const BattleOracle::Case& one) {  // these are the fighters' part
    return one.Command.starts_with("hit") || one.Command.starts_with("range");
  });
  ASSERT_GT(cases.size(), 1000u);
  BattleOracle::Compare(cases, Evaluate);
}

TEST(ArithmeticTest, EdgesEqualTheModel) {
  std::vector<BattleOracle::Case> cases = BattleOracle::Calculate({
      "norm 5 -8",
      "norm -5 -8",
      "norm 123 -40",
      "norm 92233720368547758 13",
      "add -9000000000000000000 -1000000000000000000",
      "sub -9000000000000000000 1000000000000000000",
      "mul -9000000000000000000 10",
      "mul -1,-6 5,-1",
      "div 1 0",
      "div 1 3",
      "div 5,6 3",
      "div 9000000000000000000 7,-1",
      "ceil -15,-1",
      "ceil 2000001,-6",
      "toint -5,-1 1",
      "toint 3000000000",
      "toint 9000000000,10",
      "tofloat 9000000000,10",
      "tofloat 123456789123,-6",
      "float 1.15",
      "float 1000000",
      "double 1.15",
      "save 1500,-3",
      "save 100",
      "text 150,-2",
      "text 3",
      "text -15,-1",
      "parse cf(7,12)",
      "min 10,-1 1",
      "max 10,-1 1",
      "bmin 10,-1 1",
      "bmax 10,-1 1",
      "clamp 5 10 0",
      "clampi 5 10 0",
      "round 0.49999999999999994",
      "round -2.5",
      "round 3.5",
      "round -0.6",
      "rng 0 next double next:0,100",
      "rng 1 next next next double next:0,2147483647 next:-5,5 next:7",
      "rng -194262891 next:7,9 next:7,9 double",
      "rng 12345 next:5,5 next:-3 double",
      "bag 12345 6 next:1,2,4 next:1,2,4 next:1,2,4 next:1,2,4",
      "bag 7 3 next next next refill next:0,1,2 next:0,1,2 next:0,1,2",
      "bag 9 5 next next rewind next:9 next refill refill",
      "bag 9 0 refill next:0",
      "generate 12345 4 4 4 10 1000000",
      "generate -7 3 5 100",
      "generate 0 2147483647 17",
  });
  for (auto& one : cases) one.Result = one.Result.substr(0, one.Result.find(" cursor"));
  BattleOracle::Compare(cases, Evaluate);
}

TEST(ArithmeticTest, OnlyValidNumbersAreParsed) {
  EXPECT_EQ(Show(CustomFloat::Parse("x cf( +15 , -1 )y")), "15,-1");
  EXPECT_THROW(CustomFloat::Parse(""), Engine::MissingArgumentError);
  for (const char* text : {"1.5", "cf(1.5,0)", "cf(1,0", "cf(,1)", "cf(1 2,0)", "cf(99999999999999999999,0)"}) {
    CustomFloat number = CustomFloat::One;
    EXPECT_FALSE(CustomFloat::TryParse(text, number)) << text;
    EXPECT_EQ(Show(number), "0,0");
    EXPECT_THROW(CustomFloat::Parse(text), Engine::FormatError);
  }
  auto table = Quib::Battle::CustomFloatArray::ParseArray({"cf(5,-8)", "cf(2,0)"});
  EXPECT_EQ(table.Exponents[0], -8);
  EXPECT_EQ(Show(table[0]), "1,-6");
}

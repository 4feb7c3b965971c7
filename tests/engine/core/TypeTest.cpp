#include <gtest/gtest.h>

#include "engine/core/Error.h"
#include "engine/core/Json.h"
#include "engine/core/Type.h"

namespace TypeTestWorld {

ENUM(Mood, Calm = 1, Angry, Off = 7);
ENUM(Side, None = 0, Left = 1, Right = 2);
FLAGS(Side)

struct Reward {
  std::string Item;
  int32_t Amount = 1;
  bool operator==(const Reward&) const = default;
  RECORD(Reward)
};
DESCRIBE(Reward, void, Item, Amount);

struct Label {
  std::string Description;
  bool operator==(const Label&) const = default;
};

struct Card : Engine::Object {
  void Open(int32_t page, const std::string& title) { Opened = title + std::to_string(page); }
  std::string Title = "-", Opened;
  TypeTestWorld::Mood Mood = TypeTestWorld::Mood::Calm;
  std::vector<Reward> Rewards;
  std::map<std::string, float> Weights;
  std::optional<int32_t> Limit;

 private:
  float _fadeTime = 0.5f;
  DESCRIBED(Card)
};
DESCRIBE(Card, Engine::Object, Title, Mood, Rewards, Weights, Limit, _fadeTime, Open);

struct GoldCard : Card {
  int32_t Value = 5;
  DESCRIBED(GoldCard)
};
DESCRIBE(GoldCard, Card, Value);

template <class A, class B>
struct Pool {};

TEST(Type, AClassIsReadFromJsonAndWrittenBack) {
  auto made = Engine::Type::Find("GoldCard")->Make();
  auto& card = dynamic_cast<GoldCard&>(*made);
  Engine::Any tree = Engine::Json::Parse(
      R"({"Title":"Shop","Mood":"Angry","Rewards":[{"Item":"gem","Amount":"3"}],"Weights":{"a":1.5},"Limit":4,
          "_fadeTime":2,"Value":9,"NoSuchMember":1})");
  Engine::Json::Fill(card.GetType(), &static_cast<Engine::Object&>(card), tree);
  EXPECT_EQ(card.Rewards, std::vector<Reward>({{"gem", 3}}));
  EXPECT_EQ(Engine::Json::Write(card),
            R"({"Title":"Shop","Mood":2,"Rewards":[{"Item":"gem","Amount":3}],"Weights":{"a":1.5},"Limit":4,)"
            R"("_fadeTime":2,"Value":9})");
}

TEST(Type, OperationsAreCalledByNameWithConvertedArguments) {
  GoldCard card;
  const Engine::NamedOperation* open = card.GetType().FindOperation("Open");
  ASSERT_TRUE(open);
  Engine::Any arguments[] = {"3", "page "};
  open->Call(card, arguments);
  EXPECT_EQ(card.Opened, "page 3");
  EXPECT_THROW(open->Call(card, std::span(arguments, 1)), Engine::ArgumentError);
  arguments[0] = "three";
  EXPECT_THROW(open->Call(card, arguments), Engine::InvalidCastError);
}

TEST(Type, ClassesHaveTheNamesThatLogsAndDataUse) {
  EXPECT_EQ(GoldCard::OwnType.FullName(), "TypeTestWorld::GoldCard");
  EXPECT_EQ(Engine::TypeName<GoldCard>(), "GoldCard");
  EXPECT_EQ((Engine::TypeName<Pool<int, std::vector<int>>>()), "Pool`2");
  EXPECT_TRUE(GoldCard::OwnType.IsA(Card::OwnType));
  EXPECT_FALSE(Card::OwnType.IsA(GoldCard::OwnType));
  EXPECT_EQ(Engine::Type::Find("TypeTestWorld::Card"), &Card::OwnType);
  EXPECT_EQ(Engine::Type::Find("Cart"), nullptr);
}

TEST(Enum, EnumerationsConvertToNamesAndBack) {
  EXPECT_EQ(Engine::EnumName(Mood::Off), "Off");
  EXPECT_EQ(Engine::EnumName(Mood(44)), "44");
  EXPECT_EQ(Engine::EnumValue<Mood>("angry"), std::nullopt);
  EXPECT_EQ(Engine::EnumValue<Mood>("angry", true), Mood::Angry);
  EXPECT_EQ(Engine::EnumValue<Mood>("7"), Mood::Off);
  EXPECT_EQ(Engine::EnumName(Side::Left | Side::Right), "Left, Right");
  EXPECT_EQ(Engine::EnumValue<Side>("Left, Right"), Side::Left | Side::Right);
}

TEST(Any, NumbersAreWrittenWithoutNeedlessDigits) {
  const std::pair<Engine::Any, const char*> texts[] = {{300000.0f, "300000"}, {-2e7, "-20000000"}, {0.0001, "0.0001"},
                                                       {0.1f, "0.1"},         {0.0, "0"},          {1e20, "1e+20"}};
  for (const auto& [number, text] : texts) EXPECT_EQ(number.ToText(), text);
}

TEST(Any, AnAnyKnowsItsExactTypeAndComparesItsContent) {
  Engine::Any number = 5;
  EXPECT_TRUE(number.Is<int32_t>());
  EXPECT_FALSE(number.Is<int64_t>());
  EXPECT_FALSE(Engine::Any(Mood::Calm).Is<int32_t>());
  EXPECT_EQ(Engine::Any(Mood::Calm).ToInt(), 1);
  EXPECT_EQ(Engine::Any(Mood::Calm).ToText(), "Calm");
  EXPECT_EQ(Engine::Any("12").ToInt(), 12);
  EXPECT_EQ(Engine::Any("x").ToInt(-1), -1);
  EXPECT_TRUE(Engine::Any(std::optional<int>()).IsNone());

  Engine::Any list;
  list.Append(1);
  Engine::Any same = list;
  same.Append("b");
  EXPECT_EQ(list.Count(), 2u);
  EXPECT_EQ(list[1].ToText(), "b");
  EXPECT_EQ(Engine::Any(std::vector<Reward>{{"a"}, {"b"}})[1].Get<Reward>().Item, "b");

  EXPECT_EQ(Engine::Any(Reward{"gem", 2}), Engine::Any(Reward{"gem", 2}));
  EXPECT_EQ(Engine::Any(Reward{"gem", 2}).Hash(), Engine::Any(Reward{"gem", 2}).Hash());
  EXPECT_FALSE(Engine::Any(Reward{"gem", 2}) == Engine::Any(Reward{"gem", 3}));
  EXPECT_EQ(Engine::Any(Label{"new"}), Engine::Any(Label{"new"}));
}

TEST(Any, AnAnyHoldsAnObjectByItsIdentity) {
  auto card = Engine::MakeOwned<GoldCard>();
  Engine::Any any = *card;
  EXPECT_EQ(any.As<Card>(), card.get());
  EXPECT_EQ(any.Kind(), typeid(GoldCard));
  EXPECT_EQ(any, Engine::Any(Engine::Ref<Card>(*card)));
  card.reset();
  EXPECT_EQ(any.As<Card>(), nullptr);

  Engine::Any shared = std::shared_ptr<Card>(std::make_shared<GoldCard>());
  EXPECT_EQ(shared.Get<GoldCard>().Value, 5);  // kept alive by the Any
  EXPECT_TRUE(shared.Share<Card>());
  EXPECT_THROW(shared.Share<std::string>(), Engine::InvalidCastError);
  EXPECT_FALSE(shared.TryShare<std::string>());
}

TEST(OrderedMap, AnOrderedMapKeepsItsOrderAndFindsKeys) {
  Engine::OrderedMap<std::string, int> map;
  for (int i = 0; i < 100; ++i) map["k" + std::to_string(99 - i)] = i;
  EXPECT_EQ(map.begin()->first, "k99");
  EXPECT_EQ(map.at("k0"), 99);
  map.erase("k50");
  EXPECT_FALSE(map.contains("k50"));
  EXPECT_EQ(map.at("k1"), 98);
  EXPECT_EQ(map.size(), 99u);
  EXPECT_THROW(map.Add("k1", 0), Engine::DuplicateKeyError);
  EXPECT_THROW(map.at("none"), Engine::KeyNotFoundError);
  Engine::OrderedMap<std::string, int, Engine::EqualIgnoringCase> loose{{"Gem", 1}};
  EXPECT_TRUE(loose.contains("gEM"));
}

}  // namespace TypeTestWorld

#include "engine/core/Json.h"

#include <gtest/gtest.h>

#include "engine/core/Error.h"
#include "engine/core/Math.h"

using namespace Engine;

namespace {
ENUM(Mood, Calm, Angry = 5);
struct Hero {
  std::string Name = "nobody";
  int32_t Level = 1;
  RECORD(Hero)
};
struct Team {
  std::vector<Hero> Heroes;
  std::map<int32_t, double> Shares;
  Mood Now = Mood::Calm;
  std::optional<Vector2> Place;
  std::shared_ptr<Hero> Leader;
  RECORD(Team)
};
DESCRIBE(Hero, void, Name, Level);
DESCRIBE(Team, void, Heroes, Shares, Now, Place, Leader);

struct Node : Object {
  Ref<Node> Next;
  DESCRIBED(Node)
};
DESCRIBE(Node, Object, Next);
}  // namespace

TEST(Json, JsonKeepsTypesAndOrder) {
  const char* text = R"({"z":1,"a":[true,null,"x\"\n\u00e9",-2,0.5,1.0,1e30],"m":{}})";
  Any tree = Json::Parse(text);
  EXPECT_TRUE(tree["z"].Is<int64_t>());
  EXPECT_TRUE(tree["a"][5].Is<double>());
  EXPECT_TRUE(tree.Has("m"));
  EXPECT_EQ(Json::Write(tree), R"({"z":1,"a":[true,null,"x\"\né",-2,0.5,1,1e+30],"m":{}})");
  EXPECT_EQ(Json::Write(Json::Parse("{\"a\":[1,{}],\"b\":[]}"), true),
            "{\n  \"a\": [\n    1,\n    {}\n  ],\n  \"b\": []\n}");
}

TEST(Json, BrokenJsonIsRejected) {
  for (std::string text :
       {std::string(), std::string("{"), std::string("[1,]"), std::string("{\"a\":1} x"), std::string("nul"),
        std::string("\"\xFF\""), std::string("1e999"), std::string(100'000, '[')}) {
    EXPECT_FALSE(Json::TryParse(text)) << text.substr(0, 20);
    EXPECT_THROW(Json::Parse(text), FormatError);
  }
}

TEST(Json, WrittenJsonCanBeReadAgain) {
  EXPECT_EQ(Json::Parse(Json::Write("a\xFF\x01")), Any("a\uFFFD\x01"));
  EXPECT_EQ(Json::Parse(Json::Write(INFINITY)).ToNumber(), INFINITY);
  EXPECT_EQ(Json::Parse(Json::Write(INT64_MIN)), Any(INT64_MIN));
}

TEST(Json, RecordsSurviveARoundTripThroughJson) {
  Team team{{{"Ann", 3}, {"Bo", 4}}, {{2, 0.25}}, Mood::Angry, Vector2{1, 2}, std::make_shared<Hero>(Hero{"Cy", 9})};
  std::string text = Json::Write(team);
  EXPECT_EQ(text, R"({"Heroes":[{"Name":"Ann","Level":3},{"Name":"Bo","Level":4}],"Shares":{"2":0.25},"Now":5,)"
                  R"("Place":[1,2],"Leader":{"Name":"Cy","Level":9}})");
  EXPECT_EQ(Json::Write(Json::Read<Team>(text)), text);
}

TEST(Json, ReadingJsonConvertsValuesAndKeepsDefaults) {
  Team team = Json::Read<Team>(R"({"Heroes":[{"Level":"7","Unknown":[1]}],"Now":"Angry","Leader":null})");
  ASSERT_EQ(team.Heroes.size(), 1u);
  EXPECT_EQ(team.Heroes[0].Name, "nobody");
  EXPECT_EQ(team.Heroes[0].Level, 7);
  EXPECT_EQ(team.Now, Mood::Angry);
  try {
    Json::Read<Team>(R"({"Heroes":[{"Level":{}}]})");
    FAIL();
  } catch (const FormatError& error) { EXPECT_EQ(error.Subject, "Heroes.Level"); }
}

TEST(Json, JsonRejectsObjectsThatContainEachOther) {
  Node a, b;
  a.Next = b;
  EXPECT_EQ(Json::Write(a), R"({"Next":{"Next":null}})");
  b.Next = a;
  EXPECT_THROW(Json::Write(a), SerializationError);
}

#include "source/Common/Util/BinaryObjects.h"

#include <gtest/gtest.h>

#include "engine/core/DateTime.h"
#include "engine/core/Random.h"
#include "source/Common/Util/ByteArrayConverter.h"
#include "source/Common/Util/SerializationHelper.h"

using namespace Quib;
using Engine::Any;

ENUM(StoredColor, Red, Green, Blue)
struct StoredSkill {
  std::string Id;
  int32_t Level = 0;
  StoredColor Color = StoredColor::Red;
  std::unordered_map<std::string, std::vector<std::string>> Tags;
  bool operator==(const StoredSkill&) const = default;
  RECORD(StoredSkill)
};
DESCRIBE(StoredSkill, void, Id, Level, Color, Tags);
static const StoredClass _storedSkill(std::type_identity<StoredSkill>(), "Game.Skill");

struct StoredTeam {
  int64_t Timestamp = 0;
  uint8_t Slots = 0;
  float Scale = 0;
  bool IsNew = false;
  Engine::DateTime Saved;
  Engine::Bytes Picture;
  std::shared_ptr<StoredSkill> Best;
  std::vector<StoredSkill> Skills;
  std::unordered_map<int32_t, std::string> Names;
  RECORD(StoredTeam)
};
DESCRIBE(StoredTeam, void, Timestamp, Slots, Scale, IsNew, Saved, Picture, Best, Skills, Names);
static const StoredClass _storedTeam(std::type_identity<StoredTeam>(), "Game.Teams+Team");

struct Unlisted {
  int32_t Id = 0;
  RECORD(Unlisted)
};
DESCRIBE(Unlisted, void, Id);

namespace {
StoredTeam Team() {
  StoredSkill strike{"strike", 3, StoredColor::Blue, {{"north", {"a", "b"}}, {"south", {}}}};
  return {1700000000000,
          200,
          1.5f,
          true,
          {5, Engine::DateKind::Utc},
          {0, 255},
          std::make_shared<StoredSkill>(strike),
          {strike, {"heal", -1}},
          {{-7, "seven"}, {7, ""}}};
}

// Writes files as other programs do.
struct Stream {
  template <class T>
  Stream& N(T number) {
    Bytes.insert(Bytes.end(), reinterpret_cast<uint8_t*>(&number), reinterpret_cast<uint8_t*>(&number + 1));
    return *this;
  }
  Stream& B(std::initializer_list<int> bytes) {
    for (int byte : bytes) Bytes.push_back(uint8_t(byte));
    return *this;
  }
  Stream& I(int32_t number) { return N(number); }
  Stream& T(std::string_view text) {
    Bytes.push_back(uint8_t(text.size()));
    Bytes.insert(Bytes.end(), text.begin(), text.end());
    return *this;
  }
  Stream& Header(int32_t root) { return B({0}).I(root).I(-1).I(1).I(0); }
  Engine::Bytes Bytes;
};
}  // namespace

TEST(BinaryObjectsTest, ObjectsAreRestored) {
  StoredTeam team = Team();
  for (bool isPacked : {false, true}) {
    Engine::Bytes bytes = SerializationHelper::SerializeObject(team, isPacked);
    auto read = SerializationHelper::DeserializeObject<StoredTeam>(bytes, isPacked);
    EXPECT_EQ(read.Timestamp, team.Timestamp);
    EXPECT_EQ(read.Slots, 200);
    EXPECT_EQ(read.Scale, 1.5f);
    EXPECT_TRUE(read.IsNew);
    EXPECT_EQ(read.Saved.Text(), team.Saved.Text());
    EXPECT_EQ(read.Picture, team.Picture);
    EXPECT_EQ(*read.Best, *team.Best);
    EXPECT_EQ(read.Skills, team.Skills);
    EXPECT_EQ(read.Names, team.Names);
    EXPECT_EQ(SerializationHelper::DeserializeObject<std::shared_ptr<StoredTeam>>(bytes, isPacked)->Slots, 200);
    EXPECT_THROW(SerializationHelper::DeserializeObject<StoredSkill>(bytes, isPacked), Engine::InvalidCastError);
  }
  EXPECT_EQ(
      SerializationHelper::DeserializeObject<StoredTeam>(SerializationHelper::SerializeObject(Any(), false), false)
          .Slots,
      0);
  try {
    SerializationHelper::DeserializeObject<StoredTeam>(SerializationHelper::SerializeObject(team, false), true);
    FAIL();
  } catch (const Engine::FormatError& error) { EXPECT_TRUE(std::string(error.what()).starts_with("Invalid file: ")); }
}

TEST(BinaryObjectsTest, SingleValuesAreRestored) {
  for (const Any& value : {Any("text"), Any(""), Any(std::string(300, 'x')), Any(7), Any(int64_t(-1)), Any(uint8_t(9)),
                           Any(true), Any(0.1), Any(Engine::ValueList{Any(1), Any(), Any("a")}),
                           Any(Engine::ValueMap{{"a", Any(2.5f)}}), Any(Engine::ValueMap())}) {
    EXPECT_EQ(BinaryObjects::Read(BinaryObjects::Write(value)), value) << value.ToText();
  }
}

// A map and lists in the format of the platform's own collections: with comparers, spare capacity and nested type
// names.
TEST(BinaryObjectsTest, DataFromOtherWritersCanBeRead) {
  Stream s;
  s.Header(1).B({12}).I(2).T("Game, Version=1");
  s.B({4}).I(1).T("Collections.Dictionary`2[[Text, core],[Collections.List`1[[Text, core]], core]]").I(4);
  s.T("Version")
      .T("Comparer")
      .T("HashSize")
      .T("KeyValuePairs")
      .B({0, 3, 0, 3, 8})
      .T("Collections.Comparer")
      .B({8})
      .T("Pair[]");
  s.I(2).B({9}).I(3).I(3).B({9}).I(4);
  s.B({4}).I(3).T("Collections.Comparer").I(0);
  s.B({7}).I(4).B({0}).I(1).I(2).B({3}).T("Collections.KeyValuePair`2[[Text],[List]]");
  s.B({4}).I(-5).T("Collections.KeyValuePair`2[[Text],[List]]").I(2).T("key").T("value").B({1, 3}).T("List");
  s.B({6}).I(6).T("north").B({9}).I(7);
  s.B({1}).I(-8).I(-5).B({6}).I(9).T("south").B({9}).I(10);
  s.B({4}).I(7).T("Collections.List`1[[Text, core]]").I(3).T("_items").T("_size").T("_version").B({6, 0, 0, 8, 8});
  s.B({9}).I(11).I(2).I(2);
  s.B({1}).I(10).I(7).B({9}).I(12).I(0).I(0);
  s.B({17}).I(11).I(4).B({6}).I(13).T("a").B({9}).I(6).B({13, 2});
  s.B({17}).I(12).I(0).B({11, 99, 99});
  auto teams = Engine::FromAny<std::map<std::string, std::vector<std::string>>>(BinaryObjects::Read(s.Bytes));
  EXPECT_EQ(teams, (std::map<std::string, std::vector<std::string>>{{"north", {"a", "north"}}, {"south", {}}}));
}

TEST(BinaryObjectsTest, EnumeratorsInRecordsCanBeRead) {
  Stream s;
  s.Header(1)
      .B({12})
      .I(2)
      .T("Game")
      .B({5})
      .I(1)
      .T("Game.Skill")
      .I(2)
      .T("Color")
      .T("Id")
      .B({4, 1})
      .T("Game.Color")
      .I(2)
      .I(2);
  s.B({5}).I(-3).T("Game.Color").I(1).T("value__").B({0, 8}).I(2).I(1).B({10}).B({11});
  EXPECT_EQ(BinaryObjects::Read(s.Bytes).Get<StoredSkill>(), (StoredSkill{"", 0, StoredColor::Green}));
}

TEST(BinaryObjectsTest, OnlyRegisteredClassesAreWrittenAndCreated) {
  EXPECT_THROW(BinaryObjects::Write(Unlisted{1}), Engine::SerializationError);
  Stream s;
  s.Header(1).B({12}).I(2).T("Game").B({5}).I(1).T("Unlisted").I(1).T("Id").B({0, 8}).I(2).I(7).B({11});
  EXPECT_THROW(BinaryObjects::Read(s.Bytes), Engine::SerializationError);
}

TEST(BinaryObjectsTest, DamagedDataOnlyCausesAnError) {
  Stream itself, gaps, missing;
  itself.Header(1).B({16}).I(1).I(1).B({9}).I(1).B({11});
  gaps.Header(1).B({16}).I(1).I(INT32_MAX).B({14}).I(INT32_MAX).B({11});
  missing.Header(1).B({11});
  for (const Stream* stream : {&itself, &gaps, &missing}) {
    EXPECT_THROW(BinaryObjects::Read(stream->Bytes), Engine::SerializationError);
  }
  Engine::Bytes whole = SerializationHelper::SerializeObject(Team(), false);
  for (size_t length = 0; length < whole.size(); ++length) {
    EXPECT_THROW(BinaryObjects::Read(std::span(whole).first(length)), Engine::SerializationError) << length;
  }
  for (int i = 0; i < 2000; ++i) {
    Engine::Bytes damaged = whole;
    for (int changes = Engine::Random::Range(1, 4); changes > 0; --changes) {
      damaged[size_t(Engine::Random::Range(0, int32_t(damaged.size())))] = uint8_t(Engine::Random::Range(0, 256));
    }
    try {
      BinaryObjects::Read(damaged);
    } catch (const Engine::SerializationError&) {}
  }
}

TEST(ByteArrayConverterTest, ObjectsAreConvertedToHexAndBack) {
  Engine::Bytes bytes{0, 10, 255};
  EXPECT_EQ(ByteArrayConverter::ByteArrayToString(bytes), "000AFF");
  EXPECT_EQ(ByteArrayConverter::StringToByteArray("000aFF"), bytes);
  for (const char* text : {"0", "000", "0x", "-1", "00 1"}) {
    EXPECT_THROW(ByteArrayConverter::StringToByteArray(text), Engine::FormatError) << text;
  }
  EXPECT_EQ(ByteArrayConverter::ObjectToByteArray(bytes), bytes);
  Any list = Engine::ValueList{Any("a"), Any(5)};
  EXPECT_EQ(ByteArrayConverter::ByteArrayToObject(ByteArrayConverter::ObjectToByteArray(list)), list);
}

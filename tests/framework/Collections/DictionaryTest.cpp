#include <gtest/gtest.h>

#include "engine/core/Json.h"
#include "framework/Collections/SerializableDictionary.h"
#include "framework/Collections/Unused/ListDictionary.h"

using namespace Morvent;

namespace {

struct Key {  // hashed by its table
  std::string Name;
  int32_t Level = 0;
  bool operator==(const Key&) const = default;
  RECORD(Key)
};
DESCRIBE(Key, void, Name, Level);

ENUM(Slot, None, Head, Hand);

template <class D>
std::string Shown(const D& dictionary) {
  std::string text;
  for (const auto& [key, value] : dictionary) text += Engine::Any(key).ToText() + "=" + value + " ";
  return text;
}

TEST(ListDictionary, AListDictionaryKeepsOneListPerKey) {
  ListDictionary<Key, int> lists;
  std::vector<int>& list = lists.Get({"a", 1});
  for (int value : {1, 2, 1, 3}) lists.AddToList({"a", 1}, value);
  for (int i = 0; i < 100; ++i) lists.AddToList({"b", i}, i);
  lists.RemoveFromList({"a", 1}, 1);
  EXPECT_EQ(list, (std::vector<int>{2, 1, 3}));
  EXPECT_EQ(lists.size(), 101);
  lists.RemoveFromList({"new", 0}, 1);  // searching for a list creates it, as in `Get`
  EXPECT_TRUE(lists.contains({"new", 0}));
}

TEST(ListDictionary, AListDictionaryRejectsAMissingKey) {
  ListDictionary<std::shared_ptr<int>, int> lists;
  EXPECT_THROW(lists.AddToList(nullptr, 1), Engine::MissingArgumentError);
  EXPECT_TRUE(lists.empty());
  ListDictionary<std::string, int> named;
  named.AddToList("", 1);
  EXPECT_EQ(named.size(), 1);
}

TEST(SerializableDictionary, TheFirstOfEqualKeysIsUsedAndChangesAreNotSaved) {
  using Slots = SerializableDictionary<Slot, std::string>;
  for (auto [data, shown] :
       {std::pair(R"({"_serializedKeys":[1,2,1],"_serializedValues":["a","b","c"]})", "Head=a Hand=b "),
        std::pair(R"({"_serializedKeys":["Head","Hand"],"_serializedValues":["a","b"]})", "Head=a Hand=b "),
        std::pair(R"({})", "")}) {
    EXPECT_EQ(Shown(Engine::Json::Read<Slots>(data)), shown);
  }
  const char* data = R"({"_serializedKeys":[1,1],"_serializedValues":["a","b"]})";
  auto slots = Engine::Json::Read<Slots>(data);
  slots.Add(Slot::Hand, "c");
  slots[Slot::Head] = "d";
  EXPECT_EQ(Engine::Json::Write(slots), data);
  EXPECT_THROW(Engine::Json::Read<Slots>("[1]"), Engine::InvalidCastError);
}

TEST(SerializableDictionary, ASavedDictionaryWritesItsCurrentEntries) {
  using Names = Dictionary::SerializableDictionary<int32_t, std::string>;
  auto names = Engine::Json::Read<Names>(R"({"m_keys":[1,2,1],"m_values":["x","y","z"]})");
  EXPECT_EQ(Shown(names), "1=z 2=y ");
  names.CopyFrom(std::vector<std::pair<int32_t, std::string>>{{5, "a"}, {3, "b"}, {9, "c"}});
  EXPECT_EQ(Engine::Json::Write(names), R"({"m_keys":[5,3,9],"m_values":["a","b","c"]})");
  EXPECT_EQ(Engine::Json::Write(Names()), R"({"m_keys":[],"m_values":[]})");
}

// The pairs can't be determined, so no entry is read, but the data are kept.
template <class Names>
void ExpectUntouched(const std::string& data) {
  Engine::Log::Clear();
  auto names = Engine::Json::Read<Names>(data);
  EXPECT_TRUE(names.empty());
  EXPECT_EQ(Engine::Json::Write(names), data);
  EXPECT_EQ(Engine::Log::Lines().size(), 1);
}
TEST(SerializableDictionary, ListsOfDifferentLengthsAreKeptUnchanged) {
  ExpectUntouched<SerializableDictionary<int32_t, std::string>>(
      R"({"_serializedKeys":[1,2],"_serializedValues":["x","y","z"]})");
  using Names = Dictionary::SerializableDictionary<int32_t, std::string>;
  const std::string data = R"({"m_keys":[1,2],"m_values":["x"]})";
  ExpectUntouched<Names>(data);
  auto names = Engine::Json::Read<Names>(data);
  names.CopyFrom(std::vector<std::pair<int32_t, std::string>>());
  EXPECT_EQ(Engine::Json::Write(names), R"({"m_keys":[],"m_values":[]})");
}

TEST(SerializableDictionary, ValuesCanBeWrappedInAStorage) {
  using Lists =
      Dictionary::SerializableDictionary<int32_t, std::vector<int32_t>, Dictionary::Storage<std::vector<int32_t>>>;
  const char* data = R"({"m_keys":[1],"m_values":[{"data":[2,3]}]})";
  auto lists = Engine::Json::Read<Lists>(data);
  EXPECT_EQ(lists.at(1), (std::vector<int32_t>{2, 3}));
  EXPECT_EQ(Engine::Json::Write(lists), data);
}

}  // namespace

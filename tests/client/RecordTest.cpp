// Tests records as used by the game: fields, marks, nested records, copies and the text form.
#include <gtest/gtest.h>

#include "engine/core/Text.h"
#include "engine/core/Type.h"
#include "protocol/account.h"
#include "protocol/consumables.h"
#include "protocol/envelope.h"
#include "protocol/error_codes.h"
#include "protocol/quests.h"
#include "protocol/recipe_requests.h"
#include "tests/client/RandomRecord.h"
#include "tests/client/StandardRecords.h"

using namespace Quib::Client;

TEST(Record, FieldsConvertToTheirValues) {
  TToken token;
  EXPECT_EQ(token.QuantityCap, 0);
  EXPECT_FALSE(token.QuantityCap.IsSet());
  token.QuantityCap = 3;
  token.Name = "Shield";
  bool isKnown = true;
  int32_t cap = isKnown ? token.QuantityCap : 0;
  std::string name = isKnown ? token.Name : "";
  EXPECT_EQ(cap + token.QuantityCap, 6);
  EXPECT_EQ(name + "!", "Shield!");
  EXPECT_TRUE(token.QuantityCap.IsSet());
  EXPECT_EQ(Engine::Format("{0}: {1:00}", token.Name, token.QuantityCap), "Shield: 03");
  EXPECT_EQ(Engine::Any(token.Name), Engine::Any("Shield"));
}

TEST(Record, AFieldIsSetOnceItHasContent) {
  TGetQuestsResponse response;
  EXPECT_FALSE(response.RegularMainQuests.IsSet());
  response.RegularMainQuests.emplace_back();
  EXPECT_TRUE(response.RegularMainQuests.IsSet());
  response.DailyQuests = {};
  EXPECT_TRUE(response.DailyQuests.IsSet()) << "an empty list was assigned";

  EXPECT_EQ(std::as_const(response).DailyQuestsHeader->Config->Priority, 0);
  TQuestConfig& config = *response.DailyQuestsHeader->Config;
  EXPECT_FALSE(response.DailyQuestsHeader.IsSet()) << "looking into it is no change";
  config.Assets[TEAssetType::ICON] = "icon";
  EXPECT_TRUE(response.DailyQuestsHeader.IsSet());
  response.DailyQuestsHeader = TQuest();
  EXPECT_TRUE(response.DailyQuestsHeader.IsSet()) << "an empty record was assigned";
}

TEST(Record, DefaultsAreSetFromTheStart) {
  TOpenGachaRecipeRequest request;
  EXPECT_TRUE(request.ButtonId.IsSet());
  EXPECT_EQ(request.ButtonId, -1);
  EXPECT_TRUE(TGetQuestsRequest().QuestsSeen.IsSet());
}

TEST(Record, CopiesOfRecordsAreDeep) {
  RandomRecord random(3);
  random.Density = 1;
  for (const StandardRecord& kind : StandardRecords()) {
    std::unique_ptr<TBase> original(kind.Table->Make());
    random.Fill(*original);
    Engine::Bytes bytes = ThriftConvert::SerializeObject(*original);
    std::unique_ptr<TBase> copy(kind.Table->Copy(*original));
    original.reset();
    EXPECT_EQ(ThriftConvert::SerializeObject(*copy), bytes) << kind.Table->Name;
  }
  TLoginV2Response response;
  response.Credentials->Login = "a long name that needs memory of its own";
  TLoginV2Response other = std::move(response);
  EXPECT_FALSE(response.Credentials.IsSet());
  response = other;
  response = std::move(other);
  response = *&response;
  EXPECT_EQ(response.Credentials->Login, "a long name that needs memory of its own");
}

TEST(Record, MapsStaySorted) {
  SortedMap<std::string, int> map{{"b", 1}, {"a", 2}, {"b", 3}, {"c", 4}, {"a", 5}};
  EXPECT_EQ(map, (SortedMap<std::string, int>{{"a", 5}, {"b", 3}, {"c", 4}})) << "the later of equal keys stays";
  map["aa"] = 7;
  map["b"] += 1;
  EXPECT_EQ(map.erase("a"), 1u);
  EXPECT_EQ(map.find("a"), map.end());
  EXPECT_EQ(map, (std::unordered_map<std::string, int>{{"aa", 7}, {"b", 4}, {"c", 4}}));
  SortedSet<int> set{3, 1, 3, 2};
  EXPECT_FALSE(set.insert(2));
  EXPECT_TRUE(set.insert(0));
  EXPECT_EQ(set, (std::vector<int>{0, 1, 2, 3}));
}

TEST(RecordText, ARecordPrintsOnlyItsSetFields) {
  TToken token;
  EXPECT_EQ(token.ToString(), "TToken()");
  token.Id = "t1";
  token.Name = "Shield (";
  token.Behaviour = TETokenBehaviour(3);
  token.HideAmount = false;
  token.AssetsMap[TEAssetType::ICON] = "icon";
  EXPECT_EQ(token.ToString(), "TToken(Id: t1, Name: Shield (, Behaviour: SHIELD, AssetsMap: Map, HideAmount: False)");
  token = TToken();
  token.Behaviour = TETokenBehaviour(12345);
  EXPECT_EQ(token.ToString(), "TToken(Behaviour: 12345)");
}

TEST(RecordText, PrintedRecordsMaskSecrets) {
  TLoginV2Response response;
  response.AccessToken->Key = "hunter2";
  response.Credentials->Login = "player";
  response.Credentials->Password = "hunter2";
  EXPECT_EQ(response.ToString(),
            "TLoginV2Response(AccessToken: TAccessToken(Key: ***), Credentials: TCredentials(Login: player, "
            "Password: ***))");
}

// A new field whose name suggests a secret must be marked as secret or not.
TEST(RecordText, AllSecretFieldsAreMarked) {
  const std::set<std::string> harmless{};
  for (const StandardRecord& kind : StandardRecords()) {
    for (const FieldEntry& field : *kind.Table) {
      std::string name = Engine::ToLower(field.Name);
      bool isText = field.Type == WireType::Text || field.Type == WireType::Map;
      bool soundsSecret =
          isText && (name.find("token") + 1 || name.find("password") + 1 || name.find("credential") + 1 ||
                     name.find("signature") + 1 || name.find("receipt") + 1 || name.find("secret") + 1);
      std::string path = std::string(kind.Table->Name) + "." + field.Name;
      if (soundsSecret && !harmless.contains(path)) EXPECT_TRUE(field.IsSecret) << path;
    }
  }
}

#include "source/Game/Catalogue/PersistentDataCache.h"

#include <gtest/gtest.h>

#include "client/RecordTable.h"
#include "engine/Application.h"
#include "protocol/values.h"

namespace Quib {
namespace {

using namespace Client;

// A game's records: a tree whose nodes hold a list of nodes, and a map of leaves.
struct Game {
  Game() {
    Leaf.Fields = LeafFields;
    Leaf.FieldCount = 2;
    Tree.Fields = TreeFields;
    Tree.FieldCount = 2;
  }
  Game(const Game&) = delete;

  ValueKind Number{WireType::I32}, Text{WireType::Text};
  RecordTable Leaf = TString::Own, Tree = TString::Own;
  ContainerKind Nodes{.Element = {WireType::Record, false, &Tree}},
      Leaves{.Element = {WireType::Record, false, &Leaf}, .Key = {WireType::I32}};
  ValueKind NodeList{WireType::List, false, nullptr, nullptr, &Nodes},
      LeafMap{WireType::Map, false, nullptr, nullptr, &Leaves};
  FieldEntry LeafFields[2] = {{.Id = 1, .Type = WireType::I32, .Kind = &Number},
                              {.Id = 2, .Type = WireType::Text, .Kind = &Text}};
  FieldEntry TreeFields[2] = {{.Id = 1, .Type = WireType::List, .Kind = &NodeList},
                              {.Id = 2, .Type = WireType::Map, .Kind = &LeafMap}};
};

struct PersistentDataCacheTest : testing::Test {
  Engine::Application App;

  PersistentDataCacheTest() { App.Start(); }
  static PersistentDataCache CacheOf(const Game& game) { return {game.Tree, "trees", "treesVersion"}; }
  void Save(const Game& game) {
    TString record;
    record.Value = "oak";
    CacheOf(game).SaveDataAsync(std::make_shared<TString>(record), "1");
    ASSERT_TRUE(App.FramesUntil([&] { return CacheOf(game).GetCachedVersion() == "1"; }));
  }
  std::string Load(const Game& game) {
    auto loaded = CacheOf(game).LoadDataAsync();
    EXPECT_TRUE(App.FramesUntil([&] { return loaded.IsDone(); }));
    const auto record = std::dynamic_pointer_cast<const TString>(loaded.Result());
    return record ? record->Value : "";
  }
};

TEST_F(PersistentDataCacheTest, DataStoredWithOtherFieldsIsIgnored) {
  const std::pair<const char*, void (*)(Game&)> updates[] = {
      {"a field less", [](Game& game) { game.Leaf.FieldCount = 1; }},
      {"another id", [](Game& game) { game.LeafFields[1].Id = 3; }},
      {"another type", [](Game& game) { game.Number.Type = WireType::I64; }},
      {"another key", [](Game& game) { game.Leaves.Key.Type = WireType::Text; }},
      {"other elements", [](Game& game) { game.Nodes.Element.Record = &game.Leaf; }}};
  const Game older;
  for (const auto& [what, update] : updates) {
    Game newer;
    Save(older);
    EXPECT_EQ(Load(newer), "oak");
    update(newer);
    EXPECT_EQ(Load(newer), "") << what;
    EXPECT_EQ(CacheOf(newer).GetCachedVersion(), "") << what;
    Save(newer);
    EXPECT_EQ(Load(newer), "oak") << what;
    EXPECT_EQ(Load(older), "") << what;
  }
}

}  // namespace
}  // namespace Quib

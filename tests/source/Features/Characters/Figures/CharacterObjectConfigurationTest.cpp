// Finding characters in the lists that authors write: names in any letter case, ids exactly.
#include "source/Features/Characters/Figures/Unused/CharacterObjectConfiguration.h"

#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/assets/Resources.h"

namespace Quib {
namespace {

TEST(CharacterObjectConfigurationTest, TheNameHasPriorityOverTheId) {
  Engine::Application app({});
  app.Start();
  const auto list = Engine::Resources::Read<CharacterObjectConfiguration>(R"({ "type": "CharacterObjectConfiguration",
    "_characters": [
      { "ReferenceNameOnlyToMakeThisListMoreAccessible": "Zoe", "_itemId": "id_1", "_internalName": "ember" },
      { "ReferenceNameOnlyToMakeThisListMoreAccessible": "émile", "_itemId": "id_2", "_internalName": "frost" },
      { "ReferenceNameOnlyToMakeThisListMoreAccessible": "Eve", "_itemId": "id_3", "_internalName": "" }] })");
  std::string found;
  for (const auto& [name, id] : std::vector<std::pair<std::string, std::string>>{
           {"Ember", "id_2"}, {"nobody", "id_2"}, {"nobody", "ID_2"}, {"", "id_3"}, {"", ""}}) {
    // "Ember" finds the entry named "ember" although the id belongs to another. An unknown name
    // falls back to the id, which has to match exactly, so "ID_2" finds nothing.
    const auto* data = list->GetConfigForCharacter(name, id);
    found += data ? data->_itemId + " " : "none ";
  }
  EXPECT_EQ(found, "id_1 id_2 none id_3 none ");

  list->OrderCharactersList();
  std::string order;
  for (const auto& data : list->GetAllCharacters()) order += data._itemId + " ";
  // The é is sorted like an e, which puts émile before Eve and both before Zoe. Comparing plain
  // bytes would put it last.
  EXPECT_EQ(order, "id_2 id_3 id_1 ");
}

}  // namespace
}  // namespace Quib

#pragma once

#include <filesystem>
#include <map>
#include <random>
#include <set>

#include "app/samples/game/GameBundles.h"
#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/SampleServer.h"
#include "engine/core/Json.h"
#include "protocol/characters.h"
#include "source/Battle/DataImport/CharacterData.h"
#include "tests/support/TestFolder.h"

namespace Quib {

// Many characters, named "hero_30" and so on, with different tags and power.
struct Crowd {
  std::mt19937& Random;
  std::map<std::string, std::set<std::string>> TagsOf = {};  // by character

  // Adds the characters. The player owns half of them, and can unlock some of the others.
  void Gather(Samples::SampleServer& server, size_t count) {
    const TestFolder battle;
    std::filesystem::copy("Assets/Samples/battle", battle.Path);
    const std::string ember = Engine::Files::ReadText("Assets/Samples/battle/stats_ember.json");
    auto world = server.World();
    auto& catalogue = world->Of<Samples::Catalogue>();
    auto& owned = world->Players.begin()->second.Of<Samples::Inventory>().Items;
    auto& characters = catalogue.Models.CharacterListResponse->CharacterList;
    auto& unlocking = catalogue.Models.UnlockCharacterRecipeListResponse->UnlockCharacterRecipeList[0];
    for (const Client::TCharacter& character : characters) {
      const auto data = Engine::Json::Read<Battle::JsonCharacterDataFile>(
          Engine::Files::ReadText("Assets/Samples/battle/stats_" + character.Id + ".json"));
      TagsOf[character.Id].insert(data.StatsScreenTags.begin(), data.StatsScreenTags.end());
    }
    for (size_t place = characters.size(); place < count; ++place) {
      const std::string id = "hero_" + std::to_string(place);
      std::string stats = ember;
      Replace(stats, "\"CharacterId\": \"ember\"", "\"CharacterId\": \"" + id + "\"");
      Replace(stats, "\"BaseValue\": \"140\"", "\"BaseValue\": \"" + std::to_string(Any(100, 180)) + "\"");
      Replace(stats, "\"MaxPower\": 5605", "\"MaxPower\": " + std::to_string(Any(5000, 5050)));
      Replace(stats,
              "[\"group_region_north\", \"group_theme_element\", \"group_race_spirit\", \"tag_archetype_attacker\"]",
              "[" + AnyTags(id) + "]");
      battle.Write("stats_" + id + ".json", stats);

      Client::TCharacter& character = characters.emplace_back(characters[0]);
      character.Id = character.Name = id;
      character.Rarity = Client::TEItemRarityQualifier(Any(0, 3));
      unlocking.ApplicableTo.push_back(id);
      auto& pieces = catalogue.Models.CharacterPieceListResponse->CharacterPieceList;
      pieces.emplace_back(pieces[0]).CharacterId = id;
      pieces.back().Id = pieces.back().Name = "piece_" + id;

      auto& held = owned.PlayerCharacterPieceListResponse->PlayerCharacterPieceList.emplace_back();
      held.Id = "my_piece_" + id;
      held.ItemId = "piece_" + id;
      held.Quantity = Any(0, 12);
      if (Any(0, 1) == 0) continue;
      auto& hero = owned.PlayerCharacterListResponse->PlayerCharacterList.emplace_back();
      hero.Id = "my_" + id;
      hero.ItemId = id;
      hero.Quantity = 1;
      hero.Level = int16_t(Any(1, 5));
      hero.Quality = int16_t(Any(1, 4));
      hero.Evolution = Any(1, 5);
      hero.PromotionLevel = Any(0, 3);
    }
    catalogue.Publish();
    PublishBundles(server.Content(), Samples::ContentVersion(), battle.Path);
  }

 private:
  int32_t Any(int32_t from, int32_t to) { return from + int32_t(Random() % uint32_t(to - from + 1)); }
  std::string AnyTags(const std::string& id) {
    std::string tags;
    for (auto [stem, kinds] :
         {std::pair("tag_archetype_", 5), {"group_region_", 8}, {"group_theme_", 4}, {"group_race_", 6}}) {
      for (int32_t count = Any(0, 2); count > 0; --count) {
        const std::string tag = stem + std::to_string(Any(1, kinds));
        if (TagsOf[id].insert(tag).second) tags += (tags.empty() ? "\"" : ", \"") + tag + "\"";
      }
    }
    return tags;
  }
  static void Replace(std::string& text, const std::string& what, const std::string& by) {
    text.replace(text.find(what), what.size(), by);  // throws std::out_of_range if the sample has changed
  }
};

}  // namespace Quib

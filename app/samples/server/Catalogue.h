#pragma once

#include <chrono>

#include "app/samples/server/World.h"
#include "protocol/game_models.h"

namespace Quib::Samples {

// The content of the sample game: the characters of its battles, and the models of Assets/Samples/game.
struct Catalogue {
  Client::TListModelsResponse Models;

  Catalogue();
  const std::string& Version() const { return Models.DataModelVersion; }
  void Publish();  // to be called after a change of the models; every game then reloads them

 private:
  const int64_t _birth = std::chrono::system_clock::now().time_since_epoch().count();
  int32_t _published = 0;
};

// Ids of /feature/list that are locked: for all players, or for a single one until they have reached the necessary
// level.
struct LockedFeatures : std::set<std::string> {};
// This feature opens when the player first evolves a character.
inline constexpr const char* AdvancedTuneUps = "72221df6-1dbf-309a-860d-fabd2f17bb3c";

// Refuses a game that uses an older catalogue. A call without a version is accepted.
void CheckVersion(World& world, const std::string& version);

}  // namespace Quib::Samples

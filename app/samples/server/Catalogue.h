#pragma once

#include "app/samples/server/World.h"
#include "protocol/game_models.h"

namespace Quib::Samples {

// All that there is in the sample game: the characters of its battles, and what Assets/Samples/game tells.
struct Catalogue {
  Client::TListModelsResponse Models;

  Catalogue();
  const std::string& Version() const { return Models.DataModelVersion; }
  void Publish();  // after a change of the models: every game has to fetch them anew

 private:
  int32_t _published = 0;
};

// By the ids of /feature/list: to all, or to one player. All others are open from the first day on.
struct LockedFeatures : std::set<std::string> {};
// The feature of whoever has evolved somebody.
inline constexpr const char* AdvancedTuneUps = "72221df6-1dbf-309a-860d-fabd2f17bb3c";

// Refuses a game that lives by an older catalogue. One that names no version may ask.
void CheckVersion(World& world, const std::string& version);

}  // namespace Quib::Samples

/*
 * Stores finished arena battles as JSON texts in the world's state and serves them under
 * /battles/. Keep returns the generated name, which the arena puts into the battle's history
 * address, and GetRecord finds the text by that name.
 */
#include "app/samples/server/ArenaRecords.h"

#include <filesystem>

#include "app/samples/server/Endpoint.h"
#include "engine/core/Json.h"
#include "engine/files/Crypto.h"

namespace Quib::Samples {

struct ArenaRecords {
  std::map<std::string, std::string> ByName;
};

std::string Keep(World& world, const ArenaRecord& record) {
  Engine::ValueMap scoring;
  for (const auto& [rule, points] : record.Scoring) scoring[rule] = points;
  const std::string name = Engine::Uuid() + ".json";
  world.Of<ArenaRecords>().ByName[name] = Engine::Json::Write(Engine::ValueMap{
      {"battleResult",
       Engine::ValueMap{{"starsCount", record.Stars}, {"scoreDelta", record.Score}, {"leftScoring", scoring}}},
      {"battleParameters", Engine::ValueMap{{"leftTeam", record.Attackers}, {"rightTeam", record.Defenders}}}});
  return name;
}

static void GetRecord(std::string& response, ServerCall& call) {
  const auto& records = call.World.Of<ArenaRecords>().ByName;
  const auto record = records.find(std::filesystem::path(call.Target).filename());
  // An unknown name isn't refused; the response just stays as it was.
  if (record != records.end()) response = record->second;
}
static const Endpoint _records("/battles/", &GetRecord, Endpoint::Anybody);

}  // namespace Quib::Samples

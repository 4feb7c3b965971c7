#include "tests/source/Battle/DataImport/DamagedData.h"

#include <algorithm>
#include <map>
#include <random>
#include <sstream>
#include <vector>

#include "engine/core/Json.h"
#include "source/Battle/DataImport/DataFiles.h"
#include "source/Battle/Program/BattleProgram.h"
#include "tests/support/TestFolder.h"

using Engine::Any;
using Quib::Battle::BattleProgram;

static constexpr std::string_view _battleFile = "battle.json", _samples = "Assets/Samples/battle/";

// The fighter whose file is damaged is in both teams, once for the player and once with its own behaviour.
static std::string GetDuel(std::string_view file) {
  std::string id(file.substr(0, file.find('.')));
  for (std::string_view part : {"ac_", "stats_", "_ai"}) {
    if (const size_t place = id.find(part); place != std::string::npos) id.erase(place, part.size());
  }
  if (!std::filesystem::exists(std::string(_samples) + "stats_" + id + ".json")) id = "ember";
  return R"({"seed": 7, "gameMode": "arena",
    "leftTeam": [{"identifier": ")" +
         id + R"(", "evolution": 6, "level": 3}, {"identifier": "mend", "evolution": 2}],
    "rightTeam": [{"identifier": ")" +
         id + R"(", "evolution": 4, "behavior": ")" + id + R"(_ai"}, {"identifier": "thorn"}],
    "scoringRules": [{"type": "Damage", "id": "damage", "damageThreshold": 100, "scorePerThreshold": 1}],
    "achievements": [{"type": "Score", "id": "rich", "scoreToBeat": 10}]})";
}

static std::string ReadSample(std::string_view file) {
  return file == _battleFile ? GetDuel(file) : Quib::Battle::ReadRequiredFile(std::string(_samples) += file);
}

std::string DamagedData::GetSample(std::string_view file) { return std::string(file) + "\n" + ReadSample(file); }

// ---- Playing with it

namespace {

struct Run {
  int32_t Status;
  std::string Out, Errors;

  Run(const std::string& folder, const std::string& command, const std::string& file) {
    std::ostringstream out, errors;
    Status = BattleProgram(folder, out, errors).Run({command, file, "--json"});
    Out = out.str();
    Errors = errors.str();
  }
  std::string FindFault() const {
    if (Status < 0 || Status > 2) return "the exit status is " + std::to_string(Status);
    const bool hasVerdict = !Out.empty();
    if (hasVerdict && Errors.empty()) return Engine::Json::TryParse(Out) ? "" : "the verdict is no JSON";
    const bool isOneLine = std::ranges::count(Errors, '\n') == 1 && Errors.ends_with('\n');
    if (hasVerdict || Status != 1 || !isOneLine) return "it fails without one clear line:\n" + Errors + Out;
    return "";
  }
};

}  // namespace

std::string DamagedData::FindFault(std::string_view input) {
  static const TestFolder folder;
  static const bool isCopied = [] {
    std::filesystem::copy(_samples, folder.Path);
    return true;
  }();
  const std::string file(input.substr(0, input.find('\n')));
  const std::string content(input.substr(std::min(file.size() + 1, input.size())));
  const bool isKnown =
      isCopied && (file == _battleFile || std::filesystem::is_regular_file(std::string(_samples) + file));
  if (!isKnown || file.find('/') != std::string::npos) return "";
  const std::string battle = folder.Write(std::string(_battleFile), GetDuel(file)),
                    replaced = folder.Write(file, content);
  const Run checked(folder.Path, "check", battle), played(folder.Path, "play", battle);
  std::string fault = checked.FindFault();
  if (fault.empty()) fault = played.FindFault();
  if (fault.empty() && played.Status == 0) {
    folder.Write(std::string(_battleFile), played.Out);
    const Run again(folder.Path, "check", battle);
    const Any result = Engine::Json::Parse(played.Out)["result"];
    const bool isSame = again.Status == BattleProgram::TimedOut || Engine::Json::TryParse(again.Out) == result;
    if (!isSame) fault = "check has another result:\n" + again.Out + again.Errors;
  }
  if (file != _battleFile) folder.Write(file, ReadSample(file));
  return fault;
}

// ---- Damaging the data

// All values that the sample set has for each name, including records and lists.
static const std::map<std::string, std::vector<Any>>& GetVocabulary() {
  static const auto vocabulary = [] {
    std::map<std::string, std::vector<Any>> found;
    auto collect = [&](auto& self, const std::string& name, const Any& value) -> void {
      found[name].push_back(value);
      if (const auto* map = value.As<Engine::ValueMap>()) {
        for (const auto& [member, inner] : *map) self(self, member, inner);
      } else if (const auto* list = value.As<Engine::ValueList>()) {
        for (const Any& inner : *list) self(self, name + "[]", inner);
      }
    };
    std::vector<std::string> files;
    for (const auto& entry : std::filesystem::directory_iterator(_samples)) files.push_back(entry.path().filename());
    std::ranges::sort(files);
    for (const std::string& file : files) collect(collect, "", Engine::Json::Parse(ReadSample(file)));
    collect(collect, "", Engine::Json::Parse(GetDuel("")));
    return found;
  }();
  return vocabulary;
}

static const std::vector<Any> _absurd = {"",
                                         "none",
                                         "cf(9223372036854775807,10)",
                                         "cf(-9223372036854775808,-10)",
                                         "cf(1,9)",
                                         "cf(1000,0)",
                                         "cf(0,0)",
                                         "0",
                                         "1000",
                                         "2147483647",
                                         "-2147483648",
                                         "1-999",
                                         "permanent",
                                         "toggle",
                                         "while",
                                         "Any Status Effect",
                                         "All Characters",
                                         "Random Character",
                                         "a\nb\"{0}",
                                         Any(),
                                         true,
                                         int64_t(0),
                                         int64_t(-1),
                                         int64_t(1000),
                                         int64_t(INT32_MAX),
                                         int64_t(INT32_MIN),
                                         int64_t(INT64_MAX),
                                         0.5,
                                         Any(Engine::ValueList()),
                                         Any(Engine::ValueMap())};

std::string DamagedData::Damage(std::string_view input, uint32_t seed) {
  const size_t start = std::min(input.find('\n'), input.size());
  std::optional<Any> tree = Engine::Json::TryParse(input.substr(start));
  if (!tree) return std::string(input);
  std::minstd_rand random(seed);
  auto draw = [&](size_t count) { return size_t(random()) % count; };

  struct Place {
    std::string Name;
    Any* Value;
    Any Parent;
    size_t Index;
  };
  std::vector<Place> places;
  auto collect = [&](auto& self, const std::string& name, Any& value) -> void {
    if (auto* map = value.As<Engine::ValueMap>()) {
      size_t index = 0;
      for (auto& [member, inner] : *map) {
        places.push_back({member, &inner, value, index++});
        self(self, member, inner);
      }
    } else if (auto* list = value.As<Engine::ValueList>()) {
      for (size_t i = 0; i < list->size(); ++i) {
        places.push_back({name + "[]", &(*list)[i], value, i});
        self(self, name + "[]", (*list)[i]);
      }
    }
  };
  collect(collect, "", *tree);
  if (places.empty()) return std::string(input);

  const Place& place = places[draw(places.size())];
  const auto& vocabulary = GetVocabulary();
  auto known = vocabulary.find(place.Name);
  auto* list = place.Parent.As<Engine::ValueList>();
  const size_t kind = draw(10);
  if (kind < 6 && known != vocabulary.end()) {
    *place.Value = known->second[draw(known->second.size())];
  } else if (kind < 8) {
    *place.Value = _absurd[draw(_absurd.size())];
  } else if (kind == 8 && list) {
    const Any doubled = *place.Value;
    list->insert(list->begin() + std::ptrdiff_t(place.Index), doubled);
  } else if (list) {
    list->erase(list->begin() + std::ptrdiff_t(place.Index));
  } else {
    auto* map = place.Parent.As<Engine::ValueMap>();
    map->erase(map->begin() + std::ptrdiff_t(place.Index));
  }
  return std::string(input.substr(0, start)) + "\n" + Engine::Json::Write(*tree);
}
